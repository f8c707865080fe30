// Plays what is told before or after a run and saves a picture of every second of it.
//
//     bench_Cutscenes opening|ending1|ending2|ending3|LEVEL|LEVEL-end [folder [seconds between pictures [first
//     second]]]
//
// For a level it shows its own opening and, without the run between them, its closing.
#include "Crowd.h"
#include "Stages.h"
#include "base/Format.h"
#include "engine/controls/Selectable.h"
#include "engine/objects/Objects.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/picture/Picture.h"
#include "engine/scenes/Scene.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/cutscenes/GameEndCutsceneManager.h"
#include "profile/ProfileKeys.h"
#include "ui/hud/UIHUD.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossMovement.h"
#include "zombies/boss/BossStateManager.h"

#include <cstdio>
#include <cstdlib>
#include <string>

using namespace engine;

namespace
{

/// What was not seen takes its pose only in the frame after it was first drawn.
constexpr int FramesOfAPicture = 3;
// An upper bound, so that filming ends even when goesOn never turns false.
constexpr float LongestCutscene = 200.0f; // seconds

class Film
{
public:
    // The gap is never shorter than the three frames drawn for a picture, whatever was asked for.
    // Shoot relies on this to keep the frames before the first second undrawn.
    Film(SteppedGame& game, std::string folder, float secondsBetween, float firstSecond)
        : m_game(game), m_folder(std::move(folder)),
          m_framesBetween(std::max(FramesOfAPicture, static_cast<int>(std::lround(secondsBetween / PhoneFrame)))),
          m_firstFrame(static_cast<int>(firstSecond / PhoneFrame))
    {}

    // Steps the game until goesOn turns false, the world is gone or the bound is reached. goesOn
    // is asked once before each step, so it may also act on the game, as the one in ShowEnding
    // does.
    void Shoot(const std::string& name, const std::function<bool()>& goesOn)
    {
        const int longest = static_cast<int>(LongestCutscene / PhoneFrame);
        int frame = 0;
        for (; frame < longest && SteppedGame::World() && goesOn(); ++frame)
        {
            // Counts down to the next picture. With 30 frames between, frames 27, 28 and 29 are
            // drawn and 29 is saved as 001. Before the first frame wanted it stands still at 30,
            // so nothing is drawn, yet the numbers go on: starting at frame 300, the first picture
            // is 011.
            const int framesToPicture =
                frame < m_firstFrame ? m_framesBetween : m_framesBetween - 1 - frame % m_framesBetween;
            Picture::SetDrawing(framesToPicture < FramesOfAPicture);
            m_game.Step();
            if (framesToPicture == 0)
                SteppedGame::SavePicture(
                    base::Format("{0}/{1}-{2:000}.png", m_folder, name, frame / m_framesBetween + 1));
        }
        std::printf("%s: %.1f seconds\n", name.c_str(), static_cast<double>(static_cast<float>(frame) * PhoneFrame));
    }

private:
    SteppedGame& m_game;
    std::string m_folder;
    int m_framesBetween;
    int m_firstFrame;
};

bool IsPlaying()
{
    // The manager may be absent, which counts as nothing playing.
    return GameContext::Instance()->CutsceneManager && GameContext::Instance()->CutsceneManager->IsPlayingCutscene();
}

/// No faster than the ground can be laid, and through whatever stands in the way.
void Arrive(SteppedGame& game)
{
    constexpr float Stride = 1.0f; // metres a frame
    constexpr float Height = 3.0f; // over the hills
    Picture::SetDrawing(false);
    MakeInvincible(); // who is held on the way sees the end through blood
    const auto run = GameContext::Instance()->GameModeManager;
    Transform& player = GameContext::Instance()->PlayerMovement->Transform();
    while (!run->m_runCompleted)
    {
        const Vector3 place = player.Position();
        // Until two strides before the end the capsule is off and the height fixed, so that the
        // player passes through what stands there. Then the capsule is switched on again and the
        // height is left as the game has it.
        const bool isThere = run->GetRemainingRunDistance() <= 2 * Stride;
        GameContext::Instance()->PlayerMovement->GetComponent<CharacterCapsule>()->SetEnabled(isThere);
        player.SetPosition({0.0f, isThere ? place.y : Height, place.z + Stride});
        game.Step();
    }
    game.Step(2);
}

/// Where nobody arrives anywhere.
void BeatBoss(SteppedGame& game)
{
    Picture::SetDrawing(false);
    MakeInvincible();
    // The blow waits until the boss's state isn't immune and its movement isn't in transition. If
    // StepUntil gives up before that, no blow is struck.
    const auto isClose = [] {
        const Boss& boss = *Boss::Instance();
        return !boss.StateManager()->CurrentState().IsImmune && !boss.Movement()->IsTransitioning();
    };
    if (!game.StepUntil(isClose))
        return;
    SteppedGame::World()->DamageProp(*Boss::Instance()->GetObject(), 1e9f, false, nullptr, nullptr);
    // These steps lead up to the closing undrawn. Shoot asks IsPlaying before its first step and
    // would end at once if nothing played yet.
    game.StepUntil(IsPlaying);
}

void ShowEnding(SteppedGame& game, Film& film, int ending)
{
    game.EnterRun("Level08",
                  [ending] { SteppedGame::Profile().SetValue(ProfileKeys::RunEndGameCutsceneNumToShow, ending); });
    const Ref<GameEndCutsceneManager> scene = GameContext::Instance()->GameEndCutsceneManager;
    Arrive(game);
    if (!game.StepUntil([&scene] { return scene->CutscenePlaying(); }))
        return;
    int waited = 0;
    film.Shoot("ending" + std::to_string(ending), [&] {
        SceneObject* button = GameContext::Instance()->HUD->GameEndCutsceneShootButton();
        constexpr int Hesitation = 60; // frames
        // waited grows only while the button is active and equals 60 just once, so the button is
        // pressed a single time.
        if (button->ActiveInHierarchy() && ++waited == Hesitation)
            button->GetComponent<Button>()->Press();
        // The credits end the film even if the manager still reports the cutscene as playing.
        return scene && scene->CutscenePlaying() && !Scenes::Find("CreditsPopup");
    });
}

void ShowLevel(SteppedGame& game, Film& film, std::string level)
{
    constexpr std::string_view EndAlone = "-end";
    const bool isEndAlone = level.ends_with(EndAlone);
    // level is a copy, so the suffix can be cut off: "Level03-end" enters Level03, and the name of
    // the film gets its "-end" back below.
    if (isEndAlone)
        level.resize(level.size() - EndAlone.size());
    SteppedGame::AskForRun(level);
    // Needed by both branches, as one skips the opening and the other films it only while it
    // plays.
    game.WaitForOpening();
    if (isEndAlone)
        GameContext::Instance()->CutsceneManager->SkipButtonOnClick();
    else
        film.Shoot(level + "-start", IsPlaying);
    if (Boss::Instance())
        BeatBoss(game);
    else
        Arrive(game);
    film.Shoot(level + "-end", IsPlaying);
}

} // namespace

int main(int count, char** arguments)
{
    SteppedGame game({.display = EngineSettings::Display::OffScreen, .frame = PhoneFrame});
    game.StartMenus();
    const std::string what = count > 1 ? arguments[1] : "opening";
    Film film(game, count > 2 ? arguments[2] : ".", count > 3 ? std::strtof(arguments[3], nullptr) : 1.0f,
              count > 4 ? std::strtof(arguments[4], nullptr) : 0.0f);
    // The number is read after the six letters of "ending": "ending2" gives 2, and a bare "ending"
    // gives 0.
    if (what.starts_with("ending"))
        ShowEnding(game, film, std::atoi(what.c_str() + 6));
    else if (what == "opening")
    {
        SteppedGame::AskForRun("Level01",
                               [] { SteppedGame::Profile().SetValue(ProfileKeys::RunShowIntroCutscene, true); });
        game.WaitForOpening();
        film.Shoot(what, IsPlaying);
    }
    else
        ShowLevel(game, film, what);
}

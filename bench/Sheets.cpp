// Takes the pictures for the sheets in docs/pictures: every weapon firing, and every ability at its height, on the run
// towards the same crowd. bench/sheets.sh puts them together. With names, it films these instead, to find their moment.
//
//     bench_Sheets folder [caption...]
#include "Arms.h"
#include "Crowd.h"
#include "Stages.h"
#include "base/Format.h"
#include "engine/picture/Picture.h"

#include <cstdio>
#include <filesystem>
#include <span>

using namespace engine;

namespace
{

// One picture to take. Play passes the wait, fires until the shots are counted, then lets the
// frames after them go by: the Lineman's prod waits 20 frames, fires once and is taken 3 frames
// after that shot.
struct Moment
{
    std::string weapon;
    std::string ability = {}; // what is brought about with the button; nothing: plain fire
    float ahead = 9.5f;       // metres to the first of the crowd
    int wait = 0;             // frames from the button to the trigger
    int shots = 2;
    int after = 0; // frames from the last of them
    std::string level = "Level01";
    int skin = Utils::WithoutSkin;
    std::string header = {}; // nothing: the level's own

    // Names the picture's file, and has to match a name on the command line letter for letter.
    // Moments may share one: "Postman" stands in the arsenal and twice among the masks, so asking
    // for it films three.
    std::string Caption() const { return ability.empty() ? weapon : weapon + ": " + ability; }
};

// Stands before the tables because Abilities copies it while the program starts, and such objects
// of one file are initialised in the order of their definitions.
const std::string Night = "Level04";

const Moment Arsenal[] = {
    {.weapon = "Postman"},
    {.weapon = "Gatekeeper", .ahead = 8, .shots = 1, .after = 1},
    {.weapon = "Lamplighter", .shots = 5},
    {.weapon = "Magpie", .shots = 7},
    {.weapon = "Auditor", .shots = 5},
    {.weapon = "Surveyor", .ahead = 12},
    {.weapon = "Stoker", .ahead = 11, .shots = 8},
    {.weapon = "Sexton"},
    {.weapon = "Sawyer", .ahead = 8, .shots = 1, .after = 12},
    {.weapon = "Thresher", .shots = 9},
    {.weapon = "Bellringer", .ahead = 19, .shots = 6},
    {.weapon = "Poacher", .ahead = 15, .shots = 2, .after = 1},
    {.weapon = "Lineman", .ahead = 7, .shots = 1, .after = 7},
    {.weapon = "Verger"},
    {.weapon = "Nightwatch", .shots = 7},
    {.weapon = "Blacksmith", .ahead = 6, .shots = 1, .after = 5},
    {.weapon = "Signalman", .shots = 1, .after = 12},
    {.weapon = "Harbourmaster", .ahead = 14, .shots = 1, .after = 16},
    {.weapon = "Candlemaker", .ahead = 13, .shots = 4},
    {.weapon = "Governess", .ahead = 7, .shots = 8},
    {.weapon = "Navvy", .ahead = 5, .shots = 1, .after = 8},
    {.weapon = "Forester", .ahead = 6, .shots = 10},
    {.weapon = "Tollkeeper", .ahead = 7, .shots = 8},
};

const Moment Abilities[] = {
    {.weapon = "Lamplighter", .ability = "grenade", .ahead = 15, .wait = 32, .shots = 0},
    {.weapon = "Auditor", .ability = "automatic", .ahead = 16, .wait = 20, .shots = 6},
    {.weapon = "Surveyor", .ability = "marks", .ahead = 12, .wait = 24, .shots = 0},
    {.weapon = "Surveyor", .ability = "Owl sight", .ahead = 17, .wait = 44, .shots = 0, .level = Night, .skin = 0},
    {.weapon = "Surveyor", .ability = "Dowser sight", .ahead = 17, .wait = 44, .shots = 0, .skin = 1},
    {.weapon = "Sexton", .ability = "cluster bomb", .ahead = 23, .wait = 30, .shots = 1, .after = 38},
    {.weapon = "Thresher", .ability = "sweep", .ahead = 7, .wait = 4, .shots = 0},
    {.weapon = "Poacher", .ability = "bedsheet", .ahead = 12, .wait = 36, .shots = 0},
    {.weapon = "Lineman", .ability = "prod", .ahead = 10, .wait = 20, .shots = 1, .after = 3},
    {.weapon = "Verger", .ability = "bayonet", .ahead = 4.0f, .wait = 5, .shots = 0},
    {.weapon = "Nightwatch", .ability = "night vision", .ahead = 14, .wait = 24, .shots = 3, .level = Night},
    {.weapon = "Signalman", .ability = "flare", .ahead = 15, .wait = 50, .shots = 0},
    {.weapon = "Harbourmaster", .ability = "salvo", .ahead = 18, .wait = 24, .shots = 0},
    {.weapon = "Harbourmaster", .ability = "salvo, landing", .ahead = 22, .wait = 56, .shots = 0},
    {.weapon = "Candlemaker", .ability = "umbrella", .ahead = 14, .wait = 36, .shots = 8},
};

const Moment Masks[] = {
    {.weapon = "Postman", .ahead = 4.5f, .level = "StrawWeek1", .header = "StrawWeek1Header"},
    {.weapon = "Postman", .ahead = 6, .level = "Level03", .header = "MummersLevel03Header"},
};

constexpr int FramesOfAPicture = 3; // what was not seen takes its pose only after it was first drawn
// Counted from the button, the wait included. Without it, a weapon that never reaches its number
// of shots would keep Play firing for ever.
constexpr int LongestWait = 150;    // frames
constexpr int FramesOfAFilm = 72;

void CallCrowd(float ahead)
{
    // Aside, and behind the first.
    constexpr Vector2 Places[] = {{-0.5f, 0.0f}, {0.7f, 1.4f}, {-1.9f, 1.0f}, {2.2f, 2.2f}, {-0.9f, 3.0f},
                                  {-3.2f, 3.4f}, {0.3f, 4.6f}, {3.4f, 5.0f},  {1.4f, 6.0f}, {-2.0f, 6.5f}};
    // Places are relative to the player: x is metres aside, y is added to the distance ahead. With
    // ahead at 11.5, the second one stands 0.7 aside and 12.9 ahead.
    const Vector3 player = SteppedGame::World()->m_playerPhysics->Transform().Position();
    for (const Vector2& place : Places)
    {
        ZombieSpawnData zombie;
        zombie.NewZombiePos = player + Vector3(place.x, 0.0f, ahead + place.y);
        zombie.ZombieProx = ZombieProxy::Easy;
        zombie.LyingDownChanceOverride = zombie.EatingChanceOverride = 0.0f;
        zombie.AlertOverride = 1.0f;
        GameContext::Instance()->ZombieManager->SpawnZombie(zombie);
    }
}

/// Up to where the player sees the crowd, with the weapon ready.
void SetScene(SteppedGame& game, const Moment& moment)
{
    const WeaponDefinition& weapon = *WeaponsToTry({moment.weapon}).at(0);
    Picture::SetDrawing(false);
    // The same seed for each moment, so that its random numbers do not hang on how many moments
    // were played before it or left out.
    Random::Seed(1);
    // For a mounted gun the run begins with the first of the weapons to try; the gun itself is
    // placed 40 frames later.
    EnterRunWith(game, moment.level, weapon.IsMounted() ? *WeaponsToTry().front() : weapon, 0, moment.skin,
                 moment.header);
    MakeInvincible();
    game.Step(40);
    if (weapon.IsMounted())
        PlaceMountedGun();
    for (int frame = 0; frame < 50; ++frame, game.Step())
        SteppedGame::ClearTheRoad();
    // Two metres more than asked for, as nine frames still pass below before Play presses the
    // button.
    CallCrowd(moment.ahead + 2.0f);
    Picture::SetDrawing(true);
    game.Step(FramesOfAPicture);
    Picture::SetDrawing(false);
    game.Step(6);
}

/// Plays up to the moment, and draws only what may be its last frames. `afterFrame` makes a film: then all is drawn,
/// and it goes on beyond.
void Play(SteppedGame& game, const Moment& moment, const std::function<void(int frame)>& afterFrame = {})
{
    PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    HeldKeys keys;
    // Nothing here takes the handler off the event again, so it shares ownership of the counter; a
    // reference to a local one would dangle once Play returns.
    const auto shots = std::make_shared<int>(0);
    attack.OnBulletFiredEvent.Add(&attack, [shots](auto&&...) { ++*shots; });
    int frame = 0;
    // One frame of play. The ability's key is down in frame 0 alone and let go by the next call.
    // The count goes up before afterFrame hears of it, so a film's frames begin at 1.
    const auto step = [&](bool isLate) {
        keys.Hold(Key::E, frame == 0 && !moment.ability.empty());
        Picture::SetDrawing(isLate || afterFrame);
        game.Step();
        ++frame;
        if (afterFrame)
            afterFrame(frame);
    };
    // Without shots, the wait itself ends in the picture: of 32 frames counted from 0, those
    // numbered 29, 30 and 31 are drawn.
    while (frame < moment.wait)
        step(moment.shots == 0 && moment.wait - frame <= FramesOfAPicture);
    // Counts afresh, so that whatever the ability fired during the wait is left out.
    for (*shots = 0; *shots < moment.shots && frame < LongestWait;)
    {
        KeepFiring(keys);
        // Which frame brings the last shot is not known beforehand, so drawing begins when one is
        // left to come: with 5 shots, once 4 are counted. This is for moments with fewer than
        // three frames after the shot, too few to make a picture by themselves.
        step(moment.after < FramesOfAPicture && *shots + 1 >= moment.shots);
    }
    keys.LetGo();
    for (int left = moment.after; left > 0; --left)
        step(left <= FramesOfAPicture);
    if (!afterFrame)
        return;
    std::printf("%s: its moment is frame %d\n", moment.Caption().c_str(), frame);
    while (frame < FramesOfAFilm)
        step(true);
}

void Take(SteppedGame& game, const Moment& moment, const std::string& file)
{
    Play(game, moment);
    SteppedGame::SavePicture(file + ".png");
}

void Film(SteppedGame& game, const Moment& moment, const std::string& file)
{
    Play(game, moment, [&](int frame) {
        // Keeps the even frames: 2, 4 and so on, which makes 36 files for a film of 72 frames.
        if (frame % 2 == 0)
            SteppedGame::SavePicture(base::Format("{0} {1:000}.png", file, frame));
    });
}

} // namespace

int main(int count, char** arguments)
{
    const std::filesystem::path folder = count > 1 ? arguments[1] : ".";
    // Without min, a call with no arguments would start the range past its end. With just a
    // folder, both ends meet and the list is empty.
    const std::vector<std::string> filmed(arguments + std::min(count, 2), arguments + count);
    const int height = filmed.empty() ? 540 : 216;
    SteppedGame game({.display = EngineSettings::Display::OffScreen,
                      .width = height * 16 / 9,
                      .height = height,
                      .frame = PhoneFrame});
    Picture::SetDrawing(false);
    game.StartMenus();
    SteppedGame::Profile().ChapterProgress().front().SetHighestStageCompleted(0); // no hints for beginners
    MakeRoomForCrowds();

    const auto shoot = [&](const std::string& sheet, std::span<const Moment> moments) {
        for (int number = 0; const Moment& moment : moments)
        {
            // The number goes up before the filter below, so a film bears the same one as the
            // picture of that moment.
            const std::string file = folder / sheet / base::Format("{0:00} {1}", ++number, moment.Caption());
            if (!filmed.empty() && std::ranges::count(filmed, moment.Caption()) == 0)
                continue;
            SetScene(game, moment);
            (filmed.empty() ? Take : Film)(game, moment, file);
            Picture::SetDrawing(false);
            game.LeaveRun();
        }
    };
    shoot("arsenal", Arsenal);
    shoot("abilities", Abilities);
    shoot("masks", Masks);
}

// Films what a companion does in a run by the hands of a scripted player: how it runs, each of its attacks and
// abilities, and how it saves the player.
//
//     bench_Company folder [companion [level [seconds [idle]]]]
//
// With "idle" the player does nothing, and will need help.
#include "Stages.h"
#include "base/Format.h"
#include "companions/CompanionQueries.h"
#include "companions/Squad.h"
#include "companions/abilities/SquadAbility.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/picture/Picture.h"
#include "profile/ProfileKeys.h"
#include "support/ScriptedPlayer.h"
#include "ui/hud/RetryPopup.h"

#include <cstdio>
#include <cstdlib>
#include <string>

using namespace engine;

namespace
{

constexpr int FramesOfAPicture = 3; // what was not seen takes its pose only after it was first drawn
constexpr int FramesBetween = 6;
constexpr int FramesOfAFilm = 72;

std::string SceneOf(CompanionState state)
{
    switch (state)
    {
    case CompanionState::AttackingZombieMoving:
    case CompanionState::AttackingZombie:
        return "attack";
    case CompanionState::LastChanceAttacking:
        return "save";
    case CompanionState::SpawningAmmo:
    case CompanionState::SpawnedAmmo:
        return "errand";
    default:
        return "run";
    }
}

/// The name of what is at work. What has no button comes by itself.
std::string UseAbility(const Squad& squad)
{
    for (const OwnedAbility& ability : squad.Abilities)
        if (ability->IsActive() || (ability->AbilityData().m_isHandledByPlayer && ability->Trigger()))
            return ability->Name();
    return "";
}

void Play(SteppedGame& game, const std::string& folder, const std::string& companion, const std::string& level,
          int frames, bool idle)
{
    Picture::SetDrawing(false);
    game.EnterRun(level, [&] {
        const int index = Utils::GetCompanionDefinitionByName(companion)->m_companionIndex;
        SteppedGame::Profile().SetValue(ProfileKeys::RunCompanion, index);
    });
    const Ref<WorldManager> world = SteppedGame::World();
    ScriptedPlayer player;
    std::string scene;
    int film = 0;
    int frameOfFilm = 0;
    for (int frame = 0; frame < frames && world && !FindComponent<RetryPopup>(); ++frame)
    {
        const auto* dog =
            world->m_companion ? world->m_companion->GetComponentInChildren<CompanionBehaviour>() : nullptr;
        std::string now = dog && !idle ? UseAbility(*world->m_levelSquad) : "";
        const bool isStillAtIt = dog && !dog->Enabled();
        if (now.empty() && isStillAtIt)
            now = scene;
        if (now.empty())
            now = dog ? SceneOf(dog->State()) : "alone";
        if (now != scene && frameOfFilm > 12)
        {
            scene = now;
            frameOfFilm = 0;
            ++film;
        }
        const int framesToPicture = FramesBetween - 1 - frameOfFilm % FramesBetween;
        Picture::SetDrawing(frameOfFilm < FramesOfAFilm && framesToPicture < FramesOfAPicture);
        if (!idle)
            player.Play();
        game.Step();
        if (frameOfFilm < FramesOfAFilm && framesToPicture == 0)
            SteppedGame::SavePicture(base::Format("{0}/{1:000}-{2}-{3:00}.png", folder, film, scene, frameOfFilm));
        ++frameOfFilm;
    }
    std::printf("%s on %s: %d scenes\n", companion.c_str(), level.c_str(), film);
}

} // namespace

int main(int count, char** arguments)
{
    if (count < 2)
        return 1;
    SteppedGame game({.display = EngineSettings::Display::OffScreen, .width = 960, .height = 540, .frame = PhoneFrame});
    game.StartMenus();
    const float seconds = count > 4 ? std::strtof(arguments[4], nullptr) : 30.0f;
    Play(game, arguments[1], count > 2 ? arguments[2] : "Mongrel", count > 3 ? arguments[3] : "Level01",
         static_cast<int>(std::lround(seconds / PhoneFrame)), count > 5);
}

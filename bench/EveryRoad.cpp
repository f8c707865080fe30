// Plays every road there is, drawn and from its first metre to its last: the stages of the story, the side stories, the
// events of this week and the days of the daily mode. On each the player brings two other weapons and another
// companion, fully trained, uses whatever they can do, and sees it on the highest quality or the lowest. Meant for the
// build of ./test --sanitize, which ends at the first fault:
//
//     build/sanitize/bench/bench_EveryRoad [round [first road [roads [undrawn]]]]
//
// Each round has other weapons, companions and qualities for each road. A road that failed is repeated alone by its
// number.
#include "Crowd.h"
#include "DailyRoad.h"
#include "Journeys.h"
#include "Presets.h"
#include "Stages.h"
#include "companions/CompanionQueries.h"
#include "companions/Squad.h"
#include "companions/abilities/SquadAbility.h"
#include "engine/picture/Picture.h"
#include "support/RandomPlayer.h"
#include "utils/Constants.h"
#include "weapons/ammo/AmmoComponent.h"

#include <cstdio>
#include <cstdlib>
#include <functional>
#include <string>
#include <vector>

using namespace engine;

namespace
{

constexpr int FramesBetweenSupplies = 300;
constexpr int FramesBetweenAbilities = 150;
constexpr int FramesOfAGlance = 3; // most of the time would go into drawing
constexpr int FramesAfterTheEnd = 60;
constexpr int LongestRoad = 5000; // frames: some bosses are immortal to this player

/// What is brought along, and how it is seen.
struct Outfit
{
    const WeaponDefinition* weapons[Constants::NumWeaponSlots] = {};
    const CompanionDefinition* companion = nullptr;
    QualitySetting quality = QualitySetting::Low;
};

struct Road
{
    std::string name;
    std::function<void(SteppedGame& game, const std::function<void()>& takeAlong)> enter;
};

std::vector<Road> Roads(SteppedGame& game)
{
    std::vector<Road> roads;
    for (const std::string& level : LevelsToPlay(""))
        for (const bool elite : {false, true})
            if (!elite || StoryStage::OfLevel(level)->stage == 0)
                roads.push_back({level + (elite ? " elite" : ""), [=](SteppedGame& game, const auto& takeAlong) {
                                     EnterStage(game, level, elite, takeAlong);
                                 }});
    for (const auto& event : SideStoriesAndEvents(game))
        for (int index = 0; index < event->GetNumStages(); ++index)
            roads.push_back({event->GetStage(index)->m_stageName, [=](SteppedGame& game, const auto& takeAlong) {
                                 EnterJourney(game, event, 0, index, takeAlong);
                             }});
    for (const auto& day : GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_definitions)
        roads.push_back({day.m_stageName, [&day](SteppedGame& game, const auto& takeAlong) {
                             OpenDailyRoad(game, day);
                             game.Click("Play");
                             takeAlong();
                             game.WaitForLevel();
                         }});
    return roads;
}

/// All but the mounted gun, which the roads have themselves. By hand it makes a runner crawl.
Utils::WeaponList WeaponsToBring()
{
    Utils::WeaponList weapons = WeaponsToTry();
    std::erase_if(weapons, [](const auto& weapon) { return weapon->m_class == WeaponClass::MOUNTED; });
    return weapons;
}

Outfit OutfitFor(size_t number)
{
    static const Utils::WeaponList Weapons = WeaponsToBring();
    static const std::vector<Ref<CompanionDefinition>> Companions = Utils::GetCompanionList();
    Outfit outfit;
    for (size_t slot = 0; slot < std::size(outfit.weapons); ++slot)
        outfit.weapons[slot] = Weapons[(number * std::size(outfit.weapons) + slot) % Weapons.size()].get();
    outfit.companion = Companions[number % Companions.size()].get();
    outfit.quality = number / 2 % 2 == 0 ? QualitySetting::Max : QualitySetting::Low;
    return outfit;
}

void Take(const Outfit& outfit)
{
    PlayerProfile& profile = SteppedGame::Profile();
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
    {
        const WeaponDefinition& weapon = *outfit.weapons[slot];
        profile.SetValue(ProfileKeys::WeaponLevel(weapon.m_weaponIndex), weapon.NumWeaponLevels() - 1);
        profile.SetValue(ProfileKeys::RunWeaponSlotContents(slot), weapon.Name());
    }
    const CompanionDefinition& companion = *outfit.companion;
    profile.SetValue(ProfileKeys::CompanionLevel(companion.m_companionIndex), companion.NumCompanionLevels() - 1);
    profile.SetValue(ProfileKeys::RunCompanion, companion.m_companionIndex);
}

/// So that they never only run.
void KeepBusy(HeldKeys& keys, int frame)
{
    PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    WeaponBehaviour* weapon = attack.EquippedWeapon();
    if (frame % FramesBetweenSupplies == 0 && weapon && weapon->AmmoComponent())
    {
        weapon->AmmoComponent()->RefillAmmo();
        weapon->OnAmmoCollected();
    }
    keys.Hold(Key::R, frame % FramesBetweenSupplies == FramesBetweenSupplies / 2);
    keys.Hold(Key::E, frame % FramesBetweenAbilities < 2);
    keys.Hold(Key::G, frame % FramesBetweenAbilities == FramesBetweenAbilities / 2);
    if (const Squad* squad = SteppedGame::World()->m_levelSquad.get())
        for (const OwnedAbility& ability : squad->Abilities)
            ability->Trigger();
}

void Play(SteppedGame& game, int framesBetweenGlances)
{
    const Ref<WorldManager> world = SteppedGame::World();
    MakeInvincible();
    PractisedPlayer player;
    HeldKeys keys;
    WayAround wayAround;
    float reached = 0;
    int frame = 0;
    for (; frame < LongestRoad && world && GameContext::Instance()->PlayerDeath->IsAlive(); ++frame)
    {
        Picture::SetDrawing(frame % framesBetweenGlances < FramesOfAGlance);
        player.Play();
        KeepBusy(keys, frame);
        wayAround.Check();
        reached = std::max(reached, world->m_playerPhysics->Transform().Position().z);
        game.Step();
    }
    std::printf("%s after %.0f m and %d frames\n", world ? "left" : "arrived", static_cast<double>(reached), frame);
    player.LetGo();
    keys.LetGo();
    Picture::SetDrawing(true);
    game.Step(FramesAfterTheEnd);
    Picture::SetDrawing(false);
    game.LeaveRun();
    ReturnToHub(game);
}

} // namespace

int main(int count, char** arguments)
{
    const auto argument = [&](int place, size_t usual) {
        return count > place ? static_cast<size_t>(std::atoi(arguments[place])) : usual;
    };
    const bool isDrawn = count <= 4;
    SteppedGame game({.display = isDrawn ? EngineSettings::Display::OffScreen : EngineSettings::Display::None,
                      .width = 480,
                      .height = 270,
                      .frame = PhoneFrame,
                      .online = true});
    Picture::SetDrawing(false);
    game.StartMenus();
    GoOnFrom(*Resources::Load<ProfilePreset>("ProfilePresets/The end"));
    const std::vector<Road> roads = Roads(game);
    const size_t first = argument(2, 0);
    const size_t last = std::min(roads.size(), first + argument(3, roads.size()));
    for (size_t index = first; index < last; ++index)
    {
        const size_t number = argument(1, 0) * (roads.size() + 5) + index;
        const Outfit outfit = OutfitFor(number);
        std::printf("%zu of %zu: %s with %s, %s, %s on %s: ", index, roads.size(), roads[index].name.c_str(),
                    NameOf(*outfit.weapons[0]).c_str(), NameOf(*outfit.weapons[1]).c_str(),
                    outfit.companion->Name().c_str(), base::EnumToText(outfit.quality).c_str());
        std::fflush(stdout);
        Random::Seed(static_cast<int>(number));
        game.SelectQuality(outfit.quality);
        roads[index].enter(game, [&] { Take(outfit); });
        Play(game, outfit.quality == QualitySetting::Low ? 30 : 60);
        std::fflush(stdout);
    }
}

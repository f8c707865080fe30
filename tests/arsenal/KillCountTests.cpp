// Whoever dies counts once: in the statistics, for the stars and in the points of events, whatever killed them.

#include "GoalOfKills.h"

#include "companions/CompanionQueries.h"
#include "companions/Squad.h"
#include "content/companions/CompanionDefinition.h"
#include "engine/assets/Assets.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerCollisionHandler.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "support/HeldKeys.h"
#include "support/StartedRun.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace
{

using engine::Key;

/// What brings the dead down, beside what else lies on that road.
struct Killer
{
    std::string name;
    std::string weapon = "None";
    std::string level = "Country";
    std::string companion = {};
    AmmoType ammo = AmmoType::STANDARD;
    bool throwsGrenades = false;
};

void PrintTo(const Killer& killer, std::ostream* text)
{
    *text << killer.name;
}

std::vector<Killer> AllKillers()
{
    std::vector<Killer> killers;
    for (const auto& file : std::filesystem::directory_iterator(SourceRoot() / "assets/definitions/Weapons"))
        if (const std::string name = file.path().stem().stem(); !name.starts_with("Unarmed"))
            killers.push_back({.name = name, .weapon = name});
    for (const auto& file : std::filesystem::directory_iterator(SourceRoot() / "assets/definitions/Companions"))
        if (const std::string name = file.path().stem().stem(); name != "Dog")
            killers.push_back({.name = name, .level = "Bandstand", .companion = name}); // with the Band
    for (const AmmoType ammo : {AmmoType::EXPLOSIVE, AmmoType::INCENDIARY, AmmoType::PIERCING})
        for (const std::string weapon :
             {"AssaultRifle01", "Shotgun01", "Poacher", "Harbourmaster", "Lineman", "Thresher"})
            killers.push_back({.name = weapon + base::EnumToText(ammo), .weapon = weapon, .ammo = ammo});
    killers.push_back({.name = "Grenades", .throwsGrenades = true});
    killers.push_back({.name = "Marksman", .level = "Level08"}); // and barrels
    for (const std::string ride : {"Trolley", "Plough", "FireEngine"})
        killers.push_back({.name = ride, .level = ride});
    std::ranges::sort(killers, {}, &Killer::name);
    return killers;
}

/// Runs along and uses whatever there is, while the dead come in small groups.
class KillCount : public StartedRunTest, public testing::WithParamInterface<Killer>
{
protected:
    static GameContext& Game() { return *GameContext::Instance(); }
    static PlayerAttack& Attack() { return *Game().PlayerAttack; }

    /// On the way of an event, so that it counts too.
    void EnterEventRun()
    {
        StartMenus();
        SurvivalEventManager& events = *Game().SurvivalEventManager;
        const auto event = std::make_shared<EventDefinition>();
        event->Load(R"({"TrackType": 3, "Levels": [{}]})");
        events.SwitchEventTrack(event->TrackType);
        events.SetCurrentEvent(event);
        events.EventProgress().StartEvent(event);
        events.EventProgress().StartJourney();
        EnterRun(GetParam().level, [&] {
            const std::string& companion = GetParam().companion;
            Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
            Profile().SetValue(ProfileKeys::RunLevelZombieProxyOverride,
                               events.GetNextProxyZombieResource(*events.GetNextEventStage()));
            Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), GetParam().weapon);
            Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string("None"));
            if (const WeaponDefinition* weapon = Utils::GetWeaponDefinitionFromName(GetParam().weapon))
                SpecialAmmoHelpers::SetSelectedAmmo(weapon->m_class, weapon->m_weaponIndex, GetParam().ammo, true,
                                                    true);
            Profile().SetValue(ProfileKeys::RunCompanion,
                               companion.empty() ? -1
                                                 : Utils::GetCompanionDefinitionByName(companion)->m_companionIndex);
        });
        events.RunStarted();
        Game().PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        Game().PlayerMovement->SetDisableFlatWallDeath(true);
        m_goal = GoalOfKills();
    }

    static void CallGroup()
    {
        for (const engine::Vector3 place : {engine::Vector3(0, 0, 14), {1.5f, 0, 15}, {-1, 0, 17}, {0.5f, 0, 20}})
        {
            ZombieSpawnData walker;
            walker.NewZombiePos = World()->m_playerPhysics->Transform().Position() + place;
            walker.ZombieProx = ZombieProxy::Easy;
            walker.LyingDownChanceOverride = walker.EatingChanceOverride = 0.0f;
            Game().ZombieManager->SpawnZombie(walker);
        }
    }
    static void Supply()
    {
        Attack().ForceEquipAmmoType(GetParam().ammo);
        if (WeaponBehaviour* weapon = Attack().PrimaryWeapon(); weapon && weapon->AmmoComponent())
        {
            weapon->AmmoComponent()->RefillAmmo();
            weapon->OnAmmoCollected();
        }
    }
    void Act(int frame)
    {
        const WeaponBehaviour* weapon = Attack().EquippedWeapon();
        const bool isHeld = weapon && weapon->FiringType() == WeaponFireType::AUTOMATIC;
        m_keys.Hold(Key::Space, isHeld ? frame % 150 < 140 : frame % 6 < 2);
        m_keys.Hold(Key::E, frame % 200 >= 100 && frame % 200 < 102);
        m_keys.Hold(Key::Q, frame % 50 < 2);
        m_keys.Hold(Key::G, GetParam().throwsGrenades && frame % 100 < 2);
    }
    /// Polls, for no one event tells of all ways to die.
    void StepAndCount()
    {
        std::vector<engine::Ref<ZombieBehaviour>> living;
        for (const GameObjectPoolReference& zombie : Game().ZombieManager->Zombies())
            if (auto* behaviour = zombie.Instance()->GetComponent<ZombieBehaviour>(); !behaviour->IsDead())
                living.emplace_back(behaviour);
        Step();
        m_dead += static_cast<int>(
            std::ranges::count_if(living, [](const auto& zombie) { return zombie && zombie->IsDead(); }));
    }
    static int CountedByEvent()
    {
        using namespace ProfileKeys;
        int kills = 0;
        for (const auto& key :
             {EventRunOtherKillsCount, EventRunWeapon01Kills, EventRunWeapon02Kills, EventRunCompanionKills})
            kills += Profile().GetValue(key).ToInt32();
        return kills;
    }

    HeldKeys m_keys;
    int m_dead = 0;
    std::unique_ptr<Challenge> m_goal;
};

TEST_P(KillCount, IsTheSameForAllWhoCount)
{
    constexpr int Frames = 1500, FramesOfRest = 200;
    EnterEventRun();
    if (GetParam().throwsGrenades)
        Game().GrenadeAttack->ToggleUnlimitedGrenades();
    for (int frame = 0; frame < Frames && World(); ++frame)
    {
        if (frame % 100 == 0)
            Supply();
        if (frame % 75 == 0)
            CallGroup();
        if (frame == Frames / 2 && GetParam().weapon != "None")
            Attack().CratePickedUp(nullptr, "Forester", true); // which goes on where the other one left off
        Act(frame);
        StepAndCount();
    }
    m_keys.LetGo();
    for (int frame = 0; frame < FramesOfRest && World(); ++frame) // what still burns or flies
        StepAndCount();
    ASSERT_TRUE(World());
    const auto& stats = *World()->GetComponent<PlayerStats>();
    EXPECT_GT(m_dead, 3);
    EXPECT_EQ(stats.GetCurrentRunStat(ProfileKeys::StatZombiesKilled), m_dead) << "statistics";
    EXPECT_EQ(m_goal->Progress(), m_dead) << "stars";
    EXPECT_EQ(CountedByEvent(), m_dead) << "events";
    m_goal.reset();
    LeaveRun();
}

INSTANTIATE_TEST_SUITE_P(By, KillCount, testing::ValuesIn(AllKillers()),
                         [](const auto& killer) { return killer.param.name; });

} // namespace

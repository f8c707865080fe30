/*
 * Drives a single Challenge with events instead of a played run. The fixture builds the parts a
 * challenge listens to on inactive objects, and Begin creates the challenge from a definition and
 * connects it to them. Shoot, Stab and BlowUp then raise the events a kill would cause, and the
 * tests read Progress and Completions. Most tests count kills; the last ones cover surviving,
 * distance, collecting and narrow escapes.
 */
#include "content/weapons/WeaponDefinition.h"
#include "content/zombies/ZombieDefinition.h"
#include "game/WorldManager.h"
#include "game/props/Waypoint.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "support/Fields.h"
#include "support/GameFixture.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/projectiles/WeaponProjectileComponent.h"
#include "zombies/ZombieDamage.h"

#include <functional>

using engine::SceneObject;

namespace
{

/// Challenges in a run whose parts only say what happens.
class ChallengeTest : public GameTest
{
protected:
    ChallengeTest()
    {
        // Must be there before MakeWeapon below, which looks the pistol up among the balancing
        // manager's definitions.
        AddWeapon("Pistol", R"({"m_class": "PISTOL", "m_excludeExternalComponents": true, "m_weaponLevels": [{}]})");
        MakeProfile();
        m_pistol = MakeWeapon("Pistol");
        m_attack = AddSleeping<PlayerAttack>();
        m_movement = AddSleeping<PlayerMovement>();
        m_damage = AddSleeping<ZombieDamage>();
        m_lastChance = AddSleeping<PlayerLastChance>();
        m_world = AddSleeping<WorldManager>();
        m_crates = AddSleeping<WeaponCrateManager>();
        m_collisions = AddSleeping<PlayerCollisionHandler>();
        // These are not among the parts Begin hands to Init, so they are placed in the game, where
        // they can be found.
        m_game->ZombieDamage = m_damage;
        m_game->PlayerLastChance = m_lastChance;
        m_game->WorldManager = m_world;
        m_manager = AddSleeping<ChallengeManager>();
        auto* display = AddSleeping<UIHUD>();
        display->SetPreventGoalCompleteAnimations(true);
        SetField(*m_manager, "m_hud", engine::Ref<UIHUD>(display));
        // The case "walkers" below asks for "Walker" and must match this longer name.
        m_walkerKind.SetName("Walker_01");
    }

    template <typename Part>
    static Part* AddSleeping()
    {
        // The object is inactive before the component arrives, so the part does not start or
        // update by itself and speaks only when a test raises its events.
        SceneObject* object = SceneObject::Create("Part");
        object->SetActive(false);
        return object->AddComponent<Part>();
    }
    // The name must have been added with AddWeapon, as the search result is used unchecked. Each
    // call gives a new weapon owned by the caller, even for the same name.
    std::unique_ptr<WeaponBehaviour> MakeWeapon(std::string_view name)
    {
        const auto& weapons = m_game->BalancingManager->WeaponDefinitions();
        const auto found = std::ranges::find(weapons, name, [](const auto& weapon) { return weapon->Name(); });
        return std::make_unique<WeaponBehaviour>(**found, *SceneObject::Create("Model"), nullptr,
                                                 WeaponBehaviour::NoSlot);
    }
    // A new zombie for each call, all of the kind in m_walkerKind. The object is returned rather
    // than the behaviour because kills are reported as objects.
    SceneObject& MakeZombie()
    {
        auto* zombie = AddSleeping<ZombieBehaviour>();
        zombie->SetZombieDefinition(&m_walkerKind);
        return *zombie->GetObject();
    }

    Challenge& Begin(const ChallengeDefinition& definition)
    {
        // Copied into the fixture first, so the challenge is built on a definition that lives as
        // long as it does and the caller may reuse its own.
        m_definition = definition;
        // Destroys the challenge of an earlier Begin, so a reference returned by that call is no
        // longer valid.
        m_challenge = Challenge::Create(m_definition);
        m_challenge->Init(*m_manager, {m_attack, m_movement, m_crates, m_collisions});
        return *m_challenge;
    }
    /// One shot that kills so many.
    void Shoot(int kills, DamageInfo damage = {}, bool lastRound = false)
    {
        // With 0 kills the list stays empty and the last argument of the event is false, which
        // makes the shot a miss.
        PlayerAttack::Kills killed;
        for (int kill = 0; kill < kills; ++kill)
            killed.emplace_back(MakeZombie(), damage, lastRound);
        m_attack->OnBulletFiredEvent.Raise(false, m_pistol.get(), killed, kills > 0);
    }
    void Stab() { m_lastChance->OnShankUsed.Raise(&MakeZombie()); }
    // The weapon matters for the source WEAPON; a grenade is reported without one.
    void BlowUp(int kills, ZombieDamage::DamageSource source, WeaponBehaviour* weapon = nullptr)
    {
        std::vector<engine::Ref<SceneObject>> killed;
        for (int kill = 0; kill < kills; ++kill)
            killed.emplace_back(&MakeZombie());
        m_damage->OnZombiesExploded.Raise(killed, source, weapon);
    }

    // Sets no condition beyond target and number, so tests add the one they are about.
    static ChallengeDefinition Kills(int repetitions)
    {
        ChallengeDefinition definition;
        definition.m_target = Challenge::Target::ZOMBIE;
        definition.m_repetitions = repetitions;
        return definition;
    }

    ZombieDefinition m_walkerKind;
    std::unique_ptr<WeaponBehaviour> m_pistol;
    engine::Ref<PlayerAttack> m_attack;
    engine::Ref<PlayerMovement> m_movement;
    engine::Ref<ZombieDamage> m_damage;
    engine::Ref<PlayerLastChance> m_lastChance;
    engine::Ref<WorldManager> m_world;
    engine::Ref<WeaponCrateManager> m_crates;
    engine::Ref<PlayerCollisionHandler> m_collisions;
    engine::Ref<ChallengeManager> m_manager;
    ChallengeDefinition m_definition;
    // Declared last and therefore destroyed first, while the definition and the references to the
    // parts it listens to still exist.
    std::unique_ptr<Challenge> m_challenge;
};

TEST_F(ChallengeTest, CanBeCompletedAgain)
{
    const Challenge& challenge = Begin(Kills(3));
    Shoot(2);
    EXPECT_EQ(challenge.Progress(), 2);
    // The third kill reaches the target: one completion is noted and progress starts again at 0.
    Shoot(1);
    EXPECT_EQ(challenge.Completions(), 1);
    EXPECT_EQ(challenge.Progress(), 0);
    Shoot(3);
    EXPECT_EQ(challenge.Completions(), 2);
    // Must also end its subscriptions, or the shot below would call into a destroyed object.
    m_challenge.reset();
    Shoot(3); // nobody listens any more
}

TEST_F(ChallengeTest, JudgesUpperLimitsWhenTheRunIsOver)
{
    ChallengeDefinition atMostTwo = Kills(2);
    atMostTwo.m_amountType = Challenge::AmountType::LESS_THAN_OR_EQUAL_TO;
    Challenge& challenge = Begin(atMostTwo);
    Shoot(2);
    // Two kills are within the limit, but a third could still break it, so nothing is complete
    // before the end.
    EXPECT_EQ(challenge.Completions(), 0);
    challenge.UpdateChallengeComplete(true);
    EXPECT_EQ(challenge.Completions(), 1);
    // Unlike a challenge that can be repeated, this one keeps its progress when it completes.
    EXPECT_EQ(challenge.Progress(), 2);
}

TEST_F(ChallengeTest, WantsKillsWithinATime)
{
    ChallengeDefinition quick = Kills(3);
    quick.m_rangeSeconds = 5.0f;
    const Challenge& challenge = Begin(quick);
    const auto killAfter = [this](int seconds) {
        // Four steps make a second, and 0.25 is exact in binary, so no rounding error adds up in
        // the times.
        Step(seconds * 4, 0.25f);
        Shoot(1);
    };
    for (const int seconds : {1, 3, 3}) // at 1, 4 and 7
        killAfter(seconds);
    // The kills at 1 and 7 are six seconds apart, more than the five allowed.
    EXPECT_EQ(challenge.Completions(), 0);
    // The window slides: the kill at 1 drops out, and those at 4, 7 and 8 lie within four seconds.
    killAfter(1); // 4 to 8
    EXPECT_EQ(challenge.Completions(), 1);
}

TEST_F(ChallengeTest, WantsKillsWithOneShot)
{
    ChallengeDefinition threeAtOnce = Kills(5);
    // Here m_count is the least number of kills in one shot and m_repetitions the number of such
    // shots. A shot with four kills therefore adds 1, not 4.
    threeAtOnce.m_count = 3;
    const Challenge& challenge = Begin(threeAtOnce);
    Shoot(2);
    EXPECT_EQ(challenge.Progress(), 0);
    Shoot(4);
    EXPECT_EQ(challenge.Progress(), 1);
    // One kill with the knife is no shot of three, so progress stays.
    Stab();
    EXPECT_EQ(challenge.Progress(), 1);
}

TEST_F(ChallengeTest, CountsOnlyWhatTheDefinitionAsksFor)
{
    using enum ZombieDamage::DamageSource;
    using Change = void (*)(ChallengeDefinition&);
    struct Case
    {
        const char* name;
        // A plain function pointer, so the lambdas in the table cannot capture anything.
        Change ask;
        int shot, critical, knife, grenade, rocket; // what each kill counts
    };
    DamageInfo critical;
    critical.isCriticalHit = true;
    for (const Case& expected : {
             // The numbers are in the order of the fields in Case. For "pistol" they are 1, 1, 0,
             // 0, 1: bullets and rocket are reported with m_pistol, knife and grenade without a
             // weapon.
             Case{"any", [](ChallengeDefinition&) {}, 1, 1, 1, 1, 1},
             Case{"pistol", [](ChallengeDefinition& c) { c.m_weapon = "Pistol"; }, 1, 1, 0, 0, 1},
             Case{"rifles", [](ChallengeDefinition& c) { c.m_weaponClass = WeaponClass::RIFLE; }, 0, 0, 0, 0, 0},
             Case{"critical", [](ChallengeDefinition& c) { c.m_criticalHit = true; }, 0, 1, 0, 0, 0},
             Case{"grenades", [](ChallengeDefinition& c) { c.m_damageSource = GRENADE; }, 0, 0, 0, 1, 0},
             Case{"weapons", [](ChallengeDefinition& c) { c.m_damageSource = WEAPON; }, 1, 1, 0, 0, 1},
             Case{"runners of a kind", [](ChallengeDefinition& c) { c.m_zombieType = "Runner"; }, 0, 0, 0, 0, 0},
             Case{"walkers", [](ChallengeDefinition& c) { c.m_zombieType = "Walker"; }, 1, 1, 1, 1, 1},
             Case{"armoured", [](ChallengeDefinition& c) { c.m_zombieArmoured = true; }, 0, 0, 0, 0, 0},
             Case{"barrels", [](ChallengeDefinition& c) { c.m_target = Challenge::Target::BARREL; }, 0, 0, 0, 0, 0},
         })
    {
        SCOPED_TRACE(expected.name);
        // 100 is far above what a case can count, so no completion sets progress back to 0 before
        // it is read.
        ChallengeDefinition definition = Kills(100);
        expected.ask(definition);
        Challenge& challenge = Begin(definition);
        const auto counted = [&](const std::function<void()>& kill) {
            // Clears what the previous kind of kill added, so every expected number stands for one
            // kill.
            challenge.ResetProgress();
            kill();
            return challenge.Progress();
        };
        EXPECT_EQ(counted([&] { Shoot(1); }), expected.shot);
        EXPECT_EQ(counted([&] { Shoot(1, critical); }), expected.critical);
        EXPECT_EQ(counted([&] { Stab(); }), expected.knife);
        EXPECT_EQ(counted([&] { BlowUp(1, GRENADE); }), expected.grenade);
        EXPECT_EQ(counted([&] { BlowUp(1, WEAPON, m_pistol.get()); }), expected.rocket);
    }
}

TEST_F(ChallengeTest, CountsTheLastRoundOnlyWhenItKills)
{
    ChallengeDefinition lastRound = Kills(100);
    lastRound.m_lastBullet = true;
    const Challenge& challenge = Begin(lastRound);
    // An ordinary shot, the knife, a grenade and a kill by others all lack the mark of the last
    // round and must add nothing.
    Shoot(1);
    Stab();
    BlowUp(1, ZombieDamage::DamageSource::GRENADE);
    m_damage->OnZombieKilledByOthers.Raise(MakeZombie());
    EXPECT_EQ(challenge.Progress(), 0);
    // Same kill as the first, but with lastRound set.
    Shoot(1, {}, true);
    EXPECT_EQ(challenge.Progress(), 1);
}

TEST_F(ChallengeTest, StartsAnewAfterAMistake)
{
    ChallengeDefinition careful = Kills(100);
    careful.m_singleClip = careful.m_glancingResets = careful.m_missingResets = true;
    const Challenge& challenge = Begin(careful);
    // Made from the pistol's definition; the projectile component on its model is what makes it a
    // launcher. Its shot without a hit is no miss until the projectile has detonated.
    const auto launcher = MakeWeapon("Pistol");
    launcher->WeaponModel->AddComponent<WeaponProjectileComponent>();
    auto* zombie = MakeZombie().GetComponent<ZombieBehaviour>();
    // Each event comes with the progress that must be left of the two kills before it: 0 if it is
    // a mistake, 2 if it is harmless.
    const std::pair<std::function<void()>, int> events[] = {
        {[&] { Shoot(0); }, 0},
        {[&] { m_attack->OnBulletFiredEvent.Raise(false, launcher.get(), {}, false); }, 2}, // still on its way
        {[&] { m_attack->OnProjectileDetonatedEvent.Raise(launcher.get(), {}, false); }, 0},
        {[&] { m_attack->OnReloadStartEvent.Raise(); }, 0},
        {[&] { m_attack->OnWeaponEquipEvent.Raise(m_pistol.get(), nullptr); }, 0},
        {[&] { m_movement->OnPlayerStumble.Raise(1.0f, zombie, 1); }, 0},
        {[&] { m_movement->OnPlayerStumble.Raise(1.0f, nullptr, 1); }, 2}, // over a stone
        {[&] { Stab(); }, 0},
    };
    for (const auto& [event, left] : events)
    {
        // Each event starts from 0, so Shoot(2) always leaves exactly 2 to lose.
        m_challenge->ResetProgress();
        Shoot(2);
        event();
        EXPECT_EQ(challenge.Progress(), left) << "event " << &event - &events[0].first;
    }
}

TEST_F(ChallengeTest, WantsToSurviveWithoutAMiss)
{
    ChallengeDefinition definition;
    definition.m_action = Challenge::Action::SURVIVE;
    definition.m_repetitions = 7; // means nothing here
    definition.m_missingResets = true;
    // The rows are misses, whether the player survives, and completions. Just the run with no miss
    // and a survivor completes.
    for (const auto& [misses, survives, completions] : {std::tuple(0, true, 1), {0, false, 0}, {1, true, 0}})
    {
        Challenge& challenge = Begin(definition);
        for (int miss = 0; miss < misses; ++miss)
            Shoot(0);
        // A hit after the miss must not make up for it.
        Shoot(1);
        challenge.OnRunOver(survives);
        EXPECT_EQ(challenge.Completions(), completions) << misses << " misses, survives: " << survives;
    }
}

TEST_F(ChallengeTest, WantsAPlaceOnTheWayOnce)
{
    ChallengeDefinition definition;
    definition.m_action = Challenge::Action::DISTANCE;
    // For this action m_count is the distance to reach.
    definition.m_count = 500;
    Challenge& challenge = Begin(definition);
    // The limit is inclusive: 499.9 is too short, 500 completes, and going on to 501 does not
    // complete it again.
    for (const auto& [z, completions] : {std::pair(499.9f, 0), {500.0f, 1}, {501.0f, 1}})
    {
        // The movement part sleeps, so its position is set by hand and Update is called directly.
        m_movement->Transform().SetPosition({0, 0, z});
        challenge.Update();
        EXPECT_EQ(challenge.Completions(), completions) << z;
    }
}

TEST_F(ChallengeTest, CountsCratesOrWaypointsOfOneKind)
{
    ChallengeDefinition definition;
    definition.m_action = Challenge::Action::COLLECT;
    definition.m_repetitions = 10;
    definition.m_waypointTag = "Lamp";
    auto* lamp = AddSleeping<Waypoint>();
    // Both targets see the same four events. The tag narrows waypoints alone: the crate counts 1
    // although "Lamp" is set, and of three waypoints the two lamps count.
    for (const auto& [target, counted] :
         {std::pair(Challenge::Target::WEAPON_CRATE, 1), {Challenge::Target::WAYPOINT, 2}})
    {
        definition.m_target = target;
        const Challenge& challenge = Begin(definition);
        m_crates->OnWeaponCrateCollected.Raise();
        for (const char* tag : {"Lamp", "Flag", "Lamp"})
        {
            // One object plays all three waypoints; its tag is changed before each event.
            lamp->m_waypointTag = tag;
            m_collisions->OnWaypointCollected.Raise(*lamp);
        }
        EXPECT_EQ(challenge.Progress(), counted);
    }
}

TEST_F(ChallengeTest, CountsNarrowEscapes)
{
    ChallengeDefinition definition;
    definition.m_action = Challenge::Action::GLANCE;
    definition.m_target = Challenge::Target::ZOMBIE;
    definition.m_repetitions = 10;
    const Challenge& challenge = Begin(definition);
    m_movement->OnPlayerStumble.Raise(1.0f, MakeZombie().GetComponent<ZombieBehaviour>(), 1);
    // Stumbling over something other than a zombie is no escape and adds nothing.
    m_movement->OnPlayerStumble.Raise(1.0f, nullptr, 1);
    // Getting free with the knife counts as one too, which makes 2 with the first stumble.
    Stab();
    EXPECT_EQ(challenge.Progress(), 2);
}

} // namespace

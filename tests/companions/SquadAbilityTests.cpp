/*
 * Checks the abilities that the band and its companions use together: what sets them off, how they
 * charge, what they do to zombies and bosses, and how the band behaves during and after them. The
 * usual path is Run() with the abilities wanted, WaitUntilReady(), then Press(), which plays a
 * short input script; the tests then look at the ability, the band's states or the zombies.
 * Pressing before an ability is charged must do nothing, so the wait cannot be left out.
 */
#include "SquadRun.h"

#include "companions/abilities/SquadAbilityFireSupport.h"
#include "engine/controls/Aim.h"
#include "engine/controls/ScreenBox.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "presentation/sound/Audio.h"
#include "weapons/projectiles/ProjectileBehaviour.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossHealth.h"

#include <algorithm>

namespace
{

class SquadAbilityTest : public SquadRunTest
{
protected:
    static bool IsBandFiringTogether()
    {
        // The cast to a reference throws for a member that is not human, so this suits only bands
        // of people. An empty band gives false.
        return std::ranges::any_of(Squad().Companions, [](const auto& member) {
            return dynamic_cast<const HumanCompanionBehaviour&>(*member).IsInConcentratedFireMode();
        });
    }
};

/// How hands set off an ability; see InputScript.
class AbilityButtonTest : public SquadAbilityTest, public testing::WithParamInterface<const char*>
{};

TEST_P(AbilityButtonTest, DoesNothingUntilItIsChargedThenFiresOnce)
{
    Run({"FireTogether"});
    Wait(1.0f);
    // One second in, it must have begun to charge but be less than half done, or the early press
    // below would prove nothing.
    EXPECT_GT(Ability().CooldownPortionDone(), 0.0f);
    EXPECT_LT(Ability().CooldownPortionDone(), 0.5f);
    Press(GetParam());
    EXPECT_FALSE(Ability().IsActive());

    WaitUntilReady(Ability());
    Press(GetParam());
    EXPECT_TRUE(Ability().IsActive());
    EXPECT_TRUE(IsBandFiringTogether());

    // Press() has already stepped about 0.3 s since it began, so waiting for the full duration
    // surely reaches beyond its end.
    Wait(Ability().Duration());
    EXPECT_FALSE(Ability().IsActive());
    EXPECT_FALSE(IsBandFiringTogether());
    // The second press comes while it charges anew.
    Press(GetParam());
    EXPECT_FALSE(Ability().IsActive());
}

// Each entry starts with its time in seconds. The gamepad is announced at 0 and its button pressed
// at 0.1, both within the 0.3 s that Press() plays.
INSTANTIATE_TEST_SUITE_P(With, AbilityButtonTest,
                         testing::Values("0 press Q", "0 gamepad 0 Xbox One Controller\n0.1 press Joystick1Button9",
                                         "0 click 84 84"));

TEST_F(SquadAbilityTest, TheDisplayTellsWhatSetsThemOff)
{
    using testing::ElementsAre;
    // Two abilities on one key: the label is shown at the first, and the picture of the key has to
    // stretch from the middle of one button to the middle of the other.
    Run({"FireTogether", "GrenadesTogether"});
    Press("0 press Q");
    EXPECT_THAT(TextsOf("HUD/Squad1"), ElementsAre("Q"));
    EXPECT_THAT(TextsOf("HUD/Squad2"), testing::IsEmpty()) << "they share a key";
    const auto boxOf = [](const char* path) { return engine::ScreenBox(*engine::FindAllByPath(path).at(0)); };
    const engine::ScreenBox shared = boxOf("Squad1/Keys/Keyboard");
    EXPECT_FLOAT_EQ(shared.corner.x, boxOf("HUD/Squad1").Middle().x);
    EXPECT_FLOAT_EQ(shared.opposite.x, boxOf("HUD/Squad2").Middle().x);
    // Input from a gamepad must change the label, without a new run.
    Press("0 gamepad 0 Xbox One Controller\n0.1 press Joystick1Button9");
    EXPECT_THAT(TextsOf("HUD/Squad1"), ElementsAre("LB"));
    EXPECT_THAT(TextsOf("HUD/Squad2"), testing::IsEmpty()) << "gamepads reach only the first";
}

TEST_F(SquadAbilityTest, TheMastiffAndTheBandHaveAButtonForEachOfTheirAbilities)
{
    Run({"FireTogether", "GrenadesTogether"}, {"Mason", "Shaw", "Cutter"}, "Bandstand", "Mastiff");
    const auto& abilities = Squad().Abilities;
    // Run() was not asked for this ability; it comes with the Mastiff. It is found by the address
    // of its definition, so it does not matter at which place in the list it stands.
    const auto lieDown =
        std::ranges::find(abilities, &AbilityData("LieDown"), [](const auto& each) { return &each->AbilityData(); });
    ASSERT_NE(lieDown, abilities.end());
    WaitUntilReady(**lieDown);
    // Clicked by its own button, since the key would set off the band's.
    Click("Squad4/LieDown(Clone)");
    EXPECT_TRUE((*lieDown)->IsActive());
}

TEST_F(SquadAbilityTest, TheBandShootsWhoeverStandsFarAhead)
{
    Run({"FireTogether"});
    WaitUntilReady(Ability());
    std::vector<engine::Ref<ZombieBehaviour>> zombies;
    // Three abreast, 3 m apart, so that the band has to share its fire. They have no speed; only
    // the player shortens the distance.
    for (const float aside : {-3.0f, 0.0f, 3.0f})
        zombies.emplace_back(&Call(38.0f, aside));
    Press("0 press Q");
    EXPECT_TRUE(StepUntil([&] { return std::ranges::all_of(zombies, [](const auto& z) { return z->IsDead(); }); }));
    // The last one must fall while the player is still more than 12 m away.
    EXPECT_LT(Player().z, zombies.front()->Transform().Position().z - 12.0f); // none came near
}

TEST_F(SquadAbilityTest, TheBandRunsOnAfterItHasFiredTogether)
{
    Run({"FireTogether"}, {"Mason", "Shaw", "Cutter"}, "Country");
    WaitUntilReady(Ability());
    Press("0 press Q");
    ASSERT_TRUE(StepUntil([] { return !Ability().IsActive(); }));
    // Somebody far off appears just when the ability is over. The first of the band must still
    // cover more than 3 m in the next second instead of stopping to aim.
    Call(39.0f);
    const float start = Squad().Companions.front()->Transform().Position().z;
    Wait(1.0f);
    EXPECT_GT(Squad().Companions.front()->Transform().Position().z, start + 3.0f);
}

/// From where nobody alone would look.
TEST_F(SquadAbilityTest, TheBandKeepsShootingWhoeverComesUpTheRoadAfterwards)
{
    Run({"FireTogether"}, {"Mason"}, "Country");
    WaitUntilReady(Ability());
    Press("0 press Q");
    ASSERT_TRUE(StepUntil([] { return !Ability().IsActive(); }));
    const CompanionBehaviour& mason = *Squad().Companions.front();
    ASSERT_TRUE(StepUntil([&] { return mason.IsRunning(); }));
    // Eight metres before Mason but 6.5 m to the right of the player, well off the road's middle.
    ZombieBehaviour& zombie = Call(mason.Transform().Position().z - Player().z + 8.0f, 6.5f);
    // Being passed by the player ends the wait as well, so that a zombie nobody shoots fails the
    // next line.
    EXPECT_TRUE(StepUntil([&] { return zombie.IsDead() || zombie.Transform().Position().z < Player().z; }));
    EXPECT_TRUE(zombie.IsDead());
}

TEST_F(SquadAbilityTest, WhoeverFiresTogetherWithOthersLooksAheadAfterEachShot)
{
    Run({"FireTogether"}, {"Mason"});
    WaitUntilReady(Ability());
    Press("0 press Q");
    const CompanionBehaviour& mason = *Squad().Companions.front();
    Call(18.0f, 6.0f);
    ASSERT_TRUE(StepUntil([&] { return mason.State() == CompanionState::AttackingZombie; }));
    // The zombie is 6 m aside at 18 m, about 18 degrees from the player, and more from a shooter
    // who runs ahead and further left.
    ASSERT_GT(Angle(mason.Transform().Forward(), engine::Vector3::Forward()), 25.0f);
    Step();
    // A single frame brings him back to the front. Without the ability the same turn is spread
    // over several frames; see ABandsmanTurnsBackSmoothlyAfterAShot.
    EXPECT_LT(Angle(mason.Transform().Forward(), engine::Vector3::Forward()), 10.0f);
}

TEST_F(SquadAbilityTest, TheBandsFireIsSeenAlsoWhereNobodyStands)
{
    Run({"FireTogether"});
    WaitUntilReady(Ability());
    Press("0 press Q");
    for (const auto& member : Squad().Companions)
    {
        const engine::SceneObject* fire = member->GetObject()->FindBelowByName("Fire");
        ASSERT_TRUE(fire);
        // The mask has one bit for each layer. The shift is done before the &, so this picks the
        // bit of the fire's layer and asks whether the main camera draws it.
        EXPECT_TRUE(engine::Camera::Main()->CullingMask() >> fire->Layer() & 1) << "drawn with the player's weapon";
        // No zombie has been called; the fire must show all the same.
        EXPECT_TRUE(StepUntil([&] { return fire->ActiveInHierarchy(); }));
    }
}

/// Where stalls bar now one side of the road, now the other.
TEST_F(SquadAbilityTest, NobodyHidesOrFallsBackWhileTheBandFiresTogether)
{
    Run({"FireTogether"}, {"Mason", "Shaw", "Cutter"}, "Level17");
    int framesTogether = 0, framesAway = 0;
    for (; Player().z < 300.0f; Step())
    {
        // Set off again whenever it is charged, to meet as many stalls as possible. The frames
        // stepped inside Press() are not counted.
        if (Ability().IsReady())
            Press("0 press Q");
        if (!Ability().IsActive())
            continue;
        ++framesTogether;
        framesAway += std::ranges::any_of(Squad().Companions, [](const auto& member) {
            return member->State() == CompanionState::StayBack || member->State() == CompanionState::StandBy;
        });
    }
    // At least 10 seconds of firing together must have been watched, otherwise no frames away
    // would mean little.
    EXPECT_GT(framesTogether, 500);
    EXPECT_EQ(framesAway, 0);
}

TEST_F(SquadAbilityTest, TakesInWhoeverJoinsDuringTheRun)
{
    Run({"FireTogether"}, {});
    const auto mason = engine::Assets::Load<CompanionDefinition>("definitions", "Squads/Mason");
    // The same definition twice makes two members but still one ability, which both take part in.
    World()->AddEntryToSquad({.m_companionDefinition = mason});
    World()->AddEntryToSquad({.m_companionDefinition = mason});
    ASSERT_EQ(Squad().Abilities.size(), 1u);
    EXPECT_EQ(Ability().SquadMembers.size(), 2u);
    // Turns false once the ability it refers to is gone, which must happen when the last member
    // leaves.
    const engine::Ref first = &Ability();

    World()->RemoveFirstEntryFromSquad();
    World()->RemoveFirstEntryFromSquad();
    World()->AddEntryToSquad({.m_companionDefinition = mason});
    EXPECT_FALSE(first);
    // Whoever joins after that gets a new ability, which charges from the start and has to work
    // like the first.
    WaitUntilReady(Ability());
    EXPECT_TRUE(Ability().Trigger());
    EXPECT_TRUE(IsBandFiringTogether());
}

TEST_F(SquadAbilityTest, EachOfTheBandThrowsAGrenade)
{
    Run({"GrenadesTogether"});
    WaitUntilReady(Ability());
    Press("0 press Q");
    // One for each of the three default members, counted right after the press, while the grenades
    // still exist.
    EXPECT_EQ(engine::FindComponents<ProjectileBehaviour>().size(), 3u);
}

TEST_F(SquadAbilityTest, TheMarksmanFellsWhoeverIsNextUntilTheRunIsTooFar)
{
    constexpr float End = 100.0f; // metres
    auto& marksman = static_cast<SquadAbilityDataFireSupport&>(AbilityData("Marksman"));
    // Set before the run begins, with all three times at half a second, so that the marksman is
    // ready again long before the player reaches a zombie 50 m ahead.
    marksman.m_initialCooldown = marksman.m_cooldownAfterUse = marksman.m_maxCooldown = 0.5f;
    marksman.m_stopDistance = End;
    Run({}, {"Garcia"});
    const auto isFelled = [&](float ahead) {
        ZombieBehaviour& zombie = Call(ahead);
        EXPECT_TRUE(StepUntil([&] { return zombie.IsDead() || zombie.Transform().Position().z < Player().z; }));
        return zombie.IsDead();
    };
    EXPECT_TRUE(isFelled(50.0f));
    // Ten metres past the limit, so that the second zombie is called when no more shots may come.
    ASSERT_TRUE(StepUntil([&] { return Player().z > End + 10.0f; }));
    EXPECT_FALSE(isFelled(50.0f));
}

TEST_F(SquadAbilityTest, TheBandFiresAtABossOnlyWhileItCanBeHurt)
{
    Run({"FireAtBoss"}, {"Mason", "Shaw", "Cutter"}, "ClerksField");
    ASSERT_TRUE(StepUntil([] { return Boss::Instance() && Ability().IsReady(); }));
    const BossHealth& boss = *Boss::Instance()->Health();
    // The boss may already be open to attack; then the test waits for it to be closed again,
    // because the refused press has to come first.
    if (boss.CanBeAttackedByCompanion())
        ASSERT_TRUE(StepUntil([&] { return !boss.CanBeAttackedByCompanion(); }));
    Press("0 press Q");
    EXPECT_FALSE(Ability().IsActive());
    // A refused press must not use up the charge: the same ability is set off below without
    // waiting for it again.
    EXPECT_TRUE(Ability().IsReady());

    ASSERT_TRUE(StepUntil([&] { return boss.CanBeAttackedByCompanion(); }));
    const float health = boss.Health();
    Press("0 press Q");
    // The boss is held in its paused state as long as the band fires, and released by the end of
    // the ability.
    EXPECT_TRUE(Boss::Instance()->PausedStateUpdate());
    Wait(1.0f);
    // The first second is left out; from then on nobody may run off after a zombie.
    while (Ability().IsActive()) // after their last shots they stay beside the player
    {
        for (const auto& member : Squad().Companions)
            EXPECT_NE(member->State(), CompanionState::AttackingZombieMoving);
        Step();
    }
    EXPECT_LT(boss.Health(), health);
    EXPECT_FALSE(Boss::Instance()->PausedStateUpdate());
}

TEST_F(SquadAbilityTest, SoldiersOfTinClickOnceForTheirRays)
{
    Run({"FireAtBoss"}, {"TinMason", "TinSoldier", "TinCutter"}, "ClerksField");
    ASSERT_TRUE(StepUntil([] {
        return Boss::Instance() && Ability().IsReady() && Boss::Instance()->Health()->CanBeAttackedByCompanion();
    }));
    Press("0 press Q");
    Wait(1.0f);
    // Their silence below says something only while the rays are still burning.
    ASSERT_TRUE(Ability().IsActive());
    for (const auto& member : Squad().Companions)
        EXPECT_FALSE(Audio::IsEventActive(member->GetAudioEventString(Audio::SoldierAttack), member->GetObject()));
}

} // namespace

/*
 * Checks how the band behaves on the run: keeping up, shooting, staying out of the player's way,
 * getting past obstacles, speaking and saving the player. Most tests wait about 3 seconds for the
 * band to reach its places, then call a zombie, stand a prop or move a member, and step until
 * something is decided. Where smoothness or room is judged they count bad frames against a small
 * limit. The last tests take in dogs and several runs in a row.
 */
#include "SquadRun.h"

#include "content/spawning/ZombieSpawnDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerAnimation.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/dialogue/InGameDialogueManager.h"
#include "presentation/sound/Audio.h"
#include "support/HeldKeys.h"
#include "ui/hud/UIHUD.h"
#include "weapons/beams/BeamComponent.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace
{

class SquadTest : public SquadRunTest
{};

TEST_F(SquadTest, TheBandKeepsUpAndShootsWhoeverComesNear)
{
    Run({});
    Wait(3.0f);
    ASSERT_EQ(Squad().Companions.size(), 3u);
    for (const auto& member : Squad().Companions)
        EXPECT_GT(member->Transform().Position().z, Player().z) << member->Definition()->Name();
    ZombieBehaviour& zombie = Call(30.0f, 3.0f);
    // Ends when the zombie is dead or the player has run past it, whichever comes first; only the
    // first is good.
    ASSERT_TRUE(StepUntil([&] { return zombie.IsDead() || zombie.Transform().Position().z < Player().z; }));
    EXPECT_TRUE(zombie.IsDead());
}

TEST_F(SquadTest, ABandsmanTurnsBackSmoothlyAfterAShot)
{
    Run({}, {"Mason"});
    Wait(3.0f);
    const engine::Transform& mason = Squad().Companions.front()->Transform();
    Call(20.0f, 6.0f);
    ASSERT_TRUE(StepUntil([] { return Squad().Companions.front()->State() == CompanionState::AttackingZombie; }));
    // Copied before the step, to compare the aim at the shot with the heading one frame later. The
    // turn back of 15 degrees or more has to be spread over several frames, less than 10 in the
    // first.
    const engine::Vector3 aim = mason.Forward();
    ASSERT_GT(Angle(aim, engine::Vector3::Forward()), 15.0f);
    Step();
    EXPECT_LT(Angle(aim, mason.Forward()), 10.0f);
}

TEST_F(SquadTest, TheBandStaysOutOfTheLineOfFireWhenThePlayerStepsAside)
{
    Run({});
    Wait(3.0f);
    HeldKeys keys;
    int framesInLine = 0; // where they run past a car, the player may step up to them
    // Out to the left, back, out to the right and back again, 0.6 s each, so that the band has to
    // give way on both sides.
    for (const engine::Key side : {engine::Key::A, engine::Key::D, engine::Key::D, engine::Key::A})
    {
        keys.Hold(side, true);
        for (int frame = 0; frame < 30; ++frame)
        {
            Step();
            for (const auto& member : Squad().Companions)
            {
                const engine::Vector3 offset = member->Transform().Position() - Player();
                // A narrow wedge before the player: 10 m ahead it reaches 1 m to either side. With
                // three members over 120 frames there are 360 chances, of which fewer than 15 may
                // be hits.
                framesInLine += offset.z > 0.0f && std::abs(offset.x) < 0.1f * offset.z;
            }
        }
        keys.LetGo();
    }
    EXPECT_LT(framesInLine, 15);
}

TEST_F(SquadTest, ABandsmanOnTheWrongSideCrossesBehindThePlayer)
{
    Run({}, {"Mason"});
    Wait(3.0f);
    const auto offset = [] { return Squad().Companions.front()->Transform().Position() - Player(); };
    // To the right and a little behind, while his own side is the left. In the first frame in
    // which he is ahead he must be more than 1 m to the left, so he cannot have crossed before the
    // player.
    Squad().Companions.front()->Transform().SetPosition(Player() + engine::Vector3(3.5f, 0.0f, -1.0f));
    ASSERT_TRUE(StepUntil([&] { return offset().z > 0.0f; }));
    EXPECT_LT(offset().x, -1.0f);
}

TEST_F(SquadTest, ABandsmanDucksBeforeTheGun)
{
    Run({}, {"Mason"});
    Wait(3.0f);
    const auto& mason = Squad().Companions.front();
    const engine::SceneObject* head = mason->GetObject()->FindBelowByName("head");
    // Taken from his own feet, so that slopes of the road do not matter.
    const auto height = [&] { return head->Transform().Position().y - mason->Transform().Position().y; };
    EXPECT_GT(height(), 1.4f);
    const float start = Player().z;
    // Solid from -16.7 to -1.7.
    StandProp({-9.2f, 2.0f, start}, {15.0f, 4.0f, 1000.0f}); // leaves it no room beside the player
    mason->Transform().SetPosition(Player() + engine::Vector3(0.0f, 0.0f, 6.0f));
    Wait(0.3f);
    // Had he dropped behind the player, he would have no reason to duck.
    ASSERT_GT(mason->Transform().Position().z, Player().z);
    EXPECT_LT(height(), 1.2f);
}

TEST_F(SquadTest, ABandsmanStepsAsideBeforeTheDead)
{
    Run({}, {"Mason"});
    const auto& mason = Squad().Companions.front();
    ASSERT_TRUE(StepUntil([&] { return mason->IsRunning(); }));
    // One zombie to the right, then one to the left; he must step to the side away from each.
    for (const auto& [aside, step] : {std::pair(1.0f, "DodgeLeft"), std::pair(-1.0f, "DodgeRight")})
    {
        const engine::Vector3 offset = mason->Transform().Position() - Player();
        // The touch is reported by hand, so the test does not depend on whether they really meet.
        mason->OnZombieCollision(*Call(offset.z + 1.0f, offset.x + aside).GetObject());
        EXPECT_TRUE(StepUntil([&] { return mason->Animator()->CurrentState().Is(step); }));
        // He has to be back in his normal run before the second zombie, or the first step would
        // still be playing.
        ASSERT_TRUE(StepUntil([&] { return mason->IsRunning() && mason->Animator()->CurrentState().Is("Idle"); }));
    }
}

/// Where saves by the Band are counted.
TEST_F(SquadTest, TheDisplayShowsThatOneOfTheBandMayStillSave)
{
    Run({}, {"Mason"});
    Game().HUD->ShowSquadSaveIcon(true);
    EXPECT_TRUE(Game().HUD->GetObject()->FindBelowByName("SquadSave")->ActiveInHierarchy());
}

TEST_F(SquadTest, ABandsmanGetsPastAStallBeforeAHouse)
{
    Run({}, {"Mason"});
    Wait(3.0f);
    const float start = Player().z;
    StandProp({-9.2f, 2.0f, start}, {10.0f, 4.0f, 1000.0f});
    // The house is solid from -14.2 to -4.2 and the stall from -4.2 to -2.6, so there is no gap
    // between them. The stall lies from 16 m to 20 m ahead, and the way past it leads nearer to
    // the player.
    StandProp({-3.4f, 1.0f, start + 18.0f}, {1.6f, 2.0f, 4.0f});
    const auto reached = [] { return Squad().Companions.front()->Transform().Position().z; };
    int framesHeld = 0;
    while (Player().z < start + 30.0f)
    {
        const float before = reached();
        Step();
        // Less than 0.04 m in a frame is slower than 2 m/s, which counts as being stuck.
        framesHeld += reached() - before < 0.04f;
    }
    EXPECT_LT(framesHeld, 10);
}

TEST_F(SquadTest, TheBandStaysBesideThePlayerWhileAnOpeningShowsThem)
{
    // Not started by Run(), as the opening itself is what has to be watched.
    AskForRun("Level16");
    WaitForOpening();
    const CutsceneManager& opening = *Game().CutsceneManager;
    // The members may come some frames after the opening has begun. It must still be playing then,
    // or the loop below would check nothing.
    ASSERT_TRUE(StepUntil([] { return Squad().Companions.size() == 3; }));
    ASSERT_TRUE(opening.IsPlayingCutscene());
    for (; opening.IsPlayingCutscene(); Step())
        for (const auto& member : Squad().Companions)
            ASSERT_NEAR(member->Transform().Position().x - Player().x, member->XDistanceMinimum(), 1.0f)
                << member->Definition()->Name();
}

TEST_F(SquadTest, TheSecondShotAtOneWhoWasLeftBehindStrikesNobody)
{
    Run({});
    Wait(3.0f);
    ZombieBehaviour& zombie = Call(16.0f, 3.0f);
    const float health = zombie.CurrentHealth();
    // Waits for the first wound and then takes the zombie away, while a second shot may be on its
    // way. There is no expectation here: TearDown() fails the test if the shot logs an error.
    ASSERT_TRUE(StepUntil([&] { return zombie.CurrentHealth() < health; }));
    Game().ZombieManager->DestroyZombie(*zombie.GetObject());
    Wait(0.5f); // the log stays clean
}

TEST_F(SquadTest, ASoldierOfTinBurnsWhoeverComesNear)
{
    Run({}, {"TinSoldier"});
    Wait(3.0f);
    // Held by a Ref, as the zombie may be removed while the test waits; hence the question whether
    // it still exists comes first in the conditions.
    const engine::Ref<ZombieBehaviour> zombie = &Call(30.0f, -3.0f);
    ASSERT_TRUE(
        StepUntil([&] { return !zombie || zombie->IsDead() || zombie->Transform().Position().z < Player().z; }));
    EXPECT_TRUE(zombie && zombie->IsDead());
    EXPECT_TRUE(engine::FindComponent<BeamComponent>()->BeamActive());
    EXPECT_TRUE(Audio::IsEventActive("SFX/Weapon/Shaw/FireStart", Squad().Companions.front()->GetObject()));
}

TEST_F(SquadTest, PicksTheOneFarthestBehindWhoMaySaveThePlayer)
{
    Run({});
    ASSERT_TRUE(StepUntil([] { return Squad().Companions.size() == 3; }));
    const auto& members = Squad().Companions;
    for (size_t i = 0; i < 3; ++i)
        members[i]->Transform().SetPosition(Player() + engine::Vector3(0.0f, 0.0f, i == 1 ? -2.0f : 4.0f - i));
    members[1]->SetCanSavePlayerFromDeath(false);
    EXPECT_EQ(Squad().PickSquadMemberForLastChance(true), members[2].get());
    EXPECT_EQ(Squad().PickSquadMemberForLastChance(false), members[1].get());
}

TEST_F(SquadTest, TheBandSpeaksOneAfterTheOther)
{
    Run({});
    auto& talk = *engine::FindComponent<InGameDialogueManager>();
    const auto waitFor = [&](auto line) {
        bool spoken = false;
        // A line may be refused, so it is offered again each frame until it is taken. Once it is,
        // the flag keeps it from being offered a second time.
        return StepUntil([&] { return spoken = spoken || talk.PlayAudioEvent(line); });
    };
    ASSERT_TRUE(waitFor(InGameDialogueManager::AudioType::Stumble));
    EXPECT_TRUE(Audio::IsEventActive("SFX/InGameDialogue/Stumble", Game().PlayerMovement->GetObject()));
    // Right after the first line, which is still being spoken.
    EXPECT_FALSE(talk.PlayAudioEvent("Combat")) << "two at once";
    EXPECT_TRUE(waitFor("Combat"));
}

TEST_F(SquadTest, TheBandCallsBeforeTheRoadBecomesNarrow)
{
    Run({});
    const engine::SceneObject* player = Game().PlayerMovement->GetObject();
    EXPECT_TRUE(StepUntil([&] { return Audio::IsEventActive("SFX/InGameDialogue/Narrows", player); }));
    // Too late a call would be of no use, so its place on the road is checked as well.
    EXPECT_LT(Player().z, 140.0f);
}

TEST_F(SquadTest, NobodySpeaksForABandThatIsNotThere)
{
    Run({}, {});
    auto& talk = *engine::FindComponent<InGameDialogueManager>();
    using enum InGameDialogueManager::AudioType;
    // With no members each of these kinds of talk has to be switched off.
    for (const auto type : {General, Combat, Death, Stumble})
        EXPECT_FALSE(talk.GetDialogueDefintion(type)->Enabled);
}

/// Left in the middle of everything, in each way that there is.
TEST_F(SquadTest, OneOfTheBandComesBackAndPullsTheDeadOffThePlayer)
{
    Run({});
    auto& contacts = *Game().PlayerMovement->GetComponent<PlayerCollisionHandler>();
    contacts.SetDebugInvincible(false);
    PlayerLastChance& struggle = *Game().PlayerLastChance;
    int saves = 0;
    struggle.OnLastChanceResumeRunning.Add(&struggle, [&] { ++saves; });
    // Eight of them, from 6 m to 13 m ahead.
    for (float ahead = 6.0f; ahead < 14.0f; ahead += 1.0f) // more than they can shoot in time
        Call(ahead);
    // Searched anew at each call, because until somebody is chosen there is nobody to remember.
    // The result must be compared with the end before it is used.
    const auto savior = [] {
        return std::ranges::find_if(Squad().Companions, [](const auto& member) {
            return member->State() == CompanionState::LastChanceAttacking;
        });
    };
    ASSERT_TRUE(StepUntil([&] { return savior() != Squad().Companions.end(); }));
    const CompanionBehaviour& man = **savior();
    const engine::SceneObject* player = Game().PlayerAnimation->GetObject();
    EXPECT_TRUE(StepUntil([&] { return Audio::IsEventActive(Audio::PlayerLastChanceSavedReaction, player); }));
    // The player's reaction has to be heard before the save counts as finished.
    EXPECT_EQ(saves, 0);
    const engine::Transform& hips = man.GetObject()->FindBelowByName("hipsRot")->Transform();
    float ahead = 0.0f;
    ASSERT_TRUE(StepUntil([&] {
        // Keeps the last place of his body during the attack, as he is moved once it ends. Had he
        // never been seen attacking, the value would stay 0 and fail the check below.
        if (man.State() == CompanionState::LastChanceAttacking)
            ahead = hips.Position().z - Player().z;
        return saves == 1;
    }));
    EXPECT_LT(ahead, 0.0f) << "vanished before the player's eyes";
    EXPECT_TRUE(Game().PlayerDeath->IsAlive());
    EXPECT_TRUE(man.IsRunning());
    // The player's own means of getting free must remain for another time.
    EXPECT_FALSE(struggle.ShankUsed());
}

class BandWithDogTest : public SquadTest, public testing::WithParamInterface<const char*>
{};

// Whatever dog runs along, it must not keep the band from saving the player.
TEST_P(BandWithDogTest, StillComesToTheRescue)
{
    Run({}, {"Mason", "Shaw", "Cutter"}, "Bandstand", GetParam());
    Game().PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(false);
    for (float ahead = 6.0f; ahead < 14.0f; ahead += 1.0f)
        Call(ahead);
    PlayerLastChance& struggle = *Game().PlayerLastChance;
    ASSERT_TRUE(StepUntil([&] { return struggle.IsShanking(); }));
    // Asked during the struggle, when it must already be settled that somebody else will end it.
    EXPECT_TRUE(struggle.NonShankSave());
    ASSERT_TRUE(StepUntil([&] { return !struggle.IsShanking(); }));
    EXPECT_TRUE(Game().PlayerDeath->IsAlive());
    EXPECT_FALSE(struggle.ShankUsed());
}

// The lambda names each case after its dog. Such names become part of the test's name, so they may
// hold only letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Run, BandWithDogTest,
                         testing::Values("Mongrel", "BorderCollie", "GermanShepherd", "Mastiff", "Retriever",
                                         "LeadHusky", "ChurchGrim", "Draught"),
                         [](const auto& dog) { return std::string(dog.param); });

TEST_F(SquadTest, LeavesNothingBehindForTheNextRun)
{
    // Three runs in one test, since what one leaves behind shows only in the next: a doubled
    // ability, an override of the spawns, or a key that no longer works.
    for (int run = 0; run < 3; ++run)
    {
        Run({"FireTogether", "GrenadesTogether", "Marksman"});
        EXPECT_EQ(Squad().Abilities.size(), 3u);
        EXPECT_FALSE(ZombieSpawnDefinition::TempOverride);
        WaitUntilReady(Ability());
        Press("0 press Q");
        EXPECT_TRUE(Ability().IsActive());
        if (run == 0)
        {
            Hit({engine::Key::Escape});
            // The second ability is read, as the first is in use. Equality is exact on purpose:
            // over the 50 paused frames not even a small amount may be added.
            const float charged = Ability(1).CooldownPortionDone();
            Wait(1.0f);
            EXPECT_EQ(Ability(1).CooldownPortionDone(), charged); // a pause charges nothing
            Hit({engine::Key::Escape});
        }
        LeaveRun();
    }
}

} // namespace

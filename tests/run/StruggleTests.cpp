#include "ArmedRun.h"

#include "engine/input/InputScript.h"
#include "player/PlayerDeath.h"
#include "player/PlayerLastChance.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

/// A zombie that got hold of the player, and a thumb on the fire button.
class StruggleTest : public ArmedRunTest
{
protected:
    StruggleTest()
    {
        StartRun();
        Struggle().OnShankUsed.Add(&Struggle(), [this](engine::SceneObject*) { m_story.emplace_back("stabbed"); });
        Game().PlayerDeath->OnPlayerBeginDeath.Add(&Struggle(),
                                                   [this](ZombieBehaviour*, int, PlayerDeath::PlayerDeathType type) {
                                                       m_story.push_back(base::EnumToText(type));
                                                   });
    }

    static PlayerLastChance& Struggle() { return *Game().PlayerLastChance; }
    void BeGrabbed()
    {
        const auto& zombies = Game().ZombieManager->Zombies();
        ASSERT_TRUE(StepUntil([&] { return !zombies.empty(); }));
        ZombieBehaviour& zombie = *zombies.back().Instance()->GetComponent<ZombieBehaviour>();
        bool canTap = false;
        Struggle().OnZombieStruggle.Add(&Struggle(), [&](ZombieBehaviour*, int) { canTap = true; });
        Struggle().StartLastChance(zombie);
        ASSERT_TRUE(StepUntil([&] { return canTap; }));
        Struggle().OnZombieStruggle.Clear();
    }
    /// Once in each frame.
    void Tap(int times)
    {
        engine::InputScript("0 hold Space").Play(0.0f);
        Step(times);
        engine::InputScript("0 release Space").Play(0.0f);
        Step();
    }

    std::vector<std::string> m_story;
};

} // namespace

TEST_F(StruggleTest, EightTapsDriveTheKnifeHomeOnce)
{
    const int alive = static_cast<int>(Game().ZombieManager->Zombies().size());
    BeGrabbed();
    EXPECT_TRUE(Attack().IsUnarmed());
    EXPECT_FALSE(Game().PlayerMovement->Enabled());
    Tap(8);
    ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
    EXPECT_THAT(m_story, ElementsAre("stabbed"));
    EXPECT_LE(static_cast<int>(Game().ZombieManager->Zombies().size()), std::max(alive, 1));
    EXPECT_EQ(InHand(), Pistol);
    EXPECT_TRUE(Game().PlayerMovement->Enabled());
    auto& contacts = *Game().PlayerMovement->GetComponent<PlayerCollisionHandler>();
    Wait(1.4f);
    EXPECT_TRUE(contacts.Invincible());
    Wait(0.2f);
    EXPECT_FALSE(contacts.Invincible());

    EXPECT_FALSE(Struggle().LastChanceAvailable().Any());
    Struggle().GiveNewShank();
    EXPECT_TRUE(Struggle().LastChanceAvailable().shank);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(StruggleTest, SevenTapsAreTooFew)
{
    BeGrabbed();
    Tap(7);
    Wait(2.5f);
    EXPECT_THAT(m_story, IsEmpty());
    Wait(1.5f);
    EXPECT_THAT(m_story, ElementsAre("LastChance"));
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(StruggleTest, LastsAMomentWithoutAKnife)
{
    Game().PlayerProfile->SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    BeGrabbed();
    Tap(20);
    Wait(1.0f);
    EXPECT_THAT(m_story, ElementsAre("ZombieCollision"));
}

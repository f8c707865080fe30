/*
 * Walks a capsule in and out of a trigger box and compares what both sides were told with an exact
 * list of lines. The fixture puts a ContactProbe on zone and walker. Each test moves or changes
 * something, lets physics step, then takes the story. Taking it also empties it, so an expectation
 * covers just the steps since the last TakeStory.
 */
#include "engine/physics/PhysicsTest.h"

namespace engine::test
{

class TriggerTest : public PhysicsTest
{
protected:
    // The walker starts at z = -10, outside the zone, so that the first step of a test finds no
    // contact and Put(0) brings a true enter.
    TriggerTest()
    {
        m_zone = MakeBox("zone", {0, 1, 0}, {4, 2, 4});
        m_zone->SetTrigger(true);
        m_zone->GetObject()->AddComponent<ContactProbe>();
        m_walker = MakeWalker({0, 0, -10});
        m_walker->GetObject()->AddComponent<ContactProbe>();
    }
    void Put(float z) { m_walker->Transform().SetPosition({0, 0, z}); }

    BoxCollider* m_zone = nullptr;
    CharacterCapsule* m_walker = nullptr;
};

TEST_F(TriggerTest, BothSidesHearOfEnterStayAndExitOncePerStep)
{
    StepPhysics();
    EXPECT_EQ(TakeStory(), Lines());
    Put(0);
    StepPhysics();
    EXPECT_EQ(TakeStory(), Lines({"zone: enter walker", "walker: enter zone"}));
    StepPhysics();
    EXPECT_EQ(TakeStory(), Lines({"zone: stay walker", "walker: stay zone"}));
    Step(1, 0.0f);
    EXPECT_EQ(TakeStory(), Lines()) << "no time, no physics step";
    Put(10);
    // Two steps, yet one exit for each side: leaving is told once and not repeated.
    StepPhysics(2);
    EXPECT_EQ(TakeStory(), Lines({"zone: exit walker", "walker: exit zone"}));
}

TEST_F(TriggerTest, NobodyHearsOfAVolumeThatIsSwitchedOffAndItsReturnIsAnEnter)
{
    Put(0);
    StepPhysics();
    // Throws away the enter lines, so that the next story holds what follows the switching off.
    TakeStory();
    m_zone->SetEnabled(false);
    StepPhysics();
    m_zone->SetEnabled(true);
    StepPhysics();
    // This story spans both steps. The step with the zone off added nothing, not even an exit.
    EXPECT_EQ(TakeStory(), Lines({"walker: enter zone", "zone: enter walker"}));
    // Off and on between two steps counts too: pools do that.
    m_zone->GetObject()->SetActive(false);
    m_zone->GetObject()->SetActive(true);
    StepPhysics();
    EXPECT_EQ(TakeStory(), Lines({"walker: enter zone", "zone: enter walker"}));
    // Two steps bring one pair of stay lines and no exit: the zone still counts in the first step
    // and is gone without a word in the second.
    Destroy(m_zone->GetObject());
    StepPhysics(2);
    EXPECT_EQ(TakeStory(), Lines({"walker: stay zone", "zone: stay walker"}));

    Physics::SetSimulating(false);
    // A box made while simulation is off is not met until it is on again. It has no probe, so the
    // walker alone tells of it.
    MakeBox("late", {0, 1, 0}, {4, 2, 4})->SetTrigger(true);
    StepPhysics();
    EXPECT_EQ(TakeStory(), Lines());
    Physics::SetSimulating(true);
    StepPhysics();
    EXPECT_EQ(TakeStory(), Lines({"walker: enter late"}));
}

TEST_F(TriggerTest, AHandlerMaySwitchOffOrDestroyWhatItIsCalledFor)
{
    // One probe of the walker gets this handler, the other, added below, does not. The zone is
    // merely disabled, so the second probe still hears of it. The pickup is destroyed on the spot,
    // so its enter is told once.
    m_walker->GetObject()->GetComponent<ContactProbe>()->m_onEnter = [](Collider& other) {
        if (other.Name() == "zone")
            other.SetEnabled(false);
        else
            DestroyNow(other.GetObject());
    };
    MakeBox("pickup", {0, 1, 0}, {1, 1, 1})->SetTrigger(true);
    m_walker->GetObject()->AddComponent<ContactProbe>();
    Put(0);
    StepPhysics(2);
    EXPECT_EQ(TakeStory(),
              Lines({"zone: enter walker", "walker: enter zone", "walker: enter zone", "walker: enter pickup"}));
    EXPECT_EQ(m_errors, Lines());
}

TEST_F(TriggerTest, TheCarriersOfCollidersHearTooAndTwoTriggersMeet)
{
    Put(0);
    // Takes the walker out of the play, so that no line below comes from it.
    m_walker->SetEnabled(false);
    SceneObject* zombie = MakeObject("zombie", {1, 0, 0});
    auto* body = zombie->AddComponent<Rigidbody>();
    body->SetKinematic(true);
    zombie->AddComponent<ContactProbe>()->SetEnabled(false); // switched off, and hears all the same
    SceneObject* arm = SceneObject::Create("arm", zombie);
    auto* reach = arm->AddComponent<SphereCollider>();
    reach->SetTrigger(true);
    arm->AddComponent<ContactProbe>();
    // Fills the same space as the zone but is no trigger. No line pairs the two, as neither has a
    // Rigidbody. Both meet the arm, whose parent carries one, and the zombie hears of each contact
    // as well.
    MakeBox("still", {0, 1, 0}, {4, 2, 4})->GetObject()->AddComponent<ContactProbe>();
    StepPhysics();
    EXPECT_EQ(TakeStory(), Lines({"zone: enter arm", "arm: enter zone", "zombie: enter zone", "arm: enter still",
                                  "zombie: enter still", "still: enter arm"}));
}

TEST_F(TriggerTest, LayersAndIgnoredPairsKeepApart)
{
    m_zone->GetObject()->SetLayer(21);
    Physics::SetLayersMeet(21, 0, false);
    Put(0);
    StepPhysics();
    EXPECT_EQ(TakeStory(), Lines());
    // The pair is forbidden as 21, 0 and allowed as 0, 21, so the order of the layers must not
    // matter.
    Physics::SetLayersMeet(0, 21, true);
    m_walker->IgnoreContacts(*m_zone);
    StepPhysics();
    EXPECT_EQ(TakeStory(), Lines());
    // Undone from the other side than it was set: ignoring belongs to the pair, not to the
    // collider that asked for it.
    m_zone->IgnoreContacts(*m_walker, false);
    StepPhysics();
    EXPECT_EQ(TakeStory().size(), 2u);
}

} // namespace engine::test

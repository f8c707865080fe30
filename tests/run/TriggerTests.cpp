#include "engine/Probe.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "game/world/CrowsProp.h"
#include "game/world/Flock.h"
#include "game/world/IsBehindPlayerTrigger.h"
#include "game/world/ProximityTrigger.h"
#include "game/world/TriggerAfterTime.h"
#include "game/world/TriggerBehaviour.h"
#include "support/Fields.h"
#include "zombies/ZombieFixture.h"

namespace
{

/// Things beside the road that wait for the player.
class TriggerTest : public ZombieTest
{
protected:
    /// Switches its lamp on, whatever kind of trigger it is.
    template <typename Trigger>
    Trigger& Place(float z, std::string_view event)
    {
        engine::SceneObject* object = engine::SceneObject::Create("Trigger");
        object->Transform().SetPosition({0.0f, 0.0f, z});
        m_lamp = engine::SceneObject::Create("Lamp");
        auto* trigger = object->AddComponent<Trigger>();
        engine::BindingList list;
        list.AddListener(m_lamp.get(), [this](const engine::Argument&) { ++m_calls; });
        SetField(*trigger, event, list);
        return *trigger;
    }

    engine::Ref<engine::SceneObject> m_lamp;
    int m_calls = 0;
};

TEST_F(TriggerTest, FireOnceWhenThePlayerIsNear)
{
    auto& trigger = Place<ProximityTrigger>(100.0f, "m_event");
    trigger.m_distance = 40.0f;
    trigger.m_distanceVariance = 10.0f;
    trigger.OnActivated();
    PutPlayer(54.0f);
    Step();
    EXPECT_EQ(m_calls, 0);
    PutPlayer(65.1f);
    Step(5);
    EXPECT_EQ(m_calls, 1);
    trigger.OnActivated();
    Step(2);
    EXPECT_EQ(m_calls, 2) << "its prop was put up again";
}

TEST_F(TriggerTest, FireOnceBehindThePlayer)
{
    Place<IsBehindPlayerTrigger>(20.0f, "m_onBehindPlayerEvent");
    PutPlayer(20.0f);
    Step();
    EXPECT_EQ(m_calls, 0);
    PutPlayer(20.1f);
    Step(3);
    EXPECT_EQ(m_calls, 1);
}

TEST_F(TriggerTest, FireWhenTheTimeIsUp)
{
    auto& trigger = Place<TriggerAfterTime>(0.0f, "m_event");
    SetField(trigger, "m_secondsUntilTrigger", 0.5f);
    Wait(1.0f);
    EXPECT_EQ(m_calls, 0);
    trigger.StartTimer();
    Wait(0.4f);
    EXPECT_EQ(m_calls, 0);
    Wait(1.0f);
    EXPECT_EQ(m_calls, 1);
}

TEST_F(TriggerTest, CrowsFlyOffTogether)
{
    const auto* prefab = engine::Assets::Load<engine::SceneObject>("level_environment", "Props/Crows");
    engine::SceneObject* prop = engine::Instantiate(*prefab);
    prop->Transform().SetPosition({0.0f, 0.0f, 60.0f});
    auto* crows = prop->GetComponent<CrowsProp>();
    crows->OnActivated();
    const auto birds = prop->GetComponentsInChildren<engine::ClipPlayer>();
    EXPECT_EQ(birds.size(), 9u);
    PutPlayer(30.0f);
    Wait(1.0f);
    for (const auto* bird : birds)
        EXPECT_LT(bird->Transform().Position().y, 0.5f) << "they sit on the road";

    PutPlayer(45.0f);
    Wait(2.0f);
    for (const auto* bird : birds)
        EXPECT_GT(bird->Transform().Position().y, 3.0f);
    Wait(6.0f);
    EXPECT_TRUE(prop->GetComponentsInChildren<engine::ClipPlayer>().empty()) << "nobody sees them any more";
    crows->OnActivated();
    EXPECT_EQ(prop->GetComponentsInChildren<engine::ClipPlayer>().size(), 9u);
}

} // namespace

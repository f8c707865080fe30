#include "engine/Probe.h"
#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "game/behaviours/ChosenTemplates.h"
#include "game/behaviours/LookBehaviours.h"
#include "game/behaviours/LookByChance.h"
#include "game/behaviours/PlacingBehaviours.h"
#include "game/props/SlantedCorners.h"
#include "support/Fields.h"

#include <gmock/gmock.h>

#include <set>
#include <string>

using engine::Ref;
using engine::SceneObject;
using engine::Vector3;
using testing::UnorderedElementsAre;

namespace
{

class BehaviourTest : public engine::test::EngineTest
{
protected:
    void Wait(float seconds)
    {
        for (float passed = 0.0f; passed < seconds - 0.001f; passed += 0.02f)
            Step();
    }
    static SceneObject* At(const char* name, const Vector3& position)
    {
        SceneObject* object = SceneObject::Create(name);
        object->Transform().SetPosition(position);
        return object;
    }
};

TEST_F(BehaviourTest, ThingsGrowOnceAndForgetHow)
{
    SceneObject* object = SceneObject::Create("Bloom");
    object->Transform().SetLocalScale({2, 4, 2});
    auto* growth = object->AddComponent<ScaleOverTime>();
    SetField(*growth, "m_scaleDuration", 2.0f);
    SetField(*growth, "m_scaleYOnly", true);
    Wait(1.0f);
    EXPECT_NEAR(object->Transform().LocalScale().y, 2.0f, 0.1f);
    EXPECT_EQ(object->Transform().LocalScale().x, 2.0f);
    Wait(1.2f);
    EXPECT_EQ(object->Transform().LocalScale(), Vector3(2, 4, 2));
    EXPECT_FALSE(object->GetComponent<ScaleOverTime>());
}

TEST_F(BehaviourTest, EachPlaceHasALookThatItKeeps)
{
    const auto look = [](const SceneObject& car) {
        std::string shown;
        for (const SceneObject* child : car.Children())
            shown += child->ActiveSelf() ? child->Name() : "";
        return shown;
    };
    std::set<std::string> looks;
    for (int place = 0; place < 20; ++place)
    {
        SceneObject* car = At("Car", {place % 2 ? 3.2f : -3.2f, 0, 20.0f * static_cast<float>(place)});
        for (const char* name : {"Red", "Green", "Blue"})
            SceneObject::Create(name)->SetParent(car);
        car->AddComponent<LookByPlace>();
        const std::string first = look(*car);
        car->SetActive(false);
        car->SetActive(true);
        EXPECT_EQ(look(*car), first);
        looks.insert(first);
    }
    EXPECT_THAT(looks, UnorderedElementsAre("Red", "Green", "Blue"));
}

TEST_F(BehaviourTest, AGazeSweepsAsLongAsItIsTold)
{
    SceneObject* eye = SceneObject::Create("Eye");
    auto* gaze = eye->AddComponent<LookAlongLine>();
    SetField(*gaze, "m_startTransform", Ref<SceneObject>(At("From", {-10, 0, 10})));
    SetField(*gaze, "m_endTransform", Ref<SceneObject>(At("To", {10, 0, 10})));
    SetField(*gaze, "m_lerpCurve", engine::Curve::Linear(0, 0, 2, 1));
    SetField(*gaze, "m_secondsOverride", 4.0f);
    const auto yaw = [&] { return std::remainder(eye->Transform().EulerAngles().y, 360.0f); };
    Step();
    EXPECT_NEAR(yaw(), 45.0f, 0.1f);
    gaze->Trigger();
    EXPECT_NEAR(yaw(), -45.0f, 0.1f);
    Wait(2.0f);
    EXPECT_NEAR(yaw(), 0.0f, 2.0f);
    Wait(2.2f);
    EXPECT_NEAR(yaw(), 45.0f, 0.1f);
}

TEST_F(BehaviourTest, APointerLiesBeforeTheSurface)
{
    SceneObject* wall = At("Wall", {0, 0, 10.5f});
    wall->AddComponent<engine::BoxCollider>();
    SceneObject* spot = SceneObject::Create("Spot");
    auto* pointer = SceneObject::Create("Lamp")->AddComponent<MoveToSurface>();
    SetField(*pointer, "m_objectToMove", Ref<SceneObject>(spot));
    SetField(*pointer, "m_raycastDistance", 20.0f);
    SetField(*pointer, "m_distanceFromSurface", 3.0f);
    SetField(*pointer, "m_validLayers", 1u);
    Step();
    EXPECT_NEAR(spot->Transform().Position().z, 7.0f, 0.01f);
    SetField(*pointer, "m_distanceFromSurface", 12.0f);
    Step();
    EXPECT_NEAR(spot->Transform().Position().z, 0.0f, 0.01f);
    SetField(*pointer, "m_raycastDistance", 5.0f);
    Step();
    EXPECT_FALSE(spot->ActiveSelf());
}

TEST_F(BehaviourTest, WithoutATemplateTheLastCopyStays)
{
    SceneObject* holder = SceneObject::Create("Holder");
    auto* chooser = holder->AddComponent<PrefabInstantiatorConditional>();
    PrefabInstantiatorConditional::PrefabDefiniton banner;
    banner.m_prefab = SceneObject::CreateTemplate("Banner");
    SetField(*chooser, "m_defaultPrefab", banner);
    chooser->InitialisePrefab({});
    chooser->InitialisePrefab({});
    Step();
    ASSERT_EQ(holder->ChildCount(), 1);
    SetField(*chooser, "m_defaultPrefab", PrefabInstantiatorConditional::PrefabDefiniton());
    chooser->InitialisePrefab({});
    Step();
    EXPECT_EQ(holder->ChildCount(), 1);
}

TEST_F(BehaviourTest, ACopyHasWhatTheyBringOnceAndChangesItsOwn)
{
    const auto thing = [](const char* name) {
        PrefabInstantiatorConditional::PrefabDefiniton definition;
        definition.m_prefab = SceneObject::CreateTemplate(name);
        return definition;
    };
    SceneObject* lamp = SceneObject::Create("Lamp");
    auto* chooser = lamp->AddComponent<PrefabInstantiatorConditional>();
    SetField(*chooser, "m_defaultPrefab", thing("Flame"));
    chooser->InitialisePrefab({});
    const SceneObject* second = engine::Instantiate(*lamp);
    auto* secondChooser = second->GetComponent<PrefabInstantiatorConditional>();
    SetField(*secondChooser, "m_defaultPrefab", thing("Bulb"));
    secondChooser->InitialisePrefab({});
    Step();
    ASSERT_EQ(lamp->ChildCount(), 1);
    EXPECT_EQ(lamp->Child(0)->Name(), "Flame(Clone)");
    ASSERT_EQ(second->ChildCount(), 1);
    EXPECT_EQ(second->Child(0)->Name(), "Bulb(Clone)");

    SceneObject* car = SceneObject::Create("Car");
    car->AddComponent<engine::BoxCollider>();
    car->AddComponent<SlantedCorners>();
    EXPECT_EQ(engine::Instantiate(*car)->ChildCount(), car->ChildCount());
}

} // namespace

/*
 * Steps props frame by frame and watches them from outside. A beacon is judged by its texture
 * offset, its light and its errors, a tracer by whether its object still exists. The beacon's
 * fields are set before the first step, and a later Init shows what a fresh start does.
 */
#include "engine/Probe.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "game/props/SuppliesBeacon.h"
#include "game/props/TracerSpawn.h"
#include "support/Fields.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using testing::ElementsAre;

namespace
{

using PropEffectTest = engine::test::EngineTest;

TEST_F(PropEffectTest, BeaconsShowTheirPicturesRowByRow)
{
    SceneObject* camera = SceneObject::Create("Camera");
    camera->SetTag("MainCamera");
    camera->AddComponent<engine::Camera>();
    SceneObject* object = SceneObject::Create("Beacon");
    auto* renderer = object->AddComponent<engine::MeshRenderer>();
    auto* light = object->AddComponent<engine::Light>();
    auto* beacon = object->AddComponent<SuppliesBeacon>();
    SetField(*beacon, "picsPerX", 2);
    SetField(*beacon, "picsPerY", 2);
    SetField(*beacon, "flipLoop", false);
    SetField(*beacon, "beaconLight", engine::Ref<engine::Light>(light));

    std::vector<std::pair<float, float>> shown;
    int blinks = 0;
    const auto watch = [&] {
        for (int frame = 0; frame < 60; ++frame)
        {
            const bool wasLit = light->Enabled();
            Step();
            // The last two components are the texture's offset, so they tell which picture of the
            // sheet is showing.
            const auto place = renderer->OwnMaterial().Values().GetVector("_MainTex_ST");
            if (shown.empty() || shown.back() != std::pair(place.z, place.w))
                shown.emplace_back(place.z, place.w);
            blinks += wasLit != light->Enabled();
        }
    };
    // A sheet of 2 by 2 has steps of 1 / 2: across by +0.5, then on to the next row by -0.5.
    const std::pair first(0.0f, 0.0f), second(0.5f, 0.0f), third(0.0f, -0.5f), last(0.5f, -0.5f);
    watch();
    EXPECT_THAT(shown, ElementsAre(first, second, third, last));
    EXPECT_GE(blinks, 3);
    // The list isn't cleared, so the second run has to add the same four again, beginning with a
    // jump from the last picture to the first.
    beacon->Init();
    watch();
    EXPECT_THAT(shown, ElementsAre(first, second, third, last, first, second, third, last));
}

TEST_F(PropEffectTest, BeaconsWithoutPicturesSaySoOnce)
{
    SceneObject* camera = SceneObject::Create("Camera");
    camera->SetTag("MainCamera");
    camera->AddComponent<engine::Camera>();
    SceneObject* object = SceneObject::Create("Beacon");
    object->AddComponent<engine::MeshRenderer>();
    auto* beacon = object->AddComponent<SuppliesBeacon>();
    SetField(*beacon, "picsPerX", 0);
    Step(20);
    // A second start with the same empty row must not report again.
    beacon->Init();
    Step(20);
    EXPECT_THAT(m_errors, ElementsAre(testing::HasSubstr("needs a picture")));
}

TEST_F(PropEffectTest, TracersAreGoneAtTheSecondStep)
{
    const engine::Ref<SceneObject> tracer = SceneObject::Create("Tracer");
    auto* streak = tracer->AddComponent<TracerSpawn>();
    // Ten steps, 0.6 seconds in all, don't end it: its two steps are counted from Initiate.
    Step(10, 0.06f);
    ASSERT_TRUE(tracer);
    streak->Initiate();
    Step(1, 0.06f);
    EXPECT_TRUE(tracer);
    Step(1, 0.06f);
    EXPECT_FALSE(tracer);
}

} // namespace

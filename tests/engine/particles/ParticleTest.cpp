/*
 * Tests how particles are born, move and die by counting them and reading their bounds, without
 * looking at a picture. The fixture owns an engine and one smoke system. Tests move time either
 * with Step, which runs the whole engine, or with Advance, which moves the one system directly.
 * Start speeds are often set to zero so that the bounds tell where particles were born or what
 * else moved them.
 */
#include "engine/Engine.h"
#include "engine/data/ObjectJson.h"
#include "engine/maths/Random.h"
#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/particles/Shelter.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The engine is declared first because the object and its component are created in it; members are
// initialised in this order.
class Particles : public testing::Test
{
protected:
    void Step(float seconds)
    {
        // Adding 0.02 repeatedly is inexact in floats. The slack of 1e-4 keeps a sum that ends
        // just below the goal from causing one step too many, so 0.4 seconds are 20 steps.
        for (float time = 0; time < seconds - 1e-4f; time += 0.02f)
            m_engine.Step(0.02f);
    }

    Engine m_engine{{.title = {}, .contentFolder = "/nowhere", .dataFolder = {}}};
    SceneObject* m_object = SceneObject::Create("Smoke");
    ParticleSystem* m_smoke = m_object->AddComponent<ParticleSystem>();
};

} // namespace

TEST_F(Particles, ComeAtTheirRateAndLiveTheirTime)
{
    m_smoke->SetEmissionRate(50);
    m_smoke->SetStartLifetime({0.5f, 0.5f});
    Step(0.4f);
    EXPECT_NEAR(m_smoke->ParticleCount(), 20, 1);
    Step(2);
    EXPECT_NEAR(m_smoke->ParticleCount(), 25, 1);

    m_smoke->Stop();
    Step(0.2f);
    EXPECT_FALSE(m_smoke->IsPlaying());
    EXPECT_TRUE(m_smoke->IsAlive()) << "live ones finish";
    Step(0.4f);
    EXPECT_FALSE(m_smoke->IsAlive());
}

TEST_F(Particles, BeginAnewWhenSwitchedOffAndOn)
{
    m_smoke->SetLoops(false);
    Step(3);
    EXPECT_FALSE(m_smoke->IsAlive());
    m_object->SetActive(false);
    // No Play follows: becoming active must be enough to start a system that had run out.
    m_object->SetActive(true);
    Step(0.5f);
    EXPECT_TRUE(m_smoke->IsPlaying());
    EXPECT_GT(m_smoke->ParticleCount(), 0);
    m_smoke->Clear();
    EXPECT_EQ(m_smoke->ParticleCount(), 0);
}

// World is the space a new system has. Its particles stay near x = 0 when the object leaves for
// 100, while local ones go along to 200.
TEST_F(Particles, StayInTheirSpace)
{
    m_smoke->SetStartSpeed({0, 0});
    m_smoke->Advance(0.5f);
    m_object->Transform().SetPosition({100, 0, 0});
    EXPECT_LT(m_smoke->WorldBounds().centre.x, 1);

    m_smoke->Clear();
    m_smoke->SetSpace(ParticleSpace::Local);
    m_smoke->Advance(0.5f);
    m_object->Transform().SetPosition({200, 0, 0});
    EXPECT_NEAR(m_smoke->WorldBounds().centre.x, 200, 1);
}

TEST_F(Particles, FallDownwardsHoweverTheirObjectIsTurned)
{
    OverwriteFromJson(R"({"m_gravity": 1})", *m_smoke);
    for (const ParticleSpace space : {ParticleSpace::World, ParticleSpace::Local})
    {
        // A quarter turn about x swaps the object's y and z axes. A pull applied along the
        // object's own axes would show up in z, which has to stay near 0.
        m_object->Transform().SetRotation(Quaternion::Euler(90, 0, 0));
        m_smoke->SetSpace(space);
        m_smoke->SetStartSpeed({0, 0});
        m_smoke->Advance(1, ParticleSystem::Reach::Own, true);
        EXPECT_LT(m_smoke->WorldBounds().centre.y, -1);
        EXPECT_NEAR(m_smoke->WorldBounds().centre.z, 0, 0.2f);
    }
}

TEST_F(Particles, AreSilentWhileSwitchedOff)
{
    SceneObject* sparks = SceneObject::Create("Sparks", m_object);
    const ParticleSystem* below = sparks->AddComponent<ParticleSystem>();
    sparks->SetActive(false);
    // Play reaches down to child systems, but one on an inactive object must not come alive by it.
    m_smoke->Play();
    EXPECT_FALSE(below->IsAlive());
    m_smoke->Stop();
    Step(1.1f);
    EXPECT_FALSE(m_smoke->IsAlive()) << "a pool takes its effects back by this";
}

TEST_F(Particles, AreBornOnASurface)
{
    MeshData wall;
    // The wall spans x and y from 0 to 2. With the house at (50, 0, 7) its middle is (51, 1, 7),
    // far from the smoke's own object at the origin.
    wall.positions = {{0, 0, 0}, {0, 2, 0}, {2, 2, 0}, {2, 0, 0}};
    wall.indices = {0, 1, 2, 0, 2, 3};
    Mesh mesh;
    mesh.SetData(wall);
    SceneObject* house = SceneObject::Create("House");
    house->Transform().SetPosition({50, 0, 7});
    MeshRenderer* renderer = house->AddComponent<MeshRenderer>();
    renderer->SetSharedMesh(&mesh);
    m_smoke->SetSurface(renderer);
    m_smoke->SetStartSpeed({0, 0});
    // About 150 births in half a second spread widely enough for the centre of the bounds to lie
    // within 0.2 of the wall's.
    m_smoke->SetEmissionRate(300);
    m_smoke->Advance(0.5f);

    const Bounds bounds = m_smoke->WorldBounds();
    EXPECT_NEAR(bounds.centre.x, 51, 0.2f);
    EXPECT_NEAR(bounds.centre.y, 1, 0.2f);
    EXPECT_NEAR(bounds.centre.z, 7, 0.01f);
}

// Same seed, same next number: had the particles drawn from the shared generator, the value after
// Advance would differ.
TEST_F(Particles, LeaveTheGamesRandomNumbersAlone)
{
    Random::Seed(5);
    const float expected = Random::Value();
    Random::Seed(5);
    m_smoke->Advance(1);
    EXPECT_EQ(Random::Value(), expected);
}

TEST_F(Particles, OfWeatherStayOutOfShelters)
{
    OverwriteFromJson(R"({"m_shape": "Box", "m_shapeSize": [8, 8, 1], "m_isWeather": true})", *m_smoke);
    m_smoke->SetEmissionRate(100);
    m_smoke->SetStartSpeed({0, 0});
    SceneObject* shed = SceneObject::Create("Shed");
    shed->Transform().SetPosition({-2, 0, 0});
    // The box of births reaches from x = -4 to 4. A unit shelter scaled by 4.4 around -2 covers
    // -4.2 to 0.2, so the left half is closed.
    shed->Transform().SetLocalScale({4.4f, 9, 9});
    shed->AddComponent<Shelter>();
    m_smoke->Advance(0.9f);
    EXPECT_GT(m_smoke->ParticleCount(), 20);
    EXPECT_GT(m_smoke->WorldBounds().Min().x, 0);

    // The counter-check: with the shed off, births reach the left side again, so it was the
    // shelter that kept them out.
    shed->SetActive(false);
    m_smoke->Advance(0.9f, ParticleSystem::Reach::Own, true);
    EXPECT_LT(m_smoke->WorldBounds().Min().x, -3);
}

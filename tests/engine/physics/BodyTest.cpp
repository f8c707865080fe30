/*
 * Tests rigid bodies against a wide ground whose top is at y = 0: falling, forces, interpolation,
 * pushing, friction, filters, sleep and compound bodies. Each test places colliders, adds a
 * Rigidbody, lets StepPhysics run and compares positions or speeds with values worked out by hand.
 * A step lasts 0.06 seconds, so a speed of 10 makes 0.6 metres a step. Probes on the ground and
 * the crates write contacts into the story shared with the base fixture.
 */
#include "engine/physics/PhysicsTest.h"

#include "engine/physics/MeshCollider.h"
#include "engine/physics/Terrain.h"
#include "engine/physics/TerrainData.h"
#include "engine/picture/Mesh.h"

namespace engine::test
{

// The ground lies on layer 8, which the filter tests rely on, and carries a probe so that its side
// of a contact is told too. Crates are unit cubes on layer 0 and rest with their centre at y =
// 0.5.
class BodyTest : public PhysicsTest
{
protected:
    BodyTest() { MakeBox("ground", {0, -1, 0}, {400, 2, 400}, 8)->GetObject()->AddComponent<ContactProbe>(); }

    static Rigidbody* MakeCrate(const Vector3& position)
    {
        SceneObject* object = MakeBox("crate", position, {1, 1, 1})->GetObject();
        object->AddComponent<ContactProbe>();
        return object->AddComponent<Rigidbody>();
    }
    static Vector3 PositionOf(const Component* component) { return component->Transform().Position(); }
};

// Five steps are 0.3 seconds, a fall of 0.44 metres. Over the whole drop of 2.5 metres the crate
// reaches about 7 metres a second, hence the limit of -6. Some 50 further steps at rest must add
// nothing to the story.
TEST_F(BodyTest, FallsRestsAndTellsBothSidesOfTheFirstTouchOnly)
{
    Rigidbody* crate = MakeCrate({0, 3, 0});
    Vector3 normal, speed;
    crate->GetComponent<ContactProbe>()->m_onContact = [&](const Contact& contact) {
        normal = contact.points[0].normal;
        speed = contact.relativeVelocity;
    };
    StepPhysics(5);
    EXPECT_NEAR(PositionOf(crate).y, 3.0f - 9.81f * 0.3f * 0.3f / 2, 0.05f);
    StepPhysics(60);
    ExpectNear(PositionOf(crate), {0, 0.5f, 0}, 0.03f);
    EXPECT_EQ(TakeStory(), Lines({"ground: contact crate", "crate: contact ground"}));
    ExpectNear(normal, Vector3::Up(), 0.01f);
    EXPECT_LT(speed.y, -6.0f) << "the speed before the hit, into the ground";
    EXPECT_NEAR(Physics::CastRay({0, 9, 0}, {0, -1, 0})->point.y, 1.0f, 0.03f) << "queries follow the body";
}

TEST_F(BodyTest, ForcesImpulsesAndGravity)
{
    Rigidbody* crate = MakeCrate({0, 50, 0});
    crate->SetUsesGravity(false);
    crate->SetMass(2.0f);
    // An impulse acts at once: 4 divided by the mass of 2 gives a speed of 2 before a step has
    // run.
    crate->AddImpulse({4, 0, 0});
    ExpectNear(crate->Velocity(), {2, 0, 0});
    crate->AddForce({0, 0, 100});
    // Two steps, though the force counts for one: 100 / 2 * 0.06 = 3. Were it kept, the speed
    // would be 6.
    StepPhysics(2);
    ExpectNear(crate->Velocity(), {2, 0, 100 / 2.0f * PhysicsStep}); // for one step, the whole of it
    crate->AddTorque({0, 1, 0});
    StepPhysics();
    EXPECT_GT(crate->AngularVelocity().y, 0.0f);
    crate->SetTurns(false);
    StepPhysics();
    // With turning off, a torque must leave no spin behind, not even in the step that follows it.
    crate->AddTorque({0, 10, 0});
    crate->SetAngularVelocity({});
    StepPhysics();
    ExpectNear(crate->AngularVelocity(), {});

    // A force given while the simulation is off lapses with the step that was skipped and must not
    // act once the simulation is on again.
    Physics::SetSimulating(false);
    crate->SetVelocity({});
    crate->AddForce({0, 0, 100});
    StepPhysics();
    Physics::SetSimulating(true);
    StepPhysics();
    ExpectNear(crate->Velocity(), {}); // its step is over
}

// An interpolated body is shown one step behind its true place. After the jump the first step
// therefore shows the new start, and the second shows 10 * 0.06 = 0.6 metres of flight.
TEST_F(BodyTest, MovingTheTransformMovesTheBodyAndKeepsItsFlight)
{
    Rigidbody* crate = MakeCrate({0, 50, 0});
    crate->SetUsesGravity(false);
    crate->SetInterpolates(true);
    crate->SetVelocity({0, 0, 10});
    Step(6, PhysicsStep / 2);
    crate->Transform().SetPosition({100, 50, 0});
    StepPhysics();
    ExpectNear(PositionOf(crate), {100, 50, 0}); // one step behind, on its way
    StepPhysics();
    ExpectNear(PositionOf(crate), {100, 50, 0.6f});

    // Turning it at every frame must not cost it a step of its way.
    for (int i = 0; i < 100; ++i)
    {
        crate->Transform().SetRotation(Quaternion::Euler(0, static_cast<float>(i), 0));
        Step(1, PhysicsStep / 4);
    }
    // A hundred frames of a quarter step are 25 physics steps, 0.6 metres each, on top of the 0.6
    // already made.
    EXPECT_NEAR(PositionOf(crate).z, 0.6f + 25 * 0.6f, 0.01f);
}

// Three frames share one physics step of 0.6 metres, so the smooth body gains 0.2 in each. The
// plain one shows its newest place and is a full step ahead at the end.
TEST_F(BodyTest, InterpolatedObjectsGlideBetweenSteps)
{
    Rigidbody* smooth = MakeCrate({0, 50, 0});
    Rigidbody* plain = MakeCrate({10, 50, 0});
    for (Rigidbody* body : {smooth, plain})
    {
        body->SetUsesGravity(false);
        body->SetVelocity({0, 0, 10});
    }
    smooth->SetInterpolates(true);
    StepPhysics(3);
    float last = PositionOf(smooth).z;
    for (int i = 0; i < 9; ++i)
    {
        Step(1, PhysicsStep / 3);
        EXPECT_NEAR(PositionOf(smooth).z - last, 0.2f, 1e-3f);
        last = PositionOf(smooth).z;
    }
    EXPECT_NEAR(PositionOf(plain).z, last + 0.6f, 1e-3f);
}

TEST_F(BodyTest, KinematicBodiesStayAndPush)
{
    Rigidbody* ram = MakeCrate({0, 0.5f, 0});
    ram->SetKinematic(true);
    ram->SetVelocity({5, 5, 5});
    // A kinematic body takes no speed from SetVelocity and reads as standing still.
    ExpectNear(ram->Velocity(), {});
    Rigidbody* crate = MakeCrate({1.1f, 0.5f, 0});
    StepPhysics(5);
    ExpectNear(PositionOf(ram), {0, 0.5f, 0});
    // The ram is carried from x = 0 to 2 by its transform. Two half widths make 1 metre, so the
    // crate, first 0.1 away, must end near 3 or beyond.
    for (int i = 0; i < 20; ++i)
    {
        ram->Transform().SetPosition(PositionOf(ram) + Vector3(0.1f, 0, 0));
        StepPhysics();
    }
    EXPECT_GT(PositionOf(crate).x, 2.9f);
    // Once dynamic, the ram must fall, but neither the earlier pushes nor the jump to x = 50 may
    // be taken for speed.
    ram->SetKinematic(false);
    ram->Transform().SetPosition({50, 5, 0});
    StepPhysics(3);
    EXPECT_LT(PositionOf(ram).y, 5.0f);
    EXPECT_NEAR(PositionOf(ram).x, 50.0f, 0.01f) << "it was moved by hand and has no speed of its own";
}

// The crate's own mode decides together with its value: the minimum with 0 slides whatever the
// ground has, while the maximum with 0 takes the ground's friction and stops. Sliding means still
// being above 2.9 after 40 steps, which are 2.4 seconds.
TEST_F(BodyTest, FrictionFollowsTheStrongerWish)
{
    struct Case
    {
        float friction;
        FrictionCombine combine;
        bool slides;
    };
    for (const Case& c : {Case{0.0f, FrictionCombine::Minimum, true}, Case{0.6f, FrictionCombine::Average, false},
                          Case{0.0f, FrictionCombine::Maximum, false}})
    {
        Rigidbody* crate = MakeCrate({0, 0.5f, 0});
        // Without this the crate could tip over instead of sliding flat.
        crate->SetTurns(false);
        crate->GetComponent<BoxCollider>()->SetFriction(c.friction, c.combine);
        StepPhysics(2);
        crate->SetVelocity({3, 0, 0});
        StepPhysics(40);
        EXPECT_EQ(crate->Velocity().x > 2.9f, c.slides) << static_cast<int>(c.combine);
        // The next case starts at the same place, so the old crate has to be gone at once.
        DestroyNow(crate->GetObject());
    }
}

TEST_F(BodyTest, WhatMayNotMeetPassesThrough)
{
    Rigidbody* crate = MakeCrate({0, 1, 0});
    crate->SetExcludedLayers(1u << 8);
    StepPhysics(20);
    EXPECT_LT(PositionOf(crate).y, -1.0f);

    // The same for one of several colliders, and after they have touched.
    Rigidbody* dog = MakeCrate({20, 0.5f, 0});
    dog->GetObject()->AddComponent<SphereCollider>();
    StepPhysics(60); // it sleeps by then
    EXPECT_NEAR(PositionOf(dog).y, 0.5f, 0.05f);
    auto* ground = FindByName("ground")->GetComponent<Collider>();
    // Both colliders of the dog need the exception; one left out would still carry the body. Since
    // the body sleeps, the change must also wake it.
    for (Collider* collider : dog->GetObject()->GetComponents<Collider>())
        collider->IgnoreContacts(*ground);
    StepPhysics(20);
    EXPECT_LT(PositionOf(dog).y, -1.0f);

    // And for one that changes its layer while it rests.
    Physics::SetLayersMeet(8, 10, false);
    Rigidbody* limb = MakeCrate({-20, 0.5f, 0});
    StepPhysics(60);
    EXPECT_NEAR(PositionOf(limb).y, 0.5f, 0.05f);
    // The pair 8 and 10 was barred before, without effect on a limb on layer 0. Changing the layer
    // must end a contact that exists already.
    limb->GetObject()->SetLayer(10);
    StepPhysics(20);
    EXPECT_LT(PositionOf(limb).y, -1.0f);
}

// A box sliding over flat ground made of many triangles can catch on the inner edges. This drives
// one over a mesh and then over terrain tiles, and checks at each step that it neither hops nor
// tilts.
TEST_F(BodyTest, AVehicleGlidesOverTheEdgesBetweenTriangles)
{
    constexpr uint32_t cells = 128;
    MeshData road;
    for (uint32_t z = 0; z <= cells; ++z)
        for (const float x : {0.0f, 1.0f, 2.0f, 3.0f})
            road.positions.emplace_back(x, 0.0f, static_cast<float>(z));
    // Four vertices a row make three cells, each split in two: the first gives 0, 4, 5 and 0, 5,
    // 1.
    for (uint32_t z = 0; z < cells; ++z)
        for (uint32_t a = z * 4; a < z * 4 + 3; ++a)
            road.indices.insert(road.indices.end(), {a, a + 4, a + 5, a, a + 5, a + 1});
    Mesh mesh;
    mesh.SetData(road);
    MakeObject("road", {-1.5f, 10, 0}, 8)->AddComponent<MeshCollider>()->SetMesh(&mesh);
    TerrainData field;
    field.SetHeights(33, 33, std::vector<float>(33 * 33));
    for (int tile = 0; tile < 4; ++tile)
        MakeObject("field", {20, 10, 32.0f * static_cast<float>(tile)}, 8)->AddComponent<Terrain>()->SetData(&field);

    for (const float x : {0.0f, 36.0f})
    {
        BoxCollider* box = MakeBox("vehicle", {x, 11.1f, 5}, {2.5f, 2, 5});
        box->SetFriction(0.0f, FrictionCombine::Minimum);
        auto* vehicle = box->GetObject()->AddComponent<Rigidbody>();
        for (int step = 0; step < 90; ++step)
        {
            // The vertical speed is kept, so gravity and contacts still act and a bump would show.
            // At 20 metres a second 90 steps cover 108 metres, from z = 5 to 113, across the tile
            // borders at 32, 64 and 96.
            vehicle->SetVelocity({0, vehicle->Velocity().y, 20});
            StepPhysics();
            ASSERT_NEAR(PositionOf(vehicle).y, 11.0f, 0.12f) << "at " << PositionOf(vehicle).z;
            ASSERT_LT(Angle(vehicle->Transform().Rotation(), Quaternion()), 2.0f) << "at " << PositionOf(vehicle).z;
        }
        EXPECT_NEAR(PositionOf(vehicle).z, 5 + 90 * 1.2f, 0.5f);
    }
}

// The ball makes 3.6 metres a step and the wall is 0.1 thick, so testing only the places at the
// ends of steps could miss it. Unhindered it would reach z = 72.
TEST_F(BodyTest, SmallFastThingsDoNotFlyThroughThinOnes)
{
    MakeBox("wall", {0, 5, 20}, {10, 10, 0.1f});
    SphereCollider* ball = MakeSphere("ball", {0, 5, 0}, 0.05f);
    auto* body = ball->GetObject()->AddComponent<Rigidbody>();
    body->SetUsesGravity(false);
    body->SetVelocity({0, 0, 60});
    StepPhysics(20);
    EXPECT_LT(PositionOf(ball).z, 20.0f);
}

TEST_F(BodyTest, SleepersWakeWhenTheirSupportGoes)
{
    BoxCollider* table = MakeBox("table", {0, 1, 0}, {4, 2, 4});
    Rigidbody* crate = MakeCrate({0, 2.5f, 0});
    // Six seconds of rest let the crate fall asleep on the table top at y = 2. Nothing touches it
    // when the table is switched off, so that change itself must wake it.
    StepPhysics(100);
    EXPECT_NEAR(PositionOf(crate).y, 2.5f, 0.03f);
    table->SetEnabled(false);
    StepPhysics(40);
    EXPECT_NEAR(PositionOf(crate).y, 0.5f, 0.03f);
}

// Colliders on child objects belong to the body of their parent. The head is also moved by its own
// transform in each frame, and this must neither lift nor stop the body.
TEST_F(BodyTest, LimbsMoveWithTheBodyAndOnTheirOwn)
{
    SceneObject* zombie = MakeObject("zombie", {0, 0, 0});
    auto* body = zombie->AddComponent<Rigidbody>();
    body->SetTurns(false);
    SceneObject* chest = SceneObject::Create("chest", zombie);
    chest->AddComponent<CapsuleCollider>()->SetCapsule({0, 1, 0}, 0.4f, 2.0f);
    SceneObject* head = SceneObject::Create("head", zombie);
    head->AddComponent<SphereCollider>();
    head->Transform().SetLocalPosition({0, 2.2f, 0});
    for (int i = 0; i < 30; ++i)
    {
        body->SetVelocity({1, body->Velocity().y, 0});
        head->Transform().SetLocalPosition({0, 2.2f, 0.01f * static_cast<float>(i)});
        StepPhysics();
    }
    EXPECT_NEAR(PositionOf(body).y, 0.0f, 0.03f);
    EXPECT_GT(PositionOf(body).x, 1.0f);
    // The head's sphere has a radius of 0.5, so a ray from 5 metres above its centre travels 4.5.
    // The hit names the head and not the zombie.
    const auto hit = Physics::CastRay(head->Transform().Position() + Vector3(0, 5, 0), {0, -1, 0});
    EXPECT_EQ(hit->Object(), head);
    EXPECT_NEAR(hit->distance, 4.5f, 1e-3f);
}

} // namespace engine::test

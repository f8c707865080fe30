/*
 * Tests rays, lines, sphere and box sweeps, and bounds against boxes, spheres, capsules, meshes
 * and terrain. Colliders are placed and queried directly, mostly without a physics step between,
 * so a query has to take in changes made just before it. Expected points and distances come from
 * simple geometry, from a second query of another kind, or from the terrain's own HeightAt. Random
 * cases rely on the seed set by the base fixture.
 */
#include "engine/physics/PhysicsTest.h"

#include "engine/physics/MeshCollider.h"
#include "engine/physics/Terrain.h"
#include "engine/physics/TerrainData.h"
#include "engine/picture/Mesh.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine::test
{

using QueryTest = PhysicsTest;

constexpr Vector3 Down = {0, -1, 0};

TEST_F(QueryTest, RaysSeeWhatWasMadeMovedOrChangedAMomentAgoWithTheSimulationOff)
{
    // With the simulation off and time standing still, no step can bring the colliders up to date;
    // the queries must do it themselves.
    Physics::SetSimulating(false);
    Time::SetScale(0.0f);
    SceneObject* tile = SceneObject::Create("tile");
    tile->Transform().SetPosition({100, 0, 0});
    auto* ground = SceneObject::Create("ground", tile)->AddComponent<BoxCollider>();
    // The box hangs below its object: centre -1 and height 2 put the top at the tile's own height.
    ground->SetBox({0, -1, 0}, {10, 2, 10});

    auto hit = Physics::CastRay({100, 50, 0}, Down);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider, ground);
    EXPECT_EQ(hit->Object(), ground->GetObject());
    ExpectNear(hit->point, {100, 0, 0});
    ExpectNear(hit->normal, Vector3::Up());
    EXPECT_NEAR(hit->distance, 50.0f, 1e-3f);

    tile->Transform().SetPosition({0, 5, 300}); // its collider lies below the moved object
    EXPECT_FALSE(Physics::CastRay({100, 50, 0}, Down));
    ExpectNear(Physics::CastRay({0, 50, 300}, Down)->point, {0, 5, 300});
    // The child stands at y = 5. Half the box's height of 2, scaled by 3, lifts the top to 8.
    ground->GetObject()->Transform().SetLocalScale({1, 3, 1});
    ground->SetBox({0, 0, 0}, {10, 2, 10});
    ExpectNear(Physics::CastRay({0, 50, 300}, Down)->point, {0, 8, 300});
    ground->GetObject()->SetLayer(4);
    // Masks have one bit a layer: after the change to layer 4, bit 8 no longer finds the collider
    // and bit 4 does.
    EXPECT_FALSE(Physics::CastRay({0, 50, 300}, Down, Physics::Unlimited, 1u << 8));
    EXPECT_TRUE(Physics::CastRay({0, 50, 300}, Down, Physics::Unlimited, 1u << 4));

    // Three ways to vanish, each of which must count at once: the component off, a parent object
    // off, and the object destroyed.
    ground->SetEnabled(false);
    EXPECT_FALSE(Physics::CastRay({0, 50, 300}, Down));
    ground->SetEnabled(true);
    tile->SetActive(false);
    EXPECT_FALSE(Physics::CastRay({0, 50, 300}, Down));
    tile->SetActive(true);
    EXPECT_TRUE(Physics::CastRay({0, 50, 300}, Down));
    DestroyNow(tile);
    EXPECT_FALSE(Physics::CastRay({0, 50, 300}, Down));
}

// The shapes stand 10 apart on x, so each ray meets the one it is meant for. Some cases pass just
// outside a shape to show that its size is exact, and one has a direction that is not of unit
// length.
TEST_F(QueryTest, RaysHitEveryShapeWhereItIs)
{
    auto* capsule = MakeObject("capsule", {10, 0, 0})->AddComponent<CapsuleCollider>();
    // Lying along x with a height of 4, the capsule reaches from 8 to 12. Its straight part ends
    // at 11.5, so at 11.4 the surface is still 0.5 up.
    capsule->SetCapsule({0, 0, 0}, 0.5f, 4.0f, CapsuleAxis::X);
    MakeSphere("sphere", {20, 0, 0}, 2.0f);
    BoxCollider* box = MakeBox("box", {30, 0, 0}, {2, 2, 2});
    // Turned by 45 degrees, the cube points an edge upwards, the square root of 2 from its centre.
    box->Transform().SetRotation(Quaternion::Euler(0, 0, 45));
    // A box without height still has to be hit, here from below.
    MakeBox("sheet", {40, 0, 0}, {4, 0, 4});

    struct Case
    {
        Vector3 from, direction;
        const char* name; // none: missed
        Vector3 point, normal;
    };
    const float corner = std::sqrt(2.0f);
    const Case cases[] = {
        {{11.4f, 5, 0}, Down, "capsule", {11.4f, 0.5f, 0}, Vector3::Up()},
        {{5, 0, 0}, {2, 0, 0}, "capsule", {8, 0, 0}, {-1, 0, 0}},
        {{12.1f, 5, 0}, Down, nullptr, {}, {}},
        {{20, 0, -9}, Vector3::Forward(), "sphere", {20, 0, -2}, {0, 0, -1}},
        {{20, 2.1f, -9}, Vector3::Forward(), nullptr, {}, {}},
        {{30, 9, 0.5f}, Down, "box", {30, corner, 0.5f}, {corner / 2, corner / 2, 0}},
        {{40, -3, 1}, Vector3::Up(), "sheet", {40, 0, 1}, Down},
        {{20, 0, 0}, {1, 0, 0}, "box", {30 - corner, 0, 0}, {-corner / 2, corner / 2, 0}}, // starts in the sphere
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name ? c.name : "missed");
        const auto hit = Physics::CastRay(c.from, c.direction, 20.0f);
        ASSERT_EQ(hit.has_value(), c.name != nullptr);
        if (!hit)
            continue;
        EXPECT_EQ(hit->Object()->Name(), c.name);
        ExpectNear(hit->point, c.point);
        // The rays meet the box exactly on an edge, where either neighbouring face may give the
        // normal, so the wide tolerance accepts both. For the other shapes the sign is ignored but
        // the line must agree.
        EXPECT_NEAR(std::abs(Dot(hit->normal, c.normal)), std::string(c.name) == "box" ? hit->normal.Length() : 1.0f,
                    std::string(c.name) == "box" ? 1.01f : 1e-3f);
    }
}

TEST_F(QueryTest, LengthsMasksTriggersAndSingleColliders)
{
    BoxCollider* zone = MakeBox("zone", {0, 5, 0}, {2, 2, 2}, 4);
    zone->SetTrigger(true);
    BoxCollider* ground = MakeBox("ground", {0, -1, 0}, {20, 2, 20}, 8);
    MakeBox("secret", {0, 8, 0}, {1, 1, 1}, 2);

    // Seen from above come the secret box, the zone and the ground. Without a mask the ray passes
    // the first, on layer 2, and stops at the trigger.
    EXPECT_EQ(Physics::CastRay({0, 10, 0}, Down)->collider, zone) << "triggers are seen, layer 2 only when asked for";
    // The mask 0x1100 holds layers 8 and 12, so the zone on layer 4 is passed over.
    EXPECT_EQ(Physics::CastRay({0, 10, 0}, Down, 50.0f, 0x1100)->collider, ground);
    // The ground is exactly 10 away; the two lengths lie just to either side of that.
    EXPECT_FALSE(Physics::CastRay({0, 10, 0}, Down, 9.99f, 0x1100));
    EXPECT_TRUE(Physics::CastRay({0, 10, 0}, Down, 10.01f, 0x1100));
    // Given a single collider, a ray ignores the others: the zone above does not hide the ground,
    // and beside the zone the ground is no substitute.
    EXPECT_EQ(Physics::CastRay({0, 10, 0}, Down, 50.0f, *ground)->collider, ground);
    EXPECT_FALSE(Physics::CastRay({5, 10, 0}, Down, 50.0f, *zone));
    // A direction of zero length points nowhere and gives no hit.
    EXPECT_FALSE(Physics::CastRay({0, 10, 0}, {}));
    // The line starts below the zone. The second one ends half a metre above the ground and finds
    // nothing.
    EXPECT_EQ(Physics::CastLine({0, 3, 0}, {0, -1, 0})->collider, ground);
    EXPECT_FALSE(Physics::CastLine({0, 3, 0}, {0, 0.5f, 0}));
}

TEST_F(QueryTest, BuffersTakeEachColliderOnceAndNeverMoreThanFit)
{
    std::vector<Collider*> stack;
    for (int i = 0; i < 4; ++i)
        stack.push_back(MakeBox("box", {0, 2.0f * static_cast<float>(i), 0}, {1, 1, 1}));
    std::array<PhysicsHit, 10> hits;
    ASSERT_EQ(Physics::CastRay(hits, {0, 20, 0}, Down), 4);
    for (Collider* collider : stack)
    {
        // Hits are looked up by collider because their order in the buffer is not part of what is
        // tested.
        const auto found = std::ranges::find(hits, collider, &PhysicsHit::collider);
        ASSERT_NE(found, hits.end());
        EXPECT_NEAR(found->point.y, collider->Transform().Position().y + 0.5f, 1e-3f);
    }
    // A buffer that is too small caps the result at its size, down to zero for an empty one. Which
    // hits are kept is left open.
    EXPECT_EQ(Physics::CastRay(std::span(hits).first(2), {0, 20, 0}, Down), 2);
    EXPECT_EQ(Physics::CastRay(std::span<PhysicsHit>(), {0, 20, 0}, Down), 0);
    EXPECT_EQ(Physics::CastSphere(hits, {0, 20, 0}, 0.5f, Down), 4);
    EXPECT_EQ(Physics::CastBox(std::span(hits).first(3), {0, 20, 0}, {0.5f, 0, 0.5f}, Down), 3);
}

TEST_F(QueryTest, SweepsStopWhereTheShapeFirstTouches)
{
    MakeBox("ground", {0, -1, 0}, {50, 2, 50}, 8);
    BoxCollider* crate = MakeBox("crate", {3, 0.5f, 0}, {1, 1, 1}, 15);

    auto hit = Physics::CastSphere({0, 10, 0}, 0.5f, Down);
    // The distance is the way of the sphere's centre: 10 less the radius of 0.5. The point lies on
    // the surface that was touched.
    EXPECT_NEAR(hit->distance, 9.5f, 1e-3f);
    ExpectNear(hit->point, {0, 0, 0}, 2e-3f);
    ExpectNear(hit->normal, Vector3::Up());

    // A flat footprint, straight and turned: its corner reaches the crate only when turned.
    const Vector3 footprint = {2.4f, 0, 0.2f};
    // The footprint is given in half sizes. From x = 0 it reaches 2.4, short of the crate's side
    // at 2.5. From x = 1 it reaches 3.4 and stops on the crate's top, 9 down. After a quarter turn
    // it reaches 1.2 and passes to the ground.
    EXPECT_NEAR(Physics::CastBox({0, 10, 0}, footprint, Down)->distance, 10.0f, 1e-3f);
    EXPECT_NEAR(Physics::CastBox({1, 10, 0}, footprint, Down)->distance, 9.0f, 1e-3f);
    EXPECT_NEAR(Physics::CastBox({1, 10, 0}, footprint, Down, Quaternion::Euler(0, 90, 0))->distance, 10.0f, 1e-3f);
    // The side at 2.5 less the half size of 0.3 leaves 2.2 to go, so a limit of 2.1 finds nothing.
    EXPECT_NEAR(Physics::CastBox({0, 0.5f, 0}, {0.3f, 0.3f, 0.3f}, {1, 0, 0})->distance, 2.2f, 1e-3f);
    EXPECT_FALSE(Physics::CastBox({0, 0.5f, 0}, {0.3f, 0.3f, 0.3f}, {1, 0, 0}, {}, 2.1f));

    // The sphere begins inside the crate's top. Such a hit has distance 0 and a normal against the
    // direction, as there is no first touch to take one from.
    hit = Physics::CastSphere({3, 1, 0}, 0.3f, {0, 0, 1}, 5.0f);
    ASSERT_TRUE(hit) << "touched at the start";
    EXPECT_EQ(hit->collider, crate);
    EXPECT_EQ(hit->distance, 0.0f);
    ExpectNear(hit->normal, {0, 0, -1});
    // The sphere touches the ground exactly but moves along it and not into it, which must not
    // count as a hit.
    EXPECT_FALSE(Physics::CastSphere({0, 0.5f, 0}, 0.5f, {0, 0, 1}, 5.0f)) << "rolls along the ground";
}

/// The distance of a sweep is the one at which the two shapes are as close as their sizes allow, whatever the angle.
TEST_F(QueryTest, SweptSpheresAgreeWithRaysAgainstGrownShapes)
{
    // A sphere of 0.5 swept against one of radius 1 touches where a ray meets a sphere of 1.5. The
    // two share a centre, but each query names its collider, so they do not disturb each other.
    SphereCollider* small = MakeSphere("small", {}, 1.0f);
    SphereCollider* grown = MakeSphere("grown", {}, 1.5f);
    int hits = 0;
    for (int i = 0; i < 2000; ++i)
    {
        const Vector3 from = Random::OnUnitSphere() * 30.0f;
        // Aiming at a point 2 away from the centre lets some rays hit the radius of 1.5 and others
        // miss it.
        const Vector3 direction = Random::OnUnitSphere() * 2.0f - from;
        const auto swept = Physics::CastSphere(from, 0.5f, direction, 100.0f, *small);
        const auto ray = Physics::CastRay(from, direction, 100.0f, *grown);
        if (swept.has_value() != ray.has_value())
        {
            // Both may be right about one that only just touches.
            EXPECT_NEAR(Cross(from, direction.Normalised()).Length(), 1.5f, 1e-2f);
            continue;
        }
        if (ray)
        {
            ++hits;
            EXPECT_NEAR(swept->distance, ray->distance, 2e-2f);
        }
    }
    // Guards against a test that passes because hardly a ray hit anything.
    EXPECT_GT(hits, 500);
}

// The terrain has 33 by 17 random heights over a side of 32 metres, so its cells are 1 by 2 and
// swapped axes would show. It stands off the origin on layer 8, which shows whether world and
// local places are kept apart.
class TerrainTest : public PhysicsTest
{
protected:
    TerrainTest()
    {
        std::vector<float> heights(33 * 17);
        for (float& height : heights)
            height = Random::Value();
        m_data->SetHeights(33, 17, heights);
        m_terrain = MakeObject("terrain", Corner, 8)->AddComponent<Terrain>();
        m_terrain->SetData(m_data.get());
    }

    static constexpr Vector3 Corner = {-20, 3, 100};
    std::unique_ptr<TerrainData> m_data = std::make_unique<TerrainData>();
    Terrain* m_terrain = nullptr;
};

TEST_F(TerrainTest, RaysFromAboveAndBelowMeetTheHeightThatTheTerrainTells)
{
    EXPECT_EQ(Terrain::Active(), m_terrain);
    for (int i = 0; i < 500; ++i)
    {
        // Staying 0.01 inside the border avoids rays that run exactly along the edge, where a miss
        // could be right.
        const Vector3 offset = {Random::Range(0.01f, 31.99f), 0, Random::Range(0.01f, 31.99f)};
        const Vector3 point = Corner + offset;
        // HeightAt answers in world height, the object's own y included, so it compares directly
        // with the points of the hits.
        const float height = m_terrain->HeightAt(point);
        const auto above = Physics::CastRay({point.x, 200, point.z}, Down, Physics::Unlimited, 0x1100);
        const auto below = Physics::CastRay({point.x, -50, point.z}, Vector3::Up(), Physics::Unlimited, 0x1100);
        ASSERT_TRUE(above && below);
        EXPECT_NEAR(above->point.y, height, 1e-3f);
        EXPECT_NEAR(below->point.y, height, 1e-3f);
        EXPECT_GT(above->normal.y, 0.0f);
        EXPECT_GT(below->normal.y, 0.0f) << "the ground's normal, from whichever side";
    }
    // Half a metre outside the corner there is no ground.
    EXPECT_FALSE(Physics::CastRay(Corner + Vector3(-0.5f, 50, 5), Down));
}

TEST_F(TerrainTest, AFootprintComesToRestOnTheHighestGroundBelowIt)
{
    for (int i = 0; i < 300; ++i)
    {
        const Vector3 half = {Random::Range(0.1f, 2.5f), 0, Random::Range(0.1f, 2.5f)};
        // Centres from 3 to 29 with half sizes up to 2.5 keep the footprint within the terrain,
        // between 0.5 and 31.5.
        const Vector3 centre = Corner + Vector3(Random::Range(3.0f, 29.0f), 50, Random::Range(3.0f, 29.0f));
        const auto hit = Physics::CastBox(centre, half, Down, {}, 100.0f, 0x1100);
        ASSERT_TRUE(hit);
        // The footprint has no thickness, so its height at the stop is the height of the ground
        // that stopped it.
        const float rest = centre.y - hit->distance;
        EXPECT_NEAR(hit->point.y, rest, 1e-2f);
        EXPECT_NEAR(m_terrain->HeightAt(hit->point), rest, 0.02f);
        // Samples 17 by 17 points of the footprint. One of them above the resting height would
        // mean that the sweep had sunk into a peak.
        for (float x = -1.0f; x <= 1.0f; x += 0.125f)
            for (float z = -1.0f; z <= 1.0f; z += 0.125f)
                EXPECT_LE(m_terrain->HeightAt(centre + half * Vector3(x, 0, z)), rest + 2e-3f);
    }
}

// Heights are stored as shares of the terrain's full height: raising them from 0 to 0.5 shortens
// the way from 50 to 46, so the full height is 8. New heights count for the next query without a
// step.
TEST_F(TerrainTest, FlatGroundAndNewHeightsAreMetAtOnce)
{
    m_data->SetHeights(2, 2, {0, 0, 0, 0});
    EXPECT_NEAR(Physics::CastRay(Corner + Vector3(5, 50, 5), Down)->distance, 50.0f, 1e-3f);
    EXPECT_NEAR(Physics::CastBox(Corner + Vector3(5, 50, 5), {1, 0, 1}, Down)->distance, 50.0f, 1e-3f);
    m_data->SetHeights(2, 2, {0.5f, 0.5f, 0.5f, 0.5f});
    EXPECT_NEAR(Physics::CastRay(Corner + Vector3(5, 50, 5), Down)->distance, 46.0f, 1e-3f);
    // Three columns by two rows need six heights, and four are refused.
    EXPECT_THROW(m_data->SetHeights(3, 2, {0, 0, 0, 0}), base::ArgumentError);
}

TEST_F(TerrainTest, TextureWeightsAreThoseOfTheCellBelowAndBeyondTheEdgesOfTheNearest)
{
    // Writes a field through the type information. The cast uses the type of the value passed, so
    // that must be exactly the field's type: the vectors are spelled out for this reason.
    const auto set = [this](const char* field, auto value) {
        *static_cast<decltype(value)*>(TerrainData::StaticType().FindField(field)->In(m_data.get())) = value;
    };
    set("m_textures", std::vector<std::string>{"road", "marsh"});
    set("m_weightColumns", 2);
    set("m_weightRows", 2);
    set("m_weights", std::vector<float>{1, 0, 0, 1, 0.5f, 0.5f, 0.2f, 0.8f});
    // Fields written directly take effect through this call, as after loading from content.
    m_data->OnAfterLoad();
    using Weights = std::vector<float>;
    // Two cells over 32 metres are 16 wide, so 15.9 and 16.1 fall on different sides. The weights
    // are stored cell by cell, row after row, one for each texture: the first row holds (1, 0) and
    // (0, 1), the second (0.5, 0.5) and (0.2, 0.8).
    EXPECT_EQ(m_terrain->TextureWeightsAt(Corner + Vector3(15.9f, 0, 1)), Weights({1, 0}));
    EXPECT_EQ(m_terrain->TextureWeightsAt(Corner + Vector3(16.1f, 0, 1)), Weights({0, 1}));
    // Beyond the edge each axis is clamped by itself: x falls to the first column while z = 20
    // stays in the second row.
    EXPECT_EQ(m_terrain->TextureWeightsAt(Corner + Vector3(-99, 0, 20)), Weights({0.5f, 0.5f}));
    EXPECT_EQ(m_terrain->TextureWeightsAt(Corner + Vector3(99, 0, 99)), Weights({0.2f, 0.8f}));

    set("m_weights", Weights{1, 0, 0});
    set("m_heights", Weights{1, 0, 0});
    // Three weights do not fill 2 by 2 cells of two textures, nor do three heights fill 33 by 17.
    // Each gives one error; the terrain then answers with no weights and with flat ground at its
    // own height.
    m_data->OnAfterLoad();
    EXPECT_EQ(m_errors.size(), 2u) << "damaged content is told and harmless";
    EXPECT_EQ(m_terrain->TextureWeightsAt(Corner), Weights());
    EXPECT_EQ(m_terrain->HeightAt(Corner), Corner.y);
}

TEST_F(QueryTest, BoundsSurroundTheShapeAsItStands)
{
    BoxCollider* box = MakeBox("box", {5, 1, 0}, {2, 2, 2});
    box->Transform().SetRotation(Quaternion::Euler(0, 45, 0));
    // A cube of half size 1 turned by 45 degrees about y reaches the square root of 2 along x and
    // z, and still 1 along y.
    ExpectNear(box->Bounds().extents, {std::sqrt(2.0f), 1, std::sqrt(2.0f)}, 0.02f);
    // Switched off, a collider must still tell bounds that follow its transform.
    box->SetEnabled(false);
    box->Transform().SetPosition({9, 1, 0});
    ExpectNear(box->Bounds().centre, {9, 1, 0});
}

TEST_F(QueryTest, MeshesAreHitFromBothSidesAtAnyScale)
{
    MeshData square;
    square.positions = {{0, 0, 0}, {0, 0, 1}, {1, 0, 1}, {1, 0, 0}};
    square.indices = {0, 1, 2, 0, 2, 3};
    Mesh mesh;
    mesh.SetData(square);
    for (const float scale : {1.0f, 4.0f})
    {
        // The first ramp stays in the scene, so the place depends on the scale: they stand at x =
        // 10 and x = 40 and cannot meet each other's rays.
        auto* ramp = MakeObject("ramp", {scale * 10, 2, 0})->AddComponent<MeshCollider>();
        ramp->SetMesh(&mesh);
        ramp->Transform().SetLocalScale({scale, scale, scale});
        // At 0.9 and 0.8 of the sides the point lies in the second triangle, near the far corner,
        // where a scale left out would make the ray miss. Another 0.2 along x is 1.1 and thus
        // outside.
        const Vector3 inside = {scale * 10 + scale * 0.9f, 0, scale * 0.8f};
        const auto above = Physics::CastRay(inside + Vector3(0, 9, 0), Down);
        const auto below = Physics::CastRay(inside, Vector3::Up());
        ASSERT_TRUE(above && below);
        ExpectNear(above->normal, Vector3::Up());
        // From below the normal still points up: it belongs to the surface and does not turn
        // towards the ray.
        ExpectNear(below->normal, Vector3::Up());
        EXPECT_NEAR(above->distance, 7.0f, 1e-3f);
        EXPECT_FALSE(Physics::CastRay(inside + Vector3(scale * 0.2f, 9, 0), Down));
        EXPECT_NEAR(Physics::CastSphere(inside + Vector3(0, 9, 0), 0.5f, Down)->distance, 6.5f, 1e-3f);
    }
}

} // namespace engine::test

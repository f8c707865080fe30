#include "engine/Probe.h"

#include "engine/data/ObjectJson.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Terrain.h"
#include "engine/physics/TerrainData.h"
#include "game/props/FootstepSurface.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "game/world/Tags.h"
#include "graphics/particles/WaterEffects.h"
#include "support/Fields.h"

#include <array>

using namespace engine;

namespace
{

constexpr uint32_t GroundAndProps = Utils::GroundMask | 1u << Constants::LayerProp;

class Ground : public engine::test::EngineTest
{
protected:
    /// A slab whose top lies at this height.
    static SceneObject* MakeSlab(float top, int layer, float x = 0.0f)
    {
        SceneObject* slab = SceneObject::Create("Slab");
        slab->SetLayer(layer);
        slab->Transform().SetPosition({x, top - 0.5f, 0.0f});
        slab->AddComponent<BoxCollider>()->SetBox({}, {4.0f, 1.0f, 4.0f});
        return slab;
    }
    static Terrain* MakeTerrain(TerrainData& data)
    {
        OverwriteFromJson(R"({"m_size": [8, 1, 8], "m_textures": ["grass", "marsh_floor_dif"],
            "m_weightColumns": 2, "m_weightRows": 1, "m_weights": [0.5, 0.5, 0.3, 0.7]})",
                          data);
        SceneObject* object = SceneObject::Create("Terrain");
        object->SetLayer(Constants::LayerGround);
        auto* terrain = object->AddComponent<Terrain>();
        terrain->SetData(&data);
        return terrain;
    }

    bool m_hit = false;
};

TEST_F(Ground, WhatFallsSplashesAndFloatsOnlyWhereThereIsWater)
{
    MakeSlab(1.0f, Constants::LayerWater);
    for (const float x : {0.0f, 9.0f})
    {
        const bool wet = x == 0.0f;
        SceneObject *stone = SceneObject::Create("Stone"), *splash = SceneObject::Create("Splash", stone);
        stone->SetActive(false);
        stone->Transform().SetPosition({x, 3.0f, 0.0f});
        SetField(*stone->AddComponent<ActivateOnWaterImpact>(), "effectNode", engine::Ref<SceneObject>(splash));
        stone->SetActive(true);
        SceneObject* rings = SceneObject::Create("Rings");
        rings->Transform().SetPosition({x, 0.0f, 0.0f});
        rings->AddComponent<MaintainWaterHeight>();
        Step(2);
        EXPECT_FALSE(splash->ActiveSelf());
        EXPECT_FLOAT_EQ(rings->Transform().Position().y, wet ? 1.0f : 0.0f);

        stone->Transform().SetPosition({x, 0.5f, 0.0f});
        Step();
        EXPECT_EQ(splash->ActiveSelf(), wet);
        EXPECT_FLOAT_EQ(stone->Transform().Position().y, wet ? 1.0f : 0.5f);
    }
}

TEST_F(Ground, IsTheNearestOfItsLayersAboveOrBelow)
{
    MakeSlab(1.0f, Constants::LayerGround);
    MakeSlab(3.0f, Constants::LayerZombieSurface);
    MakeSlab(4.0f, Constants::LayerProp);
    MakeSlab(6.0f, Constants::LayerWater);
    std::array<PhysicsHit, 10> hits;

    const Vector3 start{0.0f, 8.0f, 0.0f};
    EXPECT_EQ(Utils::RaycastToGroundNonAlloc(hits, start, true, m_hit), Vector3(0.0f, 3.0f, 0.0f));
    EXPECT_EQ(Utils::RaycastToGround(start, true, m_hit), Vector3(0.0f, 3.0f, 0.0f));
    EXPECT_EQ(Utils::GroundNormal(start, true, m_hit), Vector3::Up());
    EXPECT_EQ(Utils::RaycastToWaterNonAlloc(hits, start, true, m_hit), Vector3(0.0f, 6.0f, 0.0f));
    EXPECT_TRUE(m_hit);

    EXPECT_EQ(Utils::RaycastToGround(start, false, m_hit), start);
    EXPECT_FALSE(m_hit);
    EXPECT_EQ(Utils::GroundNormal(start, false, m_hit), Vector3::Zero());
    EXPECT_EQ(Utils::RaycastToGroundNonAlloc({}, start, true, m_hit), start) << "a buffer without room sees nothing";
    EXPECT_FALSE(m_hit);
}

TEST_F(Ground, IsOccupiedByWhatStandsOnIt)
{
    SceneObject* ground = MakeSlab(0.0f, Constants::LayerGround);
    const Vector3 above{0.0f, 5.0f, 0.0f};
    PhysicsHit hit;
    EXPECT_TRUE(Utils::IsGroundUnoccupied(above, 0.5f, hit, GroundAndProps));
    EXPECT_TRUE(Utils::CanWeaponCrateBeSpawnedAtPos(above, 1.0f, 1.0f, hit, GroundAndProps));
    EXPECT_EQ(hit.Object(), ground);

    SceneObject* prop = MakeSlab(1.0f, Constants::LayerProp, 4.0f);
    EXPECT_FALSE(Utils::CanWeaponCrateBeSpawnedAtPos(above, 2.5f, 1.0f, hit, GroundAndProps));
    EXPECT_EQ(hit.Object(), prop);
    EXPECT_TRUE(Utils::IsGroundUnoccupied(above, 0.5f, hit, GroundAndProps));
    EXPECT_FALSE(Utils::IsGroundUnoccupied({4.0f, 5.0f, 0.0f}, 0.5f, hit, GroundAndProps));

    ground->SetTag(Constants::TagNoWeaponCrateSpawn);
    EXPECT_FALSE(Utils::CanWeaponCrateBeSpawnedAtPos(above, 1.0f, 1.0f, hit, GroundAndProps));
    EXPECT_EQ(hit.Object(), ground);
    EXPECT_FALSE(Utils::IsGroundUnoccupied({50.0f, 5.0f, 0.0f}, 0.5f, hit, GroundAndProps));
    EXPECT_EQ(hit.Object(), ground) << "where there is nothing, the last hit stays";
}

TEST_F(Ground, HasASurfaceNearTheFoot)
{
    SceneObject* slab = MakeSlab(0.0f, Constants::LayerProp);
    SceneObject* found = slab;
    EXPECT_EQ(Utils::GetTerrainPrimarySurface({0.0f, 1.0f, 0.0f}), "") << "there is no terrain to ask";

    slab->AddComponent<FootstepSurface>()->SetSurface(FootstepSurface::SurfaceType::FSWood);
    EXPECT_EQ(Utils::GetTerrainPrimarySurface({0.0f, 3.4f, 0.0f}, &found), "FSWood");
    EXPECT_EQ(found, slab);
    EXPECT_EQ(Utils::GetTerrainPrimarySurface({0.0f, 3.6f, 0.0f}, &found), "");
    EXPECT_EQ(found, nullptr);
}

TEST_F(Ground, SoundsLikeTheHeaviestTexture)
{
    TerrainData data;
    const Terrain* terrain = MakeTerrain(data);
    EXPECT_EQ(Utils::GetTerrainMainTexture(*terrain, {1.0f, 0.0f, 1.0f}), 0) << "of equals the first";
    EXPECT_EQ(Utils::GetTerrainMainTexture(*terrain, {99.0f, 0.0f, 1.0f}), 1);
    EXPECT_EQ(Utils::GetTerrainPrimarySurface({1.0f, 0.0f, 1.0f}), "grass");
    EXPECT_FALSE(Utils::IsGroundUnderwater({1.0f, 0.0f, 1.0f}));
    EXPECT_TRUE(Utils::IsGroundUnderwater({7.0f, 0.0f, 1.0f}));
    EXPECT_FALSE(Utils::IsGroundUnderwater({-7.0f, 0.0f, 1.0f}));
}

} // namespace

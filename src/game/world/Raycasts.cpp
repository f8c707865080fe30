/*
 * Answers what lies below or above a point by casting rays, spheres and boxes, without keeping
 * anything between calls. Where a cast fills a buffer, the nearest hit is picked by distance, so
 * the order of the hits does not matter. The tests for free places cast against the caller's
 * layers and then ask whether the nearest hit is ground, so anything above the ground blocks the
 * place. The surface functions build on each other: the underwater test compares the surface name,
 * which may come from the heaviest terrain texture.
 */
#include "game/world/Raycasts.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/Terrain.h"
#include "engine/physics/TerrainData.h"
#include "game/props/FootstepSurface.h"
#include "game/world/Layers.h"
#include "game/world/Tags.h"

#include <algorithm>
#include <array>

using engine::Physics;
using engine::PhysicsHit;
using engine::SceneObject;
using engine::Terrain;
using engine::Vector3;

namespace
{

using HitBuffer = std::array<PhysicsHit, 10>;

constexpr Vector3 Down = {0.0f, -1.0f, 0.0f};
/// To stand on these is to stand in water.
constexpr std::array<std::string_view, 2> UnderWaterGroundTextures = {"marsh_floor_dif", "FSWater"};
// Props are included so that a foot on one meets the prop rather than the terrain under it.
constexpr uint32_t SurfaceMask = Utils::GroundMask | 1u << Constants::LayerProp;

/// Sweeps look this far below the height of 0.
constexpr float SweepDepth = 50.0f;

Vector3 Direction(bool down)
{
    return down ? Down : Vector3::Up();
}

/// The first stored of the nearest; none without hits.
const PhysicsHit* Nearest(std::span<const PhysicsHit> hits)
{
    const auto nearest = std::ranges::min_element(hits, {}, &PhysicsHit::distance);
    return nearest == hits.end() ? nullptr : &*nearest;
}

// Copies the hit out, since the buffer lives only as long as the caller's call. Without hits it
// leaves hitInfo alone and returns false.
bool TakeNearest(const HitBuffer& hits, int count, PhysicsHit& hitInfo)
{
    const PhysicsHit* nearest = Nearest(std::span(hits).first(static_cast<size_t>(count)));
    if (nearest)
        hitInfo = *nearest;
    return nearest != nullptr;
}

bool IsGround(const SceneObject& object)
{
    // Moves the bit of the object's layer to the lowest place: for a mask of binary 101000, layer
    // 3 gives 1 and layer 4 gives 0.
    return (Utils::GroundMask >> object.Layer() & 1u) != 0;
}

const Terrain* TerrainOf(const SceneObject& ground)
{
    const Terrain* terrain = ground.GetComponentInParents<Terrain>();
    // Something that is not part of a terrain, such as a prop, falls back on the active one.
    return terrain ? terrain : Terrain::Active();
}

} // namespace

Vector3 Utils::RaycastToLayerNonAlloc(std::span<PhysicsHit> hits, const Vector3& start, bool down, uint32_t layerMask,
                                      bool& hitLayer)
{
    const int count = Physics::CastRay(hits, start, Direction(down), Physics::Unlimited, layerMask);
    // Only the first `count` entries belong to this cast; the rest of the buffer may hold older
    // hits.
    const PhysicsHit* nearest = Nearest(hits.first(static_cast<size_t>(count)));
    hitLayer = nearest != nullptr;
    return nearest ? nearest->point : start;
}

Vector3 Utils::RaycastToGroundNonAlloc(std::span<PhysicsHit> hits, const Vector3& start, bool down, bool& hitGround)
{
    return RaycastToLayerNonAlloc(hits, start, down, GroundMask, hitGround);
}

Vector3 Utils::RaycastToWaterNonAlloc(std::span<PhysicsHit> hits, const Vector3& start, bool down, bool& hitWater)
{
    return RaycastToLayerNonAlloc(hits, start, down, WaterMask, hitWater);
}

Vector3 Utils::RaycastToGround(const Vector3& start, bool down, bool& hitGround)
{
    const auto hit = Physics::CastRay(start, Direction(down), Physics::Unlimited, GroundMask);
    hitGround = hit.has_value();
    return hit ? hit->point : start;
}

Vector3 Utils::GroundNormal(const Vector3& start, bool down, bool& hitGround)
{
    const auto hit = Physics::CastRay(start, Direction(down), Physics::Unlimited, GroundMask);
    hitGround = hit.has_value();
    return hit ? hit->normal : Vector3::Zero();
}

bool Utils::IsGroundUnoccupied(const Vector3& position, float radius, PhysicsHit& hitInfo, uint32_t layerMask)
{
    HitBuffer hits;
    // The length grows with the height so that the sweep ends at the same depth: from 10 it goes
    // 60 down, to −50.
    const int count = Physics::CastSphere(hits, position, radius, Down, position.y + SweepDepth, layerMask);
    // The order matters: hitInfo has an object to ask about only once a hit was taken. A mask
    // without the ground layers can never give true.
    return TakeNearest(hits, count, hitInfo) && IsGround(*hitInfo.Object());
}

bool Utils::CanWeaponCrateBeSpawnedAtPos(const Vector3& position, float xSize, float zSize, PhysicsHit& hitInfo,
                                         uint32_t layerMask)
{
    HitBuffer hits;
    const int count =
        Physics::CastBox(hits, position, {xSize, 0.0f, zSize}, Down, {}, position.y + SweepDepth, layerMask);
    return TakeNearest(hits, count, hitInfo) && IsGround(*hitInfo.Object()) &&
           !hitInfo.Object()->HasTag(Constants::TagNoWeaponCrateSpawn);
}

std::string Utils::GetTerrainPrimarySurface(const Vector3& position, SceneObject** ground)
{
    constexpr float above = 1.5f, reach = 5.0f; // metres
    // Starts above the position so that a point slightly sunk into the ground still finds it. The
    // ray ends 3.5 below the position.
    const auto hit = Physics::CastRay(position + above * Vector3::Up(), Down, reach, SurfaceMask);
    SceneObject* object = hit ? hit->Object() : nullptr;
    // Written before the early return, so the caller gets null when nothing was hit.
    if (ground)
        *ground = object;
    if (!object)
        return {};
    // The object's own surface goes before the terrain's texture. It is looked for on the hit
    // object itself, not on its parents.
    if (const auto* surface = object->GetComponent<FootstepSurface>())
        return surface->SurfaceID();

    const Terrain* terrain = TerrainOf(*object);
    if (!terrain || !terrain->Data())
        return {};
    const auto& textures = terrain->Data()->Textures();
    const auto texture = static_cast<size_t>(GetTerrainMainTexture(*terrain, position));
    // The index may lie past the end, for instance when there are no textures at all; the name is
    // then empty.
    return texture < textures.size() ? textures[texture] : std::string();
}

int Utils::GetTerrainMainTexture(const Terrain& terrain, const Vector3& worldPosition)
{
    const std::vector<float> weights = terrain.TextureWeightsAt(worldPosition);
    // Weights of 0.2, 0.5 and 0.3 give 1. An empty list gives 0, so callers must check the index
    // against the textures.
    return static_cast<int>(std::ranges::max_element(weights) - weights.begin());
}

bool Utils::IsGroundUnderwater(const Vector3& position)
{
    // Goes by surface name, not by the water layer. Where nothing is hit the name is empty and
    // matches neither entry, so the answer is false.
    return std::ranges::count(UnderWaterGroundTextures, GetTerrainPrimarySurface(position)) != 0;
}

#pragma once

#include "engine/physics/Physics.h"
#include "game/world/Layers.h"

#include <cstdint>
#include <span>
#include <string>

namespace engine
{
class Terrain;
}

/// What lies below or above a point: ground to stand on, free places, the surface that sounds under a foot.
namespace Utils
{

inline constexpr uint32_t GroundMask = 1u << Constants::LayerGround | 1u << Constants::LayerZombieSurface;
inline constexpr uint32_t WaterMask = 1u << Constants::LayerWater;

// Straight down, or up. They give the point that was hit, or the start where nothing was, and tell which it is. Those
// with a buffer see at most as many colliders as it holds.

engine::Vector3 RaycastToLayerNonAlloc(std::span<engine::PhysicsHit> hits, const engine::Vector3& start, bool down,
                                       uint32_t layerMask, bool& hitLayer);
engine::Vector3 RaycastToGroundNonAlloc(std::span<engine::PhysicsHit> hits, const engine::Vector3& start, bool down,
                                        bool& hitGround);
engine::Vector3 RaycastToWaterNonAlloc(std::span<engine::PhysicsHit> hits, const engine::Vector3& start, bool down,
                                       bool& hitWater);
engine::Vector3 RaycastToGround(const engine::Vector3& start, bool down, bool& hitGround);
/// Zero where there is no ground.
engine::Vector3 GroundNormal(const engine::Vector3& start, bool down, bool& hitGround);

// Whether the first thing below a position is ground. What it is comes back in `hitInfo`, which stays as it was where
// there is nothing.

bool IsGroundUnoccupied(const engine::Vector3& position, float radius, engine::PhysicsHit& hitInfo, uint32_t layerMask);
/// Some grounds refuse crates. Sizes are half the crate's.
bool CanWeaponCrateBeSpawnedAtPos(const engine::Vector3& position, float xSize, float zSize,
                                  engine::PhysicsHit& hitInfo, uint32_t layerMask);

/// The name of what a foot would touch near the position: of the object's own surface, or of the heaviest texture of
/// the terrain. Empty when there is nothing. `ground` becomes the object that was hit.
std::string GetTerrainPrimarySurface(const engine::Vector3& position, engine::SceneObject** ground = nullptr);
/// The heaviest texture there; of equals the first.
int GetTerrainMainTexture(const engine::Terrain& terrain, const engine::Vector3& worldPosition);
bool IsGroundUnderwater(const engine::Vector3& position);

} // namespace Utils

/*
 * Adds the physics components and the terrain's data to the type registry, so that they are known
 * as types of the engine.
 */
#include "engine/physics/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/physics/Terrain.h"
#include "engine/physics/TerrainData.h"

namespace engine
{

void RegisterPhysicsTypes()
{
    TypeRegistry::Add<BoxCollider>();
    TypeRegistry::Add<CapsuleCollider>();
    TypeRegistry::Add<CharacterCapsule>();
    TypeRegistry::Add<Collider>();
    TypeRegistry::Add<MeshCollider>();
    TypeRegistry::Add<Rigidbody>();
    TypeRegistry::Add<SphereCollider>();
    TypeRegistry::Add<Terrain>();
    TypeRegistry::Add<TerrainData>();

    // Of the types above, TerrainData is the one that also gets an asset kind, under this name;
    // the others are registered as types alone.
    AssetKinds::Add("terrain", TerrainData::StaticType());
}

} // namespace engine

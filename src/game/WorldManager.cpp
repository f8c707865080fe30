#include "game/WorldManager.h"

#include "base/StandIn.h"
#include "companions/SquadAbilityData.h"
#include "content/levels/LevelGenerator.h"
#include "content/spawning/StoryProxyZombies.h"
#include "engine/picture/Texture.h"
#include "engine/picture/effects/ColourGrading.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/PropSpawner.h"

void WorldManager::Describe(engine::TypeBuilder<WorldManager>& type)
{
    type.Field("m_playerPhysics", &WorldManager::m_playerPhysics)
        .Field("m_cameraColourGrading", &WorldManager::m_cameraColourGrading)
        .Field("m_storyProxyZombies", &WorldManager::m_storyProxyZombies)
        .Field("m_levelGenerator", &WorldManager::m_levelGenerator)
        .Field("m_propSpawnDistanceSettings", &WorldManager::m_propSpawnDistanceSettings)
        .Field("m_worldUpdateFrequency", &WorldManager::m_worldUpdateFrequency);
}

WorldManager::WorldManager() = default;
WorldManager::~WorldManager() = default;

void WorldManager::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->WorldManager = this;
}

// What follows is on its way: until it comes the world stays empty.
STAND_IN void WorldManager::OnStart() {}
STAND_IN void WorldManager::OnUpdate() {}
STAND_IN void WorldManager::OnDestroy() {}
STAND_IN float WorldManager::CurrentPropSpawnDistanceFactor() const
{
    return 1.0f;
}
STAND_IN engine::SceneObject* WorldManager::SpawnProp(const SceneObject&, engine::Vector3, const engine::Quaternion&,
                                                      bool)
{
    return nullptr;
}
STAND_IN void WorldManager::SpawnDestructibleProp(const SceneObject&, const engine::Vector3&) {}
STAND_IN void WorldManager::DamageProp(SceneObject&, float, bool, CompanionBehaviour*, WeaponBehaviour*) {}
STAND_IN bool WorldManager::RemoveProp(const SceneObject&)
{
    return false;
}
STAND_IN bool WorldManager::RemovePropByGameObject(const SceneObject&)
{
    return false;
}
STAND_IN bool WorldManager::PropExists(const SceneObject&) const
{
    return false;
}
STAND_IN void WorldManager::RefreshLighting(const LevelLightingDefinition*) {}
STAND_IN void WorldManager::SetCompanionAbilitiesBlock(bool) {}
STAND_IN void WorldManager::PlayCompanionStartAudio(CompanionBehaviour&) {}
STAND_IN void WorldManager::PurgeAssets() {}

#include "zombies/ZombieManager.h"

#include "game/GameContext.h"

void ZombieManager::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->ZombieManager = this;
}

STAND_IN engine::SceneObject* ZombieManager::SpawnDeathZombie(const engine::Vector3&)
{
    return nullptr;
}

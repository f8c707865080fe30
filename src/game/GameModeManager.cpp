#include "game/GameModeManager.h"

#include "base/StandIn.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"

#include <algorithm>

void GameModeManager::Describe(engine::TypeBuilder<GameModeManager>& type)
{
    type.Field("m_playerPhysics", &GameModeManager::m_playerPhysics);
}

void GameModeManager::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->GameModeManager = this;
}

STAND_IN void GameModeManager::OnStart() {}
STAND_IN void GameModeManager::OnUpdate() {}

void GameModeManager::Init(int targetDistance, int spawnDistance)
{
    m_targetDistance = targetDistance;
    m_spawnDistance = spawnDistance;
}

float GameModeManager::GetCurrentZ() const
{
    return m_playerPhysics->Transform().Position().z;
}

float GameModeManager::GetRemainingRunDistance() const
{
    const auto target = static_cast<float>(m_targetDistance);
    const float distance = TargetDistanceValid() ? std::clamp(target - GetCurrentZ(), 0.0f, target) : GetCurrentZ();
    return distance * GameContext::Instance()->WorldManager->m_distanceScale;
}

STAND_IN void GameModeManager::RunCompleted() {}
STAND_IN void GameModeManager::PlayerRanOutOfTime() {}

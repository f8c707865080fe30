// Who comes along on a run.

#include "base/StandIn.h"
#include "companions/CompanionQueries.h"
#include "game/WorldManager.h"

void WorldManager::CreateCompanion()
{
    if (const int index = Utils::GetSelectedCompanionIndex(); index >= 0)
        StartCompanion(index);
}

void WorldManager::CreateSquad()
{
    const LevelSquadData& squad = m_levelDefinitionHeader->m_levelSquadData;
    if (squad.m_companions.empty() && (!m_companion || squad.m_abilities.empty()))
        OnSquadInitialized.Raise();
    else
        StartSquad();
}

// Nobody can run along yet, so every squad is complete at once.

STAND_IN void WorldManager::StartCompanion(int) {}
STAND_IN void WorldManager::StartSquad()
{
    OnSquadInitialized.Raise();
}
STAND_IN void WorldManager::SetCompanionAbilitiesBlock(bool) {}
STAND_IN void WorldManager::PlayCompanionStartAudio(CompanionBehaviour&) {}

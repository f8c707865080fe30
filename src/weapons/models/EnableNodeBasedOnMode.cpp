/*
 * Switches a node on or off by the profile's current mode, each time this component is enabled; a
 * mode that changes in between shows at the next enabling.
 */
#include "weapons/models/EnableNodeBasedOnMode.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"

void EnableNodeBasedOnMode::Describe(engine::TypeBuilder<EnableNodeBasedOnMode>& type)
{
    type.Field("m_node", &EnableNodeBasedOnMode::m_node).Field("m_mode", &EnableNodeBasedOnMode::m_mode);
}

void EnableNodeBasedOnMode::OnEnable()
{
    m_node->SetActive(m_mode == GameContext::Instance()->PlayerProfile->GetCurrentGameMode());
}

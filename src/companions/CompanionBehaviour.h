#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

class CompanionDefinition;

/// Who runs beside the player. Nobody does yet.
STAND_IN class CompanionBehaviour : public engine::Component
{
    ENGINE_TYPE_PLAIN(CompanionBehaviour, engine::Component)

public:
    /// It shoots; the others bite.
    bool HasWeapon() const { return false; }
    engine::SceneObject* ModelNode() const { return GetObject(); }
    const CompanionDefinition* Definition() const { return m_companionDefinition.get(); }

    engine::Ref<CompanionDefinition> m_companionDefinition;
};

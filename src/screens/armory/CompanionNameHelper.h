#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

class CompanionDefinition;

/// For screens that give the player a companion: adopts it, and tells when it has a name. None is asked for yet.
STAND_IN class CompanionNameHelper : public engine::Component
{
    ENGINE_TYPE_PLAIN(CompanionNameHelper, engine::Component)

public:
    /// Before the companion is revealed.
    void PrepEditNamePopup(const CompanionDefinition& companion);
    void IncrementLevel(const CompanionDefinition& companion, int increment);
    /// Whether no name is waited for.
    bool IsComplete() const { return true; }
};

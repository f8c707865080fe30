#pragma once

#include "engine/objects/Component.h"

/// Keeps a prop behind the player, or after its destruction, as long as it is needed.
class PropDespawnCondition : public engine::Component
{
    ENGINE_TYPE_PLAIN(PropDespawnCondition, engine::Component)

public:
    virtual bool CanDespawn() const = 0;
};

/// Stays until the level ends.
class DontDespawn final : public PropDespawnCondition
{
    ENGINE_TYPE_PLAIN(DontDespawn, PropDespawnCondition)

public:
    bool CanDespawn() const override { return false; }
};

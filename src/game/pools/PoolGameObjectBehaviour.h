#pragma once

#include "engine/objects/Component.h"

/// Base of the components of pooled objects. A pool resets nothing itself, so each restores its own state here.
class PoolGameObjectBehaviour : public engine::Component
{
    ENGINE_TYPE(PoolGameObjectBehaviour, engine::Component)

public:
    /// The object was handed out, and is switched on.
    virtual void OnActivated() {}
    /// The object goes back. It is still switched on, and where the game left it.
    virtual void OnDeactivated() {}

protected:
    PoolGameObjectBehaviour() = default;
};

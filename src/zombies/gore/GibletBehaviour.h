#pragma once

#include "engine/objects/Component.h"

/// On a piece of a zombie that belongs to no pool: it leaps up, never trips the player, and ends once they are past it.
class GibletBehaviour : public engine::Component
{
    ENGINE_TYPE_PLAIN(GibletBehaviour, engine::Component)

public:
    /// The strength is in newtons, for one physics step.
    void Set(engine::SceneObject& player, int explodeStrength);

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_player; // none until it is set
};

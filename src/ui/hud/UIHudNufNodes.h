#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// What the tutorial shows over a run. There is no tutorial yet: until they have won a stage, players are only told the
/// controls.
STAND_IN class UIHudNufNodes : public engine::Component
{
    ENGINE_TYPE(UIHudNufNodes, engine::Component)

public:
    /// When the run begins.
    void Refresh();
    void SetEnabled(bool) {}

private:
    engine::Ref<engine::SceneObject> m_controlsHint; // fades away by itself
};

#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Lets a button be heard. It is silent yet.
STAND_IN class ButtonAudioTrigger : public engine::Component
{
    ENGINE_TYPE_PLAIN(ButtonAudioTrigger, engine::Component)

public:
    static void AddButtonSoundsToHierarchy(engine::SceneObject&) {}
};

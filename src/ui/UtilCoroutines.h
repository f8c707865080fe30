#pragma once

#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"

namespace engine
{
class SceneObject;
} // namespace engine

/// Small routines for whoever has a component to start them on.
class UtilCoroutines
{
public:
    /// Lets a control swell to a multiple of its size and shrink back, once or for good.
    static engine::Routine ScaleBumpCoroutine(engine::Ref<engine::SceneObject> node, float targetScaleMultiplier,
                                              float duration, bool repeating = false);
    /// Keeps touches from the screen for some seconds. Should the host go before, they come through again.
    static engine::Routine ActivateInputShield(float duration, bool lockShield);
};

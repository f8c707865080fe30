#pragma once

#include "engine/objects/Component.h"

/// The hand that taps on a control. At the lower edge of the screen it moves up, or only a finger would be seen.
class PointingFinger : public engine::Component
{
    ENGINE_TYPE_PLAIN(PointingFinger, engine::Component)

protected:
    void OnLateUpdate() override;
};

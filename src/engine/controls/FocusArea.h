#pragma once

#include "engine/objects/Component.h"

namespace engine
{

/// Marks a menu: keys and gamepads find a control below it even when none is the main one. Elsewhere, as in the display
/// of a run, they leave such controls alone.
class FocusArea final : public Component
{
    ENGINE_TYPE_PLAIN(FocusArea, Component)
};

} // namespace engine

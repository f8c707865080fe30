#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"
#include "engine/picture/effects/ScreenEffects.h"

namespace engine
{

/// Something that happens to the finished picture, not to things in it. On a camera's object, or on a child that is no
/// camera; all of them together cost one pass. All but night vision are left out on quality levels without finishing.
class ScreenEffect : public Component
{
    ENGINE_TYPE_PLAIN(ScreenEffect, Component)

public:
    virtual void AddTo(ScreenEffects& effects) const = 0;
};

} // namespace engine

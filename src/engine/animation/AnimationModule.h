#pragma once

#include "engine/Engine.h"

namespace engine
{

/// Gives clip players and animators their turn in each frame.
class AnimationModule final : public EngineModule
{
public:
    void Animate() override;
};

} // namespace engine

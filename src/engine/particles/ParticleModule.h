#pragma once

#include "engine/Engine.h"

namespace engine
{

/// Moves all particles on once everything else has its place for the frame. Effects end on time without a picture too.
class ParticleModule final : public EngineModule
{
public:
    void Layout() override;
};

} // namespace engine

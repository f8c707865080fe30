#pragma once

#include "engine/picture/drawing/GlObject.h"
#include "engine/picture/drawing/Sprites.h"

namespace engine
{

class PassStateSwitch;
class ShaderValues;
struct RenderView;
struct RenderWorld;

/// What hangs in the air of every outdoor level: streaks of cloud far away, and banks of fog that drift over the
/// ground.
class Atmosphere
{
public:
    /// Behind everything but the sky.
    void DrawClouds(PassStateSwitch& state, uint32_t keywords, const ShaderValues& globals);

    /// The banks around a camera, wherever it goes.
    const RenderSprites& FogBanks(const RenderWorld& world, const RenderView& view);

private:
    void MakeClouds();

    GlVertexArray m_clouds;
    GlBuffer m_cloudCorners;
    GLsizei m_cloudCornerCount = 0;
    RenderSprites m_banks;
};

} // namespace engine

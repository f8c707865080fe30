#pragma once

#include "engine/maths/Colour.h"
#include "engine/maths/Vector.h"
#include "engine/picture/drawing/GlObject.h"

#include <span>

namespace engine
{

class PassStateSwitch;
class RenderTexture;
class Shader;
class ShaderValues;
class TemporaryTargets;
struct FrameValues;

/// How light becomes what the screen shows.
struct Grade
{
    float exposure = 0.98f;
    float contrast = 0.28f;
    float saturation = 1.04f;
    float vignette = 0.5f;
    Vector3 shadows{-0.012f, 0.0f, 0.022f}; // added to the dark
    Vector3 lights{0.02f, 0.01f, -0.02f};   // added to the bright

    void WriteTo(FrameValues& values) const;
};

/// What shines beyond its edges.
struct Glare
{
    float strength = 0.085f;
    float threshold = 1.1f; // brightness from which light spills
};

/// Draws one triangle over a whole target: passes that change the finished picture.
class ScreenPass
{
public:
    explicit ScreenPass(PassStateSwitch& state) : m_state(state) {}
    void Draw(const Shader& shader, int pass, uint32_t keywords, std::span<const ShaderValues* const> values);

private:
    PassStateSwitch& m_state;
    GlVertexArray m_noVertices;
};

/// Turns linear light into the picture on the screen, glare included.
class PictureFinish
{
public:
    PictureFinish(ScreenPass& pass, TemporaryTargets& targets) : m_pass(pass), m_targets(targets) {}
    void Draw(const RenderTexture& light, const RenderTexture& screen, const Glare* glare);

private:
    RenderTexture& Spread(const RenderTexture& light, const Glare& glare);

    ScreenPass& m_pass;
    TemporaryTargets& m_targets;
};

} // namespace engine

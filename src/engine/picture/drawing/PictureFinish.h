#pragma once

#include "engine/picture/drawing/GlObject.h"

#include <cstdint>
#include <span>

namespace engine
{

class PassStateSwitch;
class RenderTexture;
class Shader;
class ShaderValues;
class TemporaryTargets;
struct Glare;
struct GlareSpread;
struct PictureQuality;
struct ScreenEffects;

/// Draws over a whole target, mostly with one triangle: passes that change the finished picture.
class ScreenPass
{
public:
    explicit ScreenPass(PassStateSwitch& state) : m_state(state) {}
    void Draw(const Shader& shader, int pass, uint32_t keywords, std::span<const ShaderValues* const> values,
              int corners = 3);

private:
    PassStateSwitch& m_state;
    GlVertexArray m_noVertices;
};

/// Turns linear light into the picture on the screen, glare included.
class PictureFinish
{
public:
    PictureFinish(ScreenPass& pass, TemporaryTargets& targets) : m_pass(pass), m_targets(targets) {}
    void Draw(const RenderTexture& light, const RenderTexture& screen, const ScreenEffects& effects,
              const PictureQuality& quality);

private:
    RenderTexture& Spread(const RenderTexture& light, const Glare& glare, const GlareSpread& spread);

    ScreenPass& m_pass;
    TemporaryTargets& m_targets;
};

} // namespace engine

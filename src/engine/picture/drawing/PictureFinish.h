#pragma once

#include "base/Enum.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Vector.h"
#include "engine/picture/drawing/GlObject.h"
#include "engine/types/Type.h"

#include <span>

namespace engine
{

class PassStateSwitch;
class RenderTexture;
class Shader;
class ShaderValues;
class TemporaryTargets;
class Texture;
struct FrameValues;

/// How light becomes what the screen shows.
struct Grade
{
    ENGINE_RECORD(Grade)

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
    ENGINE_RECORD(Glare)

    float strength = 0.085f;
    float threshold = 1.1f; // brightness from which light spills
};

/// How an overlay meets the picture.
enum class OverlayBlend
{
    None,
    Additive,
    ScreenBlend,
    Multiply,
    Overlay,
    AlphaBlend,
};
ENUM_NAMES(OverlayBlend, None, Additive, ScreenBlend, Multiply, Overlay, AlphaBlend)

/// What all screen effects of a frame want together.
struct ScreenEffects
{
    Glare glare;
    bool blur = false;       // in place of glare
    float vignette = 0.0f;   // added to that of the grade
    float aberration = 0.0f; // pixels
    const Texture* overlay = nullptr;
    OverlayBlend overlayBlend = OverlayBlend::None;
    float overlayIntensity = 0.0f;
    const Texture* lookup = nullptr;
    float lookupShare = 0.0f;
    const Texture* otherLookup = nullptr;
    float otherLookupShare = 0.0f;
    float nightVisionGain = 0.0f; // 0: off
    Colour nightVisionColour;     // linear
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
    void Draw(const RenderTexture& light, const RenderTexture& screen, const ScreenEffects& effects, bool glare);

private:
    RenderTexture& Spread(const RenderTexture& light, const Glare& glare);

    ScreenPass& m_pass;
    TemporaryTargets& m_targets;
};

} // namespace engine

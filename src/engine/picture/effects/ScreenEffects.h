#pragma once

#include "base/Enum.h"
#include "engine/maths/Colour.h"
#include "engine/picture/Grade.h"

#include <cstdint>

namespace engine
{

class RenderTexture;
class Shader;
class Texture;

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

/// How soft a blurred picture is. It is put together from copies of ever smaller sizes.
struct Softness
{
    int downsample = 2;       // how often the largest copy is halved
    float blurSize = 1.0f;    // texels of each copy that flow into each other
    float blurIterations = 4; // copies
};

/// How glare gets from where it is bright to where it shines.
struct GlareSpread
{
    Softness softness;
    bool isQuick = false;           // looks up half as much of each copy
    const Shader* shader = nullptr; // with passes named like those of Finish, which serves without one
};

/// How light of any strength comes between black and white.
enum class ToneCurve : int32_t
{
    Film = -1, // that of the grade
    SimpleReinhard,
    UserCurve,
    Hable,
    Photographic,
    OptimizedHejiDawson,
    AdaptiveReinhard,
    AdaptiveReinhardAutoWhite,
};
ENUM_NAMES(ToneCurve, Film, SimpleReinhard, UserCurve, Hable, Photographic, OptimizedHejiDawson, AdaptiveReinhard,
           AdaptiveReinhardAutoWhite)

/// Is shown the light of each frame before it becomes a picture.
class LightMeter
{
public:
    virtual void Measure(const RenderTexture& light) const = 0;

protected:
    ~LightMeter() = default;
};

struct ToneMapping
{
    ToneCurve curve = ToneCurve::Film;
    float exposure = 1.0f;
    float middleGrey = 0.4f;
    float white = 2.0f;
    const Texture* table = nullptr; // of UserCurve, or what adaptive ones are used to
    float tableRange = 1.0f;        // light at its end
    const LightMeter* meter = nullptr;
};

/// What all screen effects of a frame want together.
struct ScreenEffects
{
    Glare glare;
    GlareSpread spread;
    ToneMapping tones;
    bool blur = false;       // in place of glare
    Softness softness;       // of the blur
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

} // namespace engine

#pragma once

#include "base/Enum.h"
#include "engine/maths/Colour.h"
#include "engine/picture/Grade.h"

namespace engine
{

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

/// What all screen effects of a frame want together.
struct ScreenEffects
{
    Glare glare;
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

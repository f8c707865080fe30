#pragma once

#include "engine/maths/Vector.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// How a pass meets what is already drawn.
struct PassState
{
    enum class Blend : uint8_t
    {
        None,
        Alpha,         // by opacity
        Premultiplied, // colour already times opacity; opacity 0 adds light
        Add,
        Multiply,
    };
    enum class Cull : uint8_t
    {
        Back,
        Front,
        None,
    };
    enum class DepthTest : uint8_t
    {
        Nearer,
        NearerOrEqual,
        Always,
    };

    Blend blend = Blend::None;
    Cull cull = Cull::Back;
    DepthTest depthTest = DepthTest::NearerOrEqual;
    bool depthWrite = true;
    bool colourWrite = true;
};

/// A shader file taken apart. Lines that begin with these words are the file's own; the rest is GLSL ES 3.00:
///
///     #keywords SKINNED CUTOUT       names that materials and the engine switch; the code asks `#if SKINNED`
///     #order Transparent             when it is drawn: a number, or Background, Opaque, Cutout, Transparent, Overlay
///     #tag Kind Opaque               how replacement shaders find their counterpart
///     #default _Color 1 1 1 1        what a uniform is when nobody sets it; else 0, or a white texture
///     #include "Fog.glsl"
///     #pass Colour blend=Alpha cull=None depthTest=Always depthWrite=off colourWrite=off lod=400
///     #vertex
///     #fragment
///
/// What stands before the first pass belongs to all passes, what stands before #vertex to both of the pass's stages;
/// there `VARYING vec3 light;` declares what the one hands to the other. Of passes with one name the first counts whose
/// level of detail the shader may have.
struct ShaderText
{
    struct Pass
    {
        std::string name;
        int lod = 0;
        PassState state;
        std::string vertex;
        std::string fragment;
        uint32_t keywords = 0; // a bit for each that it mentions
    };
    struct Tag
    {
        std::string name;
        std::string value;
    };
    struct Default
    {
        std::string name;
        Vector4 value;
    };
    using Include = std::function<std::string(std::string_view file)>;

    static constexpr int Opaque = 2000;
    static constexpr int Cutout = 2450;
    static constexpr int Transparent = 3000;

    std::vector<std::string> keywords; // at most 32
    int order = Opaque;
    std::vector<Tag> tags;
    std::vector<Default> defaults;
    std::vector<Pass> passes;

    /// Throws base::FormatError that names the line.
    static ShaderText Parse(std::string_view text, const Include& include);
};

} // namespace engine

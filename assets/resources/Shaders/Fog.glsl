#include "Frame.glsl"
uniform vec4 _HeightFogColour;  // of the layer on the ground; w: 0 when it has that of the air
uniform float _IsAdditive;      // 1: that layer only adds light, and hides nothing
uniform float _BrightnessFudge; // of the sky, in lightning

// 1 towards the sun, 0 from beside it on, however high either is.
float SunSide(vec3 direction)
{
    vec2 flatDirection = normalize(direction.xz + vec2(1e-4));
    vec2 flatSun = normalize(SunDirection.xz + vec2(1e-4));
    return max(dot(flatDirection, flatSun), 0.0);
}

float Sunwards(vec3 direction)
{
    return pow(SunSide(direction), FogSunColour.w);
}

// Fog turns to its second colour towards the sun, so the crowd stands dark before it.
vec3 FogColourTowards(vec3 direction)
{
    return mix(FogColour.rgb, FogSunColour.rgb, Sunwards(direction));
}

// How much of the light from there is lost in the distance, and how much in the layer that lies on the ground, measured
// along the ray.
vec2 FogAmounts(vec3 fromEye)
{
    float distance = length(fromEye);
    float far = clamp((distance - FogRange.x) * FogRange.y, 0.0, 1.0);
    far = pow(far, FogRange.z) * FogRange.w;

    float rise = FogHeight.y * fromEye.y;
    float thickness = abs(rise) > 1e-3 ? (1.0 - exp(-rise)) / rise : 1.0;
    float layer = FogHeight.x * thickness;
    return vec2(far, 1.0 - exp(-max(layer * max(distance - FogHeight.w, 0.0), 0.0)));
}

// Upwards the sun's share fades as it does in the sky, or towers would stand pale before a darker one.
float SunsShare(vec3 fromEye)
{
    float height = max(fromEye.y, 0.0) / max(length(fromEye), 1e-2);
    return Sunwards(fromEye) * exp(-height * SkyHaze.y);
}

// What the air adds to the light from there; w: what it takes away.
vec4 FogTo(vec3 fromEye)
{
    vec2 amounts = FogAmounts(fromEye);
    float ground = amounts.y * (1.0 - amounts.x);
    vec3 layer = mix(FogColour.rgb, _HeightFogColour.rgb, _HeightFogColour.w);
    vec3 added = mix(FogColour.rgb * amounts.x + layer * ground, FogSunColour.rgb * (amounts.x + ground),
                     SunsShare(fromEye));
    return vec4(added, amounts.x + ground * (1.0 - _IsAdditive));
}

vec3 SkyGradient(float height)
{
    vec3 colour = mix(SkyColours[0].rgb, SkyColours[1].rgb, smoothstep(SkyColours[0].w, SkyColours[1].w, height));
    colour = mix(colour, SkyColours[2].rgb, smoothstep(SkyColours[1].w, SkyColours[2].w, height));
    return mix(colour, SkyColours[3].rgb, smoothstep(SkyColours[2].w, SkyColours[3].w, height));
}

// Without what shines in it, and without clouds.
vec3 SkyTowards(vec3 direction)
{
    float height = max(direction.y, 0.0);
    vec3 glow = SkyGlow.rgb * pow(SunSide(direction), SkyGlow.w) * exp(-height * SkyHaze.y);
    vec3 colour = mix(SkyGradient(height) + glow, FogColourTowards(direction), smoothstep(SkyHaze.x, 0.0, direction.y));
    return colour * _BrightnessFudge;
}

// As FogTo, for what reaches to where sight ends: there all has the colour of the sky behind it, or a barn would stand
// there at once.
vec4 FogToEndOfSight(vec3 fromEye)
{
    const float MeltsFrom = 0.88; // as in FramePainter.cpp
    float melted = clamp((dot(fromEye, EyeForward.xyz) * EyeForward.w - MeltsFrom) / (1.0 - MeltsFrom), 0.0, 1.0);
    return mix(FogTo(fromEye), vec4(SkyTowards(normalize(fromEye)), 1.0), melted);
}

float FogAmount(vec3 fromEye)
{
    return FogTo(fromEye).w;
}

#include "Frame.glsl"

// Fog turns to its second colour towards the sun, so the crowd stands dark before it.
vec3 FogColourTowards(vec3 direction)
{
    vec2 flatDirection = normalize(direction.xz + vec2(1e-4));
    vec2 flatSun = normalize(SunDirection.xz + vec2(1e-4));
    return mix(FogColour.rgb, FogSunColour.rgb, pow(max(dot(flatDirection, flatSun), 0.0), FogSunColour.w));
}

// Distance fog, and a layer that lies on the ground, measured along the ray.
float FogAmount(vec3 fromEye)
{
    float distance = length(fromEye);
    float far = clamp((distance - FogRange.x) * FogRange.y, 0.0, 1.0);
    far = pow(far, FogRange.z) * FogRange.w;

    float rise = FogHeight.y * fromEye.y;
    float thickness = abs(rise) > 1e-3 ? (1.0 - exp(-rise)) / rise : 1.0;
    float layer = FogHeight.x * thickness;
    return 1.0 - (1.0 - far) * exp(-max(layer * max(distance - FogHeight.w, 0.0), 0.0));
}

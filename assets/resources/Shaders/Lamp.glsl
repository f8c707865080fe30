#include "Frame.glsl"

// A cone that is brightest in the middle, with a soft edge.
float InCone(vec3 towardsLamp, vec4 direction)
{
    float angle = dot(-towardsLamp, direction.xyz);
    float core = smoothstep(direction.w, mix(direction.w, 1.0, 0.55), angle);
    return core * core * 0.85 + 0.15 * smoothstep(direction.w, mix(direction.w, 1.0, 0.35), angle);
}

vec3 LampLight(int lamp, vec3 place, vec3 normal, float ground)
{
    vec3 towards = LightPlaces[lamp].xyz - place;
    float distance = max(length(towards), 1e-3);
    towards /= distance;
    float fade = distance / LightPlaces[lamp].w;
    fade = clamp(1.0 - fade * fade * fade * fade, 0.0, 1.0);
    // No torch gilds the face before it, and no lamp burns out the wall on which it hangs.
    float squared = distance * distance;
    float flatness = LightColours[lamp].w;
    float strength = fade * fade * squared / (squared * (squared + 0.25 + flatness) + 0.35 * flatness * flatness);
    if (LightDirections[lamp].w > 0.0)
        strength *= InCone(towards, LightDirections[lamp]);
    float facing = dot(normal, towards);
    return LightColours[lamp].rgb * (strength * mix(max(facing, 0.0), max(facing * 0.42 + 0.08, 0.0), clamp(ground * 3.0 - 0.9, 0.0, 1.0)));
}

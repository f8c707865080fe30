#include "Frame.glsl"

uniform sampler2DShadow SunShadowMap;

// 1 in the sun, 0 in the shade. Beyond the map everything is lit.
float SunReaches(vec3 onMap)
{
#if SOFT_SHADOWS
    // Two opposite places tell whether there is an edge at all, which few pixels see.
    vec2 texel = SunDirection.w / vec2(textureSize(SunShadowMap, 0));
    vec2 aside = vec2(0.75, 0.25);
    float reached = 0.0;
    for (int pair = 0; pair < 2; ++pair)
    {
        reached += texture(SunShadowMap, onMap + vec3(aside * texel, 0.0));
        reached += texture(SunShadowMap, onMap - vec3(aside * texel, 0.0));
        if (reached == 0.0 || reached == 2.0)
            return reached * 0.5;
        aside = vec2(-aside.y, aside.x);
    }
    return reached * 0.25;
#elif SHADOWS
    return texture(SunShadowMap, onMap);
#else
    return 1.0;
#endif
}

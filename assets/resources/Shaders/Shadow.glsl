#include "Frame.glsl"

uniform sampler2DShadow SunShadowMap;

// 1 in the sun, 0 in the shade. Beyond the map everything is lit.
float SunReaches(vec3 onMap)
{
#if SOFT_SHADOWS
    // Two opposite places tell whether there is an edge at all, which few pixels see.
    vec2 texel = SunDirection.w / vec2(textureSize(SunShadowMap, 0));
    vec3 aside = vec3(0.75 * texel.x, 0.25 * texel.y, 0.0);
    float reached = texture(SunShadowMap, onMap + aside) + texture(SunShadowMap, onMap - aside);
    if (reached == 0.0 || reached == 2.0)
        return reached * 0.5;
    aside = vec3(-0.25 * texel.x, 0.75 * texel.y, 0.0);
    reached += texture(SunShadowMap, onMap + aside) + texture(SunShadowMap, onMap - aside);
    return reached * 0.25;
#elif SHADOWS
    return texture(SunShadowMap, onMap);
#else
    return 1.0;
#endif
}

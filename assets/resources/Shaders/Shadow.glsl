#include "Frame.glsl"

uniform sampler2DShadow SunShadowMap;

// 1 in the sun, 0 in the shade. Beyond the map everything is lit.
float SunReaches(vec3 onMap)
{
#if SOFT_SHADOWS
    vec2 texel = SunDirection.w / vec2(textureSize(SunShadowMap, 0));
    float reached = texture(SunShadowMap, onMap + vec3(-0.75, -0.25, 0.0) * texel.xyx);
    reached += texture(SunShadowMap, onMap + vec3(0.25, -0.75, 0.0) * texel.xyx);
    reached += texture(SunShadowMap, onMap + vec3(0.75, 0.25, 0.0) * texel.xyx);
    reached += texture(SunShadowMap, onMap + vec3(-0.25, 0.75, 0.0) * texel.xyx);
    return reached * 0.25;
#elif SHADOWS
    return texture(SunShadowMap, onMap);
#else
    return 1.0;
#endif
}

// Mist in swathes, over what the fog on the ground has left to see: drawn small, as it is soft, and laid over the picture.
#pass Draw cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Fog.glsl"
uniform sampler2D _CameraDepthTexture;
uniform sampler2D _NoiseTex;
uniform vec4 _HeightFogParams;      // start, height of the ground, density, fall-off
uniform vec4 _HeightFogNoiseParams; // how fast the noise drifts, how high swathes stand, tiles in a hundred metres
uniform float _RelativeTime;
in vec2 vPlace;
out vec4 result;

vec3 FromEye(float depth)
{
    vec4 place = ClipToEye * vec4(vec3(vPlace, depth) * 2.0 - 1.0, 1.0);
    return place.xyz / place.w;
}

// Water mirrors what hangs below it. The mist lies on the water, not on that.
const float LowestGround = -0.3;

// Two layers that drift apart: swathes form, tear and close.
float Noise(vec2 place)
{
    vec2 tiled = place * 0.01 * _HeightFogNoiseParams.zw;
    float drift = _RelativeTime * _HeightFogNoiseParams.x;
    return texture(_NoiseTex, tiled + drift * vec2(1.0, 0.35)).r * texture(_NoiseTex, tiled * 2.3 - drift * vec2(0.7, 1.1)).r;
}

void main()
{
    float depth = texture(_CameraDepthTexture, vPlace).r;
    vec3 fromEye = FromEye(depth);
    if (depth >= 1.0 && fromEye.y >= 0.0)
    {
        result = vec4(0.0);
        return;
    }
    if (fromEye.y < 0.0)
        fromEye *= min((min(LowestGround, Eye.y - 1.5) - Eye.y) / fromEye.y, 1.0);
    float distance = length(fromEye);
    float swathe = 0.0;
    // Where the ray ends, and once on the way there, so that figures stand in it and not before it.
    for (float share = 1.0; share > 0.5; share -= 0.4)
    {
        vec3 place = Eye.xyz + fromEye * share;
        float low = exp(-max(place.y - _HeightFogParams.y, 0.0) / _HeightFogNoiseParams.y);
        swathe += smoothstep(0.05, 0.2, Noise(place.xz)) * low * 0.5;
    }
    float near = smoothstep(7.0, 28.0, distance); // what is close stays dark, and keeps the shadow at its feet
    vec3 layer = mix(FogColour.rgb, _HeightFogColour.rgb, _HeightFogColour.w);
    vec3 colour = mix(layer, FogSunColour.rgb, Sunwards(fromEye));
    float thickness = swathe * near * (1.0 - FogAmounts(fromEye).x);
    float hidden = thickness * 0.8 * (1.0 - _IsAdditive);
    result = vec4(colour * (hidden + thickness * 0.3 * _IsAdditive), hidden);
}

#pass Lay cull=None depthTest=Always depthWrite=off blend=Premultiplied
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D _MainTex;
in vec2 vPlace;
out vec4 result;
void main()
{
    result = texture(_MainTex, vPlace);
}

// Both stages of SecondSkin.glsl, which says what a Wave is.
VARYING vec3 vPlace; // on the body at rest, so that the pattern moves with it
VARYING vec4 vFog;   // what it adds, what it takes
VARYING float vFacing; // 1 where the body faces the eye, 0 at its outline

#vertex
#include "Vertex.glsl"
#include "Fog.glsl"
uniform float _DisplaceStrength;

void main()
{
    Corner corner = ReadCorner();
    vec3 fromEye = corner.place - Eye.xyz;
    // Along their normals, faces would come apart.
    vec3 lift = normalize(fromEye) * -(0.012 + _DisplaceStrength);
    gl_Position = InPicture(corner.place + lift);
    vPlace = aPosition;
    vFog = FogTo(fromEye);
    vFacing = max(-dot(corner.normal, normalize(fromEye)), 0.0);
}

#fragment
#include "Grade.glsl"
uniform vec4 _Color;
uniform vec4 _MainTex_ST;
uniform float _Strength;
uniform float _Threshold;
uniform float _Cutoff;
out vec4 result;

// Blotches, from 0 to 1.
float Pattern(vec3 p)
{
    vec3 waves = Wave(p + 1.6 * Wave(p.yzx * 1.3 + 1.7));
    return 0.5 + (waves.x + waves.y + waves.z) / 6.0;
}

void main()
{
#if CURRENT
    float glow = 1.0 - smoothstep(0.015, 0.05, abs(Pattern(vPlace * 8.0 + floor(Time * 18.0) * 1.9) - 0.5));
    float cover = 0.25 + 0.75 * glow;
    glow += 0.03;
#elif DISRUPT
    float left = Pattern(vPlace * 13.0 - _MainTex_ST.zwz * 9.0) - _Cutoff;
    float edge = step(0.0, left) * (1.0 - smoothstep(0.0, 0.12, left));
    float heat = smoothstep(0.1, 1.3, left);
    float cover = max(edge, heat);
    float glow = max(edge, heat * (0.3 + 0.7 * vFacing * vFacing));
#else
    float burnt = Pattern(vPlace * 11.0) - _Threshold * 0.8;
    float cover = 0.9 * smoothstep(0.0, 0.02, burnt);
    float glow = cover * (1.0 - smoothstep(0.04, 0.2, burnt));
#endif
    vec3 light = vec3(0.006) * (1.0 - vFog.a) + vFog.rgb + _Color.rgb * _Color.rgb * (_Strength * glow * (1.0 - 0.6 * vFog.a));
    result = Shown(light) * cover;
}

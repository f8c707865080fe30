// A line that runs down the picture, and the shapes that it has passed. Both lie over the picture, and only over that
// part which the line has passed.
#pass Line blend=Add cull=None depthTest=Always depthWrite=off
#vertex
uniform float _ScanlinePosition;
#define LOWEST _ScanlinePosition
#include "Screen.glsl"
#fragment
uniform vec4 _Color;
uniform float _ScanlinePosition;
in vec2 vPlace;
out vec4 result;

void main()
{
    float behind = vPlace.y - _ScanlinePosition;
    float line = (exp(-behind * 260.0) * 0.4 + exp(-behind * 16.0) * 0.06) * smoothstep(0.0, 0.1, _ScanlinePosition);
    result = vec4(_Color.rgb * _Color.rgb * line, 0.0);
}

#pass Shapes blend=Alpha cull=None depthTest=Always depthWrite=off
#vertex
uniform float _ScanlinePosition;
#define LOWEST _ScanlinePosition
#include "Screen.glsl"
#fragment
uniform sampler2D _MainTex;
uniform vec4 _Color;
uniform float _ScanlinePosition;
uniform float _ScanlineHeight;
in vec2 vPlace;
out vec4 result;

void main()
{
    vec2 body = texture(_MainTex, vPlace).rg;
    float behind = vPlace.y - _ScanlinePosition;
    float shown = 1.0 - smoothstep(0.4, 1.0, behind / max(_ScanlineHeight, 0.001));
    result = vec4(mix(_Color.rgb * _Color.rgb, vec3(1.0, 0.8, 0.3), body.g), body.r * shown * 0.9);
}

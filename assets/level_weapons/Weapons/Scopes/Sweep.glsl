// A line that runs down the picture, and the shapes that it has passed.
#pass Line cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D _MainTex;
uniform vec4 _Color;
uniform float _ScanlinePosition;
in vec2 vPlace;
out vec4 result;

void main()
{
    float behind = vPlace.y - _ScanlinePosition;
    float tail = max(behind, 0.0); // before the line the glow would overflow, and blacken the picture
    float line = step(0.0, behind) * (exp(-tail * 260.0) * 0.4 + exp(-tail * 16.0) * 0.06) * smoothstep(0.0, 0.1, _ScanlinePosition);
    result = vec4(texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb + _Color.rgb * _Color.rgb * line, 1.0);
}

#pass Shapes blend=Alpha cull=None depthTest=Always depthWrite=off
#vertex
uniform float _ScanlinePosition;
out vec2 vPlace;

// One triangle, over only that part of the picture which the line has passed.
void main()
{
    vPlace = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : _ScanlinePosition);
    gl_Position = vec4(vPlace * 2.0 - 1.0, 0.0, 1.0);
}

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

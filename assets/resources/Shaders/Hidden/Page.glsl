#default _Color 1 1 1 1

// A finished picture as print on paper: _Color is the paper's, and much thumbed edges are darker.
#pass Colour cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D _MainTex;
uniform vec4 _Color;
in vec2 vPlace;
out vec4 result;
void main()
{
    vec3 picture = texture(_MainTex, vPlace).rgb;
    float chroma = max(picture.r, max(picture.g, picture.b)) - min(picture.r, min(picture.g, picture.b));
    float printed = 1.0 - smoothstep(0.3, 0.5, chroma); // what calls for attention keeps its colour
    vec3 ink = mix(picture, vec3(dot(picture, vec3(0.299, 0.587, 0.114))), 0.5 * printed);
    vec2 fromEdge = vPlace * (1.0 - vPlace);
    float worn = printed * (1.0 - smoothstep(0.0, 0.05, fromEdge.x * fromEdge.y));
    result = vec4(mix(picture, (0.07 + 0.98 * ink) * _Color.rgb, printed) * (1.0 - 0.4 * worn), 1.0);
}

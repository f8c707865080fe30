#keywords GRADED
#include "Frame.glsl"

// One colour, the dark lifted, in lines and grain; brightest in the middle.
#pass Colour cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D _MainTex;
uniform vec4 _Color;
uniform float _Gain;
in vec2 vPlace;
out vec4 result;

void main()
{
    float light = dot(texture(_MainTex, vPlace).rgb, vec3(0.3, 0.55, 0.15));
#if !GRADED
    light = sqrt(light);
#endif
    vec2 fromMiddle = (vPlace - 0.5) * vec2(1.5, 1.0);
    float grain = fract(sin(dot(floor(gl_FragCoord.xy * 0.5), vec2(12.99, 78.23)) + fract(Time) * 40.0) * 437.5);
    float seen = (1.0 - exp(-light * _Gain)) * (0.88 + 0.1 * grain + 0.04 * sin(vPlace.y * 700.0));
    vec3 colour = _Color.rgb * seen * (1.0 - 0.75 * smoothstep(0.35, 0.85, length(fromMiddle)));
#if !GRADED
    colour *= colour * 0.8;
#endif
    result = vec4(colour, 1.0);
}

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
    float light = dot(texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb, vec3(0.3, 0.55, 0.15));
#if !GRADED
    light = sqrt(light);
#endif
    vec2 fromMiddle = (vPlace - 0.5) * vec2(1.5, 1.0);
    float grain = fract(dot(floor(gl_FragCoord.xy * 0.5), vec2(0.754878, 0.56984)) + fract(Time) * 7.3);
    grain = fract(grain * grain * 977.0);
    float lines = abs(fract(vPlace.y * 111.4) - 0.5) * 4.0 - 1.0;
    float seen = (1.0 - exp(-light * _Gain)) * (0.88 + 0.1 * grain + 0.05 * lines);
    vec3 colour = _Color.rgb * seen * (1.0 - 0.75 * smoothstep(0.35, 0.85, length(fromMiddle)));
#if !GRADED
    colour *= colour * 0.8;
#endif
    result = vec4(colour, 1.0);
}

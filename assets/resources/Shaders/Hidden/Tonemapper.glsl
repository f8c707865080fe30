// How bright the picture is: x its average, as eyes see it, y its brightest spot.
uniform sampler2D _MainTex;

#pass Light cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
in vec2 vPlace;
out vec4 result;
void main()
{
    float brightness = dot(texture(_MainTex, vPlace).rgb, vec3(0.2126, 0.7152, 0.0722));
    result = vec4(log(brightness + 0.001), brightness, 0.0, 1.0);
}

#pass Smaller cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
out vec4 result;
void main()
{
    ivec2 place = ivec2(gl_FragCoord.xy) * 2;
    vec2 a = texelFetch(_MainTex, place, 0).xy;
    vec2 b = texelFetch(_MainTex, place + ivec2(1, 0), 0).xy;
    vec2 c = texelFetch(_MainTex, place + ivec2(0, 1), 0).xy;
    vec2 d = texelFetch(_MainTex, place + ivec2(1, 1), 0).xy;
    result = vec4((a.x + b.x + c.x + d.x) * 0.25, max(max(a.y, b.y), max(c.y, d.y)), 0.0, 1.0);
}

// Over what the eyes were used to.
#pass Adapt cull=None depthTest=Always depthWrite=off blend=Alpha
#vertex
#include "Screen.glsl"
#fragment
uniform float _AdaptionSpeed; // share of the way in this frame
out vec4 result;
void main()
{
    vec2 measured = texelFetch(_MainTex, ivec2(0), 0).xy;
    result = vec4(exp(measured.x), measured.y, 0.0, _AdaptionSpeed);
}

#pass AdaptAtOnce cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
out vec4 result;
void main()
{
    vec2 measured = texelFetch(_MainTex, ivec2(0), 0).xy;
    result = vec4(exp(measured.x), measured.y, 0.0, 1.0);
}

#keywords GLARE GRADED
#include "Frame.glsl"

uniform sampler2D Source;

// A quarter of the size, and only what is brighter than a white wall.
#pass GlareFirst cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform float Threshold;
in vec2 vPlace;
out vec4 result;
vec3 Spilling(vec2 offset)
{
    vec3 light = texture(Source, vPlace + offset / vec2(textureSize(Source, 0))).rgb;
    float brightest = max(light.r, max(light.g, light.b));
    return min(light * smoothstep(Threshold, Threshold * 2.0, brightest), vec3(12.0));
}
void main()
{
    result = vec4((Spilling(vec2(-1.0, -1.0)) + Spilling(vec2(1.0, -1.0)) + Spilling(vec2(-1.0, 1.0)) +
                   Spilling(vec2(1.0, 1.0))) * 0.25, 1.0);
}

#pass GlareSmaller cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
in vec2 vPlace;
out vec4 result;
void main()
{
    vec4 texel = vec4(1.0, 1.0, -1.0, 0.0) / vec2(textureSize(Source, 0)).xyxy;
    result = (texture(Source, vPlace + texel.xy) + texture(Source, vPlace - texel.xy) +
              texture(Source, vPlace + texel.zy) + texture(Source, vPlace - texel.zy)) * 0.25;
}

// Blurs a smaller picture over the next larger one.
#pass GlareLarger cull=None depthTest=Always depthWrite=off blend=Add
#vertex
#include "Screen.glsl"
#fragment
in vec2 vPlace;
out vec4 result;
void main()
{
    vec4 texel = vec4(1.0, 1.0, -1.0, 0.0) / vec2(textureSize(Source, 0)).xyxy;
    vec4 near = texture(Source, vPlace + texel.xw) + texture(Source, vPlace - texel.xw) +
                texture(Source, vPlace + texel.wy) + texture(Source, vPlace - texel.wy);
    vec4 corners = texture(Source, vPlace + texel.xy) + texture(Source, vPlace - texel.xy) +
                   texture(Source, vPlace + texel.zy) + texture(Source, vPlace - texel.zy);
    result = (texture(Source, vPlace) * 4.0 + near * 2.0 + corners) / 16.0;
}

// Light becomes what the screen shows.
#pass Compose cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Grade.glsl"
uniform sampler2D Glare;
uniform float GlareStrength;
in vec2 vPlace;
out vec4 result;
void main()
{
    vec3 light = texture(Source, vPlace).rgb;
#if GLARE
    light += texture(Glare, vPlace).rgb * GlareStrength;
#endif
    result = vec4(Grade(light, gl_FragCoord.xy), 1.0);
}

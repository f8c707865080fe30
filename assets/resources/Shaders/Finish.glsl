#keywords GLARE BLUR GRADED ABERRATION NIGHT_VISION LOOKUP OVERLAY TONED SMOOTH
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
uniform float Reach; // texels
in vec2 vPlace;
out vec4 result;
void main()
{
    vec4 texel = vec4(1.0, 1.0, -1.0, 0.0) / vec2(textureSize(Source, 0)).xyxy * Reach;
    vec4 near = texture(Source, vPlace + texel.xw) + texture(Source, vPlace - texel.xw) +
                texture(Source, vPlace + texel.wy) + texture(Source, vPlace - texel.wy);
    vec4 corners = texture(Source, vPlace + texel.xy) + texture(Source, vPlace - texel.xy) +
                   texture(Source, vPlace + texel.zy) + texture(Source, vPlace - texel.zy);
    result = (texture(Source, vPlace) * 4.0 + near * 2.0 + corners) / 16.0;
}

// The same with fewer looks: each falls between four texels.
#pass GlareLargerQuick cull=None depthTest=Always depthWrite=off blend=Add
#vertex
#include "Screen.glsl"
#fragment
uniform float Reach; // texels
in vec2 vPlace;
out vec4 result;
void main()
{
    vec4 between = vec4(0.5, 0.5, -0.5, 0.0) / vec2(textureSize(Source, 0)).xyxy * Reach;
    result = (texture(Source, vPlace + between.xy) + texture(Source, vPlace - between.xy) +
              texture(Source, vPlace + between.zy) + texture(Source, vPlace - between.zy)) * 0.25;
}

// Light becomes what the screen shows, and every effect on the whole picture has its part in it.
#pass Compose cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
#include "Grade.glsl"
uniform sampler2D Glare;
uniform float GlareStrength;
uniform float Aberration;
uniform vec4 NightVision; // w: gain
uniform sampler2D Lookup;
uniform sampler2D OtherLookup;
uniform vec4 LookupShares;
uniform sampler2D Overlay;
uniform vec4 OverlayHow; // how it blends, how strongly
in vec2 vPlace;
out vec4 result;

#if TONED
#include "Tones.glsl"
#endif

#if SMOOTH
// Dark and bright count alike, as on the screen.
vec4 Dimmed(vec2 place)
{
    vec3 light = texture(Source, place).rgb;
    float brightness = dot(light, vec3(0.3, 0.6, 0.1));
    return vec4(light, brightness) / (1.0 + brightness);
}

// Looks along the edge that runs through a pixel, and mixes what lies on it.
vec3 Smoothed(vec2 place)
{
    vec2 pixel = PictureSize.zw;
    vec4 middle = Dimmed(place);
    float a = Dimmed(place + vec2(-0.5, 0.5) * pixel).a;
    float b = Dimmed(place + vec2(0.5, 0.5) * pixel).a;
    float c = Dimmed(place + vec2(-0.5, -0.5) * pixel).a;
    float d = Dimmed(place + vec2(0.5, -0.5) * pixel).a;
    float darkest = min(middle.a, min(min(a, b), min(c, d)));
    float brightest = max(middle.a, max(max(a, b), max(c, d)));
    vec2 along = vec2(c + d - a - b, b + d - a - c);
    float least = min(abs(along.x), abs(along.y)) + (a + b + c + d) * 0.03 + 0.004;
    along = clamp(along / least, -6.0, 6.0) * pixel;
    vec4 near = (Dimmed(place - along / 6.0) + Dimmed(place + along / 6.0)) * 0.5;
    vec4 far = near * 0.5 + (Dimmed(place - along * 0.5) + Dimmed(place + along * 0.5)) * 0.25;
    vec4 mixed = far.a < darkest || far.a > brightest ? near : far;
    // A star or a spark is no edge: beside it there is nothing of it.
    bool isEdge = near.a >= darkest && brightest - darkest >= max(0.02, brightest * 0.1);
    mixed = isEdge ? mixed : middle;
    return mixed.rgb / (1.0 - mixed.a);
}
#endif

#if LOOKUP
vec3 Exchange(sampler2D lookup, vec3 colour)
{
    float size = float(textureSize(lookup, 0).y);
    vec3 place = clamp(colour, 0.0, 1.0) * (size - 1.0);
    float slice = min(floor(place.b), size - 2.0);
    vec2 inSlice = (place.rg + 0.5) / vec2(size * size, size);
    vec3 lower = texture(lookup, inSlice + vec2(slice / size, 0.0)).rgb;
    vec3 upper = texture(lookup, inSlice + vec2((slice + 1.0) / size, 0.0)).rgb;
    return mix(lower, upper, place.b - slice);
}
#endif

#if OVERLAY
vec3 Blended(vec3 below, vec4 above)
{
    int how = int(OverlayHow.x + 0.5);
    if (how == 1)
        return below + above.rgb;
    if (how == 2)
        return 1.0 - (1.0 - below) * (1.0 - above.rgb);
    if (how == 3)
        return below * above.rgb;
    if (how == 4)
        return mix(2.0 * below * above.rgb, 1.0 - 2.0 * (1.0 - below) * (1.0 - above.rgb), step(0.5, below));
    return mix(below, above.rgb, above.a);
}
#endif

void main()
{
#if ABERRATION
    vec2 apart = (vPlace - 0.5) * dot(vPlace - 0.5, vPlace - 0.5) * Aberration * 4.0;
    vec3 light = vec3(texture(Source, vPlace + apart).r, texture(Source, vPlace).g, texture(Source, vPlace - apart).b);
#elif SMOOTH
    vec3 light = Smoothed(vPlace);
#else
    vec3 light = texture(Source, vPlace).rgb;
#endif
#if GLARE
    light += texture(Glare, vPlace).rgb * GlareStrength;
#endif
#if BLUR
    light = texture(Glare, vPlace).rgb * GlareStrength; // all copies lie over each other
#endif
#if NIGHT_VISION
    float grain = fract(sin(dot(floor(gl_FragCoord.xy * 0.5) + fract(Time) * 61.0, vec2(12.9898, 78.233))) * 43758.5453);
    light = NightVision.rgb * (dot(light, vec3(0.3, 0.5, 0.2)) * NightVision.w * (0.8 + 0.4 * grain) + 0.01);
#endif
#if TONED
    vec3 shown = Printed(pow(clamp(Toned(light * (1.0 - Corners(gl_FragCoord.xy))), 0.0, 1.0), vec3(1.0 / 2.2)));
    shown += GradeNoise(gl_FragCoord.xy);
#else
    vec3 shown = Grade(light, gl_FragCoord.xy);
#endif
#if LOOKUP
    vec3 exchanged = shown * (1.0 - min(LookupShares.x + LookupShares.y, 1.0));
    if (LookupShares.x > 0.0)
        exchanged += Exchange(Lookup, shown) * LookupShares.x;
    if (LookupShares.y > 0.0)
        exchanged += Exchange(OtherLookup, shown) * LookupShares.y;
    shown = exchanged;
#endif
#if OVERLAY
    shown = mix(shown, Blended(shown, texture(Overlay, vPlace)), OverlayHow.y);
#endif
    result = vec4(shown, 1.0);
}

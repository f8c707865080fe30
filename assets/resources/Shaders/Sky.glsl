#keywords GRADED STARS MOON
#order Background
#default _BrightnessFudge 1 0 0 0
#include "Fog.glsl"

// Drawn behind everything, as a net of 16 by 36 squares over the whole picture: its colours are worked out at the corners.
#pass Colour cull=None depthWrite=off

VARYING vec3 vLight; // as it is shown where the picture gets no finish
#if STARS || MOON
VARYING vec3 vDirection;
#endif

#vertex
#include "Develop.glsl"

vec2 Corner()
{
    int square = gl_VertexID / 6;
    int corner = gl_VertexID - square * 6; // of two triangles
    ivec2 at = ivec2(square & 15, square >> 4) + ivec2(corner & 1, corner > 1 && corner < 5);
    return vec2(at) / vec2(16.0, 36.0) * 2.0 - 1.0;
}

void main()
{
    gl_Position = vec4(Corner(), 1.0, 1.0);
    vec4 far = ClipToEye * gl_Position;
    vec3 direction = normalize(far.xyz / far.w);
    vLight = SkyTowards(direction);
#if GRADED
    vLight = Developed(vLight);
#endif
#if STARS || MOON
    vDirection = direction;
#endif
}

#fragment
#include "Grade.glsl"
out vec4 result;

#if MOON
vec3 Moon(vec3 direction)
{
    float angle = acos(clamp(dot(direction, SkyDisc.xyz), -1.0, 1.0)) / SkyDisc.w;
    return SkyDiscColour.rgb * (smoothstep(1.0, 0.93, angle) + 0.10 * exp(-angle * 0.45) + 0.05 * exp(-angle * 0.12));
}
#endif

#if STARS
// Three numbers for each place, without sines, which cost software drivers much.
vec3 Chances(vec2 p)
{
    vec3 mixed = fract(p.xyx * vec3(0.1031, 0.1030, 0.0973));
    mixed += dot(mixed, mixed.yxz + 33.33);
    return fract((mixed.xxy + mixed.yzz) * mixed.zyx);
}

// On a net that is as wide in all directions. Each is round, and never smaller than a pixel and its neighbours: what
// smooths edges would make dashes of it, and it would flicker whenever the eye moves.
vec3 Stars(vec3 direction)
{
    float scale = 130.0 / (1.0 + max(direction.y, 0.0)); // of the net, for each radian
    vec2 place = direction.xz * scale;
    vec2 cell = floor(place);
    vec3 chances = Chances(cell);
    vec2 offset = (place - cell - 0.2 - 0.6 * chances.xy) / scale;
    vec3 nextPixel = dFdx(direction);
    float size = max(dot(nextPixel, nextPixel), 1e-6);
    float shine = smoothstep(0.93, 1.0, chances.z) * smoothstep(2.6 * size, 0.1 * size, dot(offset, offset));
    return vec3(0.8, 0.9, 1.0) * (SkyDiscColour.w * shine * smoothstep(0.1, 0.4, direction.y) * (0.4 + chances.x));
}
#endif

void main()
{
    vec3 light = vLight;
#if STARS || MOON
    vec3 direction = normalize(vDirection);
    vec3 lights = vec3(0.0);
#if MOON
    lights += Moon(direction);
#endif
#if STARS
    lights += Stars(direction);
#endif
    // Haze hides them, too.
    lights *= smoothstep(0.0, SkyHaze.x, direction.y);
#if GRADED
    light = sqrt(light * light + lights / (0.65 + 0.57 * lights));
#else
    light += lights;
#endif
#endif
#if GRADED
    result = ShownDeveloped(light);
#else
    result = vec4(light, 1.0);
#endif
}

// Streaks so far away that they stay where they are.
#pass Clouds blend=Alpha cull=None depthWrite=off

VARYING vec4 vColour;

#vertex
layout(location = 0) in vec3 aDirection;
layout(location = 1) in vec2 aShade; // opacity, brightness
void main()
{
    gl_Position = EyeToClip * vec4(aDirection, 1.0);
    gl_Position.z = gl_Position.w;
    vColour = vec4(mix(CloudsDark.rgb, CloudsBright.rgb, aShade.y), CloudsDark.w * aShade.x);
}

#fragment
#include "Grade.glsl"
out vec4 result;
void main()
{
    result = vec4(Shown(vColour.rgb).rgb, vColour.a);
}

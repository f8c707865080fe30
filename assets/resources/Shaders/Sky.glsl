#keywords GRADED STARS MOON
#order Background
#default _BrightnessFudge 1 0 0 0
#include "Fog.glsl"

// Drawn behind everything, as one triangle over the whole picture.
#pass Colour cull=None depthWrite=off

#vertex
out vec3 vDirection;
void main()
{
    vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    gl_Position = vec4(corner, 1.0, 1.0);
    vec4 far = InverseViewProjection * gl_Position;
    vDirection = far.xyz / far.w - Eye.xyz;
}

#fragment
#include "Grade.glsl"
in vec3 vDirection;
uniform float _BrightnessFudge; // lightning
out vec4 result;

vec3 Gradient(float height)
{
    vec3 colour = mix(SkyColours[0].rgb, SkyColours[1].rgb, smoothstep(SkyColours[0].w, SkyColours[1].w, height));
    colour = mix(colour, SkyColours[2].rgb, smoothstep(SkyColours[1].w, SkyColours[2].w, height));
    return mix(colour, SkyColours[3].rgb, smoothstep(SkyColours[2].w, SkyColours[3].w, height));
}

#if MOON
vec3 Moon(vec3 direction)
{
    float angle = acos(clamp(dot(direction, SkyDisc.xyz), -1.0, 1.0)) / SkyDisc.w;
    return SkyDiscColour.rgb * (smoothstep(1.0, 0.93, angle) + 0.10 * exp(-angle * 0.45) + 0.05 * exp(-angle * 0.12));
}
#endif

#if STARS
// Without sines, which cost software drivers much.
float Noise(vec2 p)
{
    vec3 mixed = fract(p.xyx * 0.1031);
    mixed += dot(mixed, mixed.yzx + 33.33);
    return fract((mixed.x + mixed.y) * mixed.z);
}

vec3 Stars(vec3 direction, float height)
{
    vec2 place = direction.xz / max(direction.y, 0.05) * 46.0;
    vec2 cell = floor(place);
    vec2 offset = fract(place) - vec2(Noise(cell + 3.0), Noise(cell + 7.0));
    float shine = smoothstep(0.93, 1.0, Noise(cell)) * smoothstep(0.16, 0.02, length(offset));
    return vec3(0.8, 0.9, 1.0) * SkyDiscColour.w * shine * smoothstep(0.1, 0.4, height) * (0.4 + Noise(cell + 9.0));
}
#endif

void main()
{
    vec3 direction = normalize(vDirection);
    float height = max(direction.y, 0.0);
    vec3 colour = Gradient(height);

    float sunSide = max(dot(normalize(direction.xz), normalize(SunDirection.xz)), 0.0);
    colour += SkyGlow.rgb * pow(sunSide, SkyGlow.w) * exp(-height * SkyHaze.y);
#if MOON
    colour += Moon(direction);
#endif
#if STARS
    colour += Stars(direction, height);
#endif
    colour = mix(colour, FogColourTowards(direction), smoothstep(SkyHaze.x, 0.0, direction.y));
    result = Shown(colour * _BrightnessFudge);
}

// Streaks so far away that they stay where they are.
#pass Clouds blend=Alpha cull=None depthWrite=off

VARYING vec4 vColour;

#vertex
layout(location = 0) in vec3 aDirection;
layout(location = 1) in vec2 aShade; // opacity, brightness
void main()
{
    gl_Position = ViewProjection * vec4(Eye.xyz + aDirection, 1.0);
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

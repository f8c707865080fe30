#keywords GRADED TEXTURED RAGGED
#order Transparent
#default _Color 1 1 1 1
#include "Frame.glsl"

// Particles, glows, smoke and banks of fog. Colours come premultiplied by opacity, so one draw can cover and shine.
#pass Colour blend=Premultiplied cull=None depthWrite=off

VARYING vec4 vColour; // linear, fogged; w: opacity, 0 for what only adds light
VARYING vec4 vPlace;  // in the texture, then across the spot
VARYING vec3 vShape;  // how it fades, noise, opacity before fog

#vertex
#include "Fog.glsl"
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aColour;
layout(location = 2) in vec4 aPlace;
layout(location = 3) in vec4 aShape; // strength (below 0: adds light), fade, noise, fogged
uniform vec4 _Color;

void main()
{
    gl_Position = ViewProjection * vec4(aPosition, 1.0);
    vec3 fromEye = aPosition - Eye.xyz;
    vec4 fog = FogTo(fromEye) * aShape.w;
    vec3 light = aColour.rgb * aColour.rgb * _Color.rgb * abs(aShape.x);
    bool glows = aShape.x < 0.0;
    vColour = glows ? vec4(light * (1.0 - fog.w), 0.0) : vec4(light * (1.0 - fog.w) + fog.rgb, 1.0);
    vPlace = aPlace;
    vShape = vec3(aShape.yz, aColour.a * _Color.a);
}

#fragment
#include "Grade.glsl"
uniform sampler2D _MainTex;
out vec4 result;

#if RAGGED
// Without sines, which cost software drivers much.
float Noise(vec2 p)
{
    vec2 cell = floor(p);
    vec2 f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    vec4 corners = fract((cell.x + cell.y * 57.0 + vec4(0.0, 1.0, 57.0, 58.0)) * 0.618034);
    corners = fract(corners * corners * 97.0);
    vec2 sides = mix(corners.xz, corners.yw, f.x);
    return mix(sides.x, sides.y, f.y);
}
#endif

void main()
{
    float opacity = vShape.z;
    vec3 light = vColour.rgb;
#if TEXTURED
    vec4 picture = texture(_MainTex, vPlace.xy);
    opacity *= picture.a;
    light *= picture.rgb * picture.rgb;
#else
    if (vShape.x > 0.0)
        opacity *= pow(max(1.0 - length(vPlace.zw), 0.0), vShape.x);
#if RAGGED
    vec2 place = vPlace.zw * 0.5 + 0.5;
    float ragged = Noise(place * 3.0 + vShape.y * 17.0) * 0.6 + Noise(place * 7.0 + vShape.y * 5.0) * 0.4;
    opacity *= smoothstep(0.15, 0.85, ragged);
#endif
#endif
#if GRADED
    // Graded light cannot be added up: what is bright already gains less.
    bool glows = vColour.a == 0.0;
    vec3 shown = Grade(light * (glows ? opacity : 1.0), gl_FragCoord.xy) * (glows ? 0.8 : opacity);
    result = vec4(shown, glows ? max(shown.r, max(shown.g, shown.b)) : opacity);
#else
    result = vec4(light, vColour.a) * opacity;
#endif
}

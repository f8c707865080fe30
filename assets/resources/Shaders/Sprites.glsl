#keywords GRADED TEXTURED RAGGED GLOWS
#order Transparent
#default _Color 1 1 1 1
#include "Frame.glsl"

// Particles, glows, smoke and banks of fog. Colours come premultiplied by opacity, so one draw can cover and shine.
#pass Colour blend=Premultiplied cull=None depthWrite=off

// Linear and fogged, or as it is shown where the picture gets no finish. That cannot be added up, so what glows there
// comes as the root of its light.
VARYING vec4 vColour;      // with its opacity before fog
VARYING vec4 vPlace;       // in the texture, then across the spot
flat VARYING vec4 vFading; // towards the edge, by the root, the first, second and third power of what is left
flat VARYING vec2 vRagged; // where its noise lies; 1: it is eaten away from its rim, else all over

#vertex
#include "Fog.glsl"
#include "Develop.glsl"
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aColour;
layout(location = 2) in vec4 aPlace;
layout(location = 3) in vec4 aShape; // strength, fade, noise, fogged
uniform vec4 _Color;

// Puts a power together from its neighbours among a root and whole powers: software drivers take long for others.
vec4 Fading(float power)
{
    vec4 apart = abs(clamp(power, 0.5, 3.0) - vec4(0.5, 1.0, 2.0, 3.0));
    return max(1.0 - apart * vec4(2.0, power < 1.0 ? 2.0 : 1.0, 1.0, 1.0), 0.0);
}

void main()
{
    gl_Position = InPicture(aPosition);
    vec3 fromEye = aPosition - Eye.xyz;
    vec4 fog = FogTo(fromEye) * aShape.w;
    float opacity = aColour.a * _Color.a;
    vec3 light = aColour.rgb * aColour.rgb * _Color.rgb * aShape.x * (1.0 - fog.w);
    float fade = aShape.y;
#if !GLOWS
    light += fog.rgb;
#if GRADED
    light = Developed(light);
#endif
#elif GRADED
    light = sqrt(light * (opacity * GradeCurve.x));
    // The glow of a lamp, which alone fades so steeply, is seen before the air: what is bright already shows little more.
    if (fade > 2.5)
    {
        vec3 air = Developed(mix(FogColour.rgb, FogSunColour.rgb, SunsShare(fromEye)));
        light *= 1.0 - dot(air, vec3(0.299, 0.587, 0.114));
    }
    fade *= 0.5;
#endif
    vColour = vec4(light, opacity);
    vPlace = aShape.y > 0.0 ? aPlace : vec4(aPlace.xy, 0.0, 0.0); // without fading all of it is the middle
    vFading = Fading(fade);
    vRagged = vec2(aShape.z, step(1.01, aShape.x)); // a flame with holes in it would look like a lamp behind a mask
}

#fragment
#include "Grade.glsl"
uniform sampler2D _MainTex;
out vec4 result;

#if GRADED && GLOWS
#define SHARE(opacity) sqrt(opacity) // of the root of light
#else
#define SHARE(opacity) opacity
#endif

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
    float fromMiddle = length(vPlace.zw);
    float left = max(1.0 - fromMiddle, 0.0);
#if RAGGED
    float ragged = Noise(vPlace.xy * 3.0 + vRagged.x * 17.0) * 0.6 + Noise(vPlace.xy * 7.0 + vRagged.x * 5.0) * 0.4;
    float eaten = 1.0 - smoothstep(0.15, 0.85, ragged);
    left = max(left - 0.9 * fromMiddle * eaten * vRagged.y, 0.0);
#endif
    float opacity = vFading.x * sqrt(left) + left * (vFading.y + left * (vFading.z + left * vFading.w));
    vec3 light = vColour.rgb;
#if TEXTURED
    vec4 picture = texture(_MainTex, vPlace.xy);
    opacity *= SHARE(picture.a);
    light *= picture.rgb;
#if !GRADED
    light *= picture.rgb;
#endif
#elif RAGGED
    opacity *= SHARE(1.0 - eaten * (1.0 - vRagged.y));
#endif
#if GRADED && GLOWS
    // What is bright already gains less. By any but its weakest colour, a lamp would turn white fog yellow.
    vec3 shown = DarkerInCorners(Contrasted(FilmicOfRoot(light * opacity))) * 0.8;
    result = vec4(shown, min(shown.r, min(shown.g, shown.b)));
#elif GRADED
    result = vec4(DarkerInCorners(light), 1.0) * (opacity * vColour.a);
#elif GLOWS
    result = vec4(light * (opacity * vColour.a), 0.0);
#else
    result = vec4(light, 1.0) * (opacity * vColour.a);
#endif
}

#keywords GRADED SHADOWS SOFT_SHADOWS TORCH GLOSS REFLECTION LAMPS HELD TEXTURED CUTOUT HEAT SCAN FADES PAINT GIVES_WAY
#default _Color 1 1 1 1
#default _MainTex_ST 1 1 0 0
#default _Cutoff 0.5 0 0 0
#default _NearLight 0.64 0.55 0.43 12
#default _HeatColor 1 0.42 0.16 1
#default _HeatPlace 0 0 0 1000
#default _ScanColor 0.56 0.82 1 1
#default _EffectDisplacement -5 0 0 0
#default _WaveFrequency 8 0 0 0
#default _DitherValue 1 0 0 0
#default _BrightnessFudge 1 0 0 0
#default _GivesWayWithin 0.5 0 0 0
#default _PaintPlace 1.6 1.74 0 0
#tag RenderType Opaque
#include "Frame.glsl"

// Flat-shaded faces need little from each pixel: light is gathered at the corners, in two parts, and a pixel only asks
// whether the sun reaches it. The torch is the exception, as its edge crosses large faces.
#pass Colour

// Where all light is gathered at the corners it can be developed there, too, once for the sun and once for the shade.
#define DEVELOPED (GRADED && !(TORCH || TEXTURED || HEAT || SCAN || PAINT))

VARYING vec4 vLight; // all but the sun, fog included; w: x in the shadow map
VARYING vec4 vSun;   // the sun's part; w: y in the shadow map
VARYING float vShadowDepth;
#if TEXTURED || CUTOUT
VARYING vec2 vTexture;
#endif
#if TINTED
flat VARYING float vOpacity;
#endif
#if HEAT || SCAN || PAINT
VARYING vec3 vOwnPlace; // on the model as it was made
#endif
#if PAINT
VARYING float vClear; // share that the fog leaves
#endif
#if GIVES_WAY
VARYING vec4 vFromEye; // w: above 0 for leaves
#endif
#if TORCH
VARYING vec3 vPlace;
VARYING vec4 vSurface; // colour, less what the fog hides; w: how much the face turns to the torch at any angle
flat VARYING vec3 vNormal;
#endif

#vertex
#include "Light.glsl"
#include "Develop.glsl"
uniform vec4 _Color;
uniform vec4 _MainTex_ST;
uniform float _Glow;
#if SKINNED
uniform vec4 _HighlightColor;
uniform float _HighlightStrength;
#endif
#if GIVES_WAY && !SKINNED
uniform float _Bows; // 1: stems, which whoever runs through them pushes down; leaves are left out there
uniform float _Bare; // 1: branches without leaves, which hide nothing and stay with their trunk

vec3 PushedAside(vec3 place, float height)
{
    vec2 fromEye = place.xz - Eye.xz;
    float away = max(length(fromEye), 0.01);
    float pushed = height * (1.0 - smoothstep(1.4, 4.4, away));
    return vec3(fromEye.x / away * 0.65, -0.9, fromEye.y / away * 0.65) * pushed;
}
#endif

void main()
{
    Corner corner = ReadCorner();
#if GIVES_WAY && !SKINNED
    corner.place += _Bows * PushedAside(corner.place, aSurface.w * 4.0);
#endif
    gl_Position = InPicture(corner.place);
    corner.colour *= Linear(_Color.rgb);
    corner.glow += _Glow;

    Light light = LightAt(corner);
    vec3 fromEye = corner.place - Eye.xyz;
#if TINTED
    vec4 air = FogToEndOfSight(fromEye);
#else
    vec4 air = FogTo(fromEye);
#endif
    // Lamps shine through fog, and so does what is painted on the horizon. A window goes with its wall, or it would hang
    // in the air like cut paper.
    air *= 1.0 - 0.85 * clamp(corner.glow * 0.25 - 1.0, 0.0, 1.0);
    float fog = air.w;
    // Lifted like a wall, the ground would see the shadows of a low sun begin a step away from the feet.
    float level = max(light.normal.y, 0.0);
    vec3 lift = light.normal * mix(0.035, 0.002, level) + SunDirection.xyz * mix(0.02, -0.02, level);
    // Leaves that are lit like the ground may turn away from the sun. Their own shade would draw stripes on them.
    if (dot(corner.normal, SunDirection.xyz) < 0.0)
        lift += SunDirection.xyz * (0.15 * corner.ground);
    vec3 onMap = (ShadowMatrix * vec4(corner.place + lift, 1.0)).xyz;
    vLight = vec4(light.other * (1.0 - fog) + air.rgb, onMap.x);
#if SKINNED
    // A marked figure shines through the fog, most at its edges.
    float edge = 1.0 - abs(dot(corner.normal, normalize(fromEye)));
    vLight.rgb = mix(vLight.rgb, Linear(_HighlightColor.rgb) * (_HighlightStrength * (0.25 + edge * edge)), min(_HighlightStrength, 0.7));
#endif
#if HEAT || SCAN || PAINT
    vOwnPlace = aPosition;
#endif
#if PAINT
    vClear = 1.0 - fog;
#endif
    vSun = vec4(light.sun * (1.0 - fog), onMap.y);
    vShadowDepth = onMap.z;
#if DEVELOPED
    vec3 inSun = Developed(vLight.rgb + vSun.rgb);
    vLight.rgb = Developed(vLight.rgb);
    vSun.rgb = inSun - vLight.rgb;
#endif
#if TEXTURED || CUTOUT
    vTexture = corner.texture * _MainTex_ST.xy + _MainTex_ST.zw;
#endif
#if TINTED
    vOpacity = aTint.a;
#endif
#if GIVES_WAY
    vFromEye = vec4(fromEye, aSurface.w);
#if !SKINNED
    vFromEye.w *= (1.0 - _Bows) * (1.0 - _Bare);
#endif
#endif
#if TORCH
    vPlace = corner.place;
    vSurface = vec4(corner.colour * (1.0 - fog), corner.ground);
    vNormal = light.normal;
#endif
}

#fragment
#include "Shadow.glsl"
#include "Grade.glsl"
#if TORCH
#include "Lamp.glsl"
#endif
uniform sampler2D _MainTex;
uniform float _Cutoff;
out vec4 result;

#if HEAT
uniform vec4 _EmissionColor; // how hot
uniform vec4 _HeatColor;
uniform vec4 _HeatPlace; // w: metres around it

vec3 Heat()
{
    float near = 1.0 - smoothstep(0.0, _HeatPlace.w, distance(vOwnPlace, _HeatPlace.xyz));
    return _EmissionColor.rgb * _EmissionColor.rgb * _HeatColor.rgb * _HeatColor.rgb * (near * near * 2.5);
}
#endif

#if SCAN
uniform vec4 _ScanColor;
uniform float _EffectDisplacement; // metres along the model
uniform float _WaveFrequency;      // the band is a metre long, divided by this

vec3 Band()
{
    float near = max(1.0 - 2.0 * abs(vOwnPlace.z - _EffectDisplacement) * _WaveFrequency, 0.0);
    return _ScanColor.rgb * _ScanColor.rgb * (near * near * 3.0);
}
#endif

#if PAINT
uniform vec4 _PaintPlace; // heights of the chin and of the eyes

// Mummers: a chalked face with red around the eyes, and lozenges all over the clothes.
vec3 Paint()
{
    vec2 place = vOwnPlace.xy;
    if (place.y > _PaintPlace.x)
    {
        vec2 eye = abs(vec2(abs(place.x) - 0.045, place.y - _PaintPlace.y)) / vec2(0.034, 0.085);
        return eye.x + eye.y < 1.0 ? vec3(1.7, 0.25, 0.2) : vec3(2.7, 2.2, 2.6);
    }
    vec2 lozenge = floor(vec2(place.x, -place.x) / 0.15 + place.y / 0.26);
    return mod(lozenge.x + lozenge.y, 2.0) < 0.5 ? vec3(1.7, 0.45, 0.32) : vec3(1.7, 1.5, 0.95);
}
#endif

#if GIVES_WAY && !SKINNED
uniform float _GivesWayWithin; // metres, for what has no leaves
#endif

#if GIVES_WAY && !TINTED
bool DitheredAway(float seen)
{
    return fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) >= seen;
}
#endif

#if FADES
uniform float _DitherValue;   // share that is seen
uniform float _AnimateDither; // 1: it wavers, by this much and so fast
uniform float _DitherRange;
uniform float _DitherSineSpeed;

float ShareSeen()
{
    float wave = 0.5 + 0.5 * sin(Time * _DitherSineSpeed);
    return clamp(_DitherValue + _AnimateDither * _DitherRange * wave, 0.0, 1.0);
}
#endif

void main()
{
    vec3 light = vLight.rgb + vSun.rgb * SunReaches(vec3(vLight.w, vSun.w, vShadowDepth));
#if TORCH
    vec3 torch = LampLight(0, vPlace, vNormal, vSurface.w);
#if !HELD
    // What stands close by is not burnt out, and the ground shows how bright it is.
    torch /= 1.0 + 0.8 * (1.0 - vSurface.w) * max(torch.r, max(torch.g, torch.b));
#endif
    light += vSurface.rgb * torch;
#endif
#if TEXTURED || CUTOUT
    vec4 picture = texture(_MainTex, vTexture);
#if CUTOUT
    if (picture.a < _Cutoff)
        discard;
#endif
#if TEXTURED
    light *= picture.rgb * picture.rgb;
#endif
#endif
#if PAINT
    light *= mix(vec3(1.0), Paint(), vClear);
#endif
#if HEAT
    light += Heat();
#endif
#if SCAN
    light += Band();
#endif
#if GIVES_WAY
#if SKINNED
    float seen = smoothstep(0.18, 0.22, length(vFromEye.xyz)); // a wider edge fills the picture with dots
#else
    // Leaves would hide the road; a trunk only whoever runs through it.
    float fromEye = length(vFromEye.xyz);
    float seen = vFromEye.w > 0.0 ? smoothstep(2.0, 4.5, fromEye) : smoothstep(0.7, 1.0, fromEye / _GivesWayWithin);
#endif
#if !TINTED
    if (DitheredAway(seen))
        discard;
#endif
#endif
#if DEVELOPED
    result = ShownDeveloped(light);
#else
    result = Shown(light);
#endif
#if FADES
    result.a = ShareSeen();
#endif
#if TINTED
    result.a *= vOpacity;
#if GIVES_WAY
    result.a *= seen; // smoke and fire are few enough to be mixed with what is behind them
#endif
#endif
}

// Depth only, seen from the sun. Faces turned away from it cast the shadow, so none of those it lights shades itself,
// and the ground casts none at all.
#pass Shadow cull=Front colourWrite=off

#vertex
#include "Place.glsl"
void main()
{
    gl_Position = InPicture(ReadPlace());
}

#fragment
void main() {}

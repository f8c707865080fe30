#keywords GRADED SHADOWS SOFT_SHADOWS TORCH GLOSS REFLECTION LAMPS HELD TEXTURED CUTOUT
#default _Color 1 1 1 1
#default _MainTex_ST 1 1 0 0
#default _Cutoff 0.5 0 0 0
#default _NearLight 0.64 0.55 0.43 12
#tag Kind Opaque
#include "Frame.glsl"

// Flat-shaded faces need little from each pixel: light is gathered at the corners, in two parts, and a pixel only asks
// whether the sun reaches it. The torch is the exception, as its edge crosses large faces.
#pass Colour

VARYING vec4 vLight; // all but the sun, fog included; w: x in the shadow map
VARYING vec4 vSun;   // the sun's part; w: y in the shadow map
VARYING float vShadowDepth;
#if TEXTURED || CUTOUT
VARYING vec2 vTexture;
#endif
#if TINTED
flat VARYING float vOpacity;
#endif
#if TORCH
VARYING vec3 vPlace;
VARYING vec4 vSurface; // colour, less what the fog hides; w: how much the face turns to the torch at any angle
flat VARYING vec3 vNormal;
#endif

#vertex
#include "Light.glsl"
uniform vec4 _Color;
uniform vec4 _MainTex_ST;
uniform float _Glow;

void main()
{
    Corner corner = ReadCorner();
    gl_Position = ViewProjection * vec4(corner.place, 1.0);
    corner.colour *= Linear(_Color.rgb);
    corner.glow += _Glow;

    Light light = LightAt(corner);
    vec3 fromEye = corner.place - Eye.xyz;
    float fog = FogAmount(fromEye) * (1.0 - 0.85 * clamp(corner.glow * 0.12, 0.0, 1.0));
    // Lifted like a wall, the ground would see the shadows of a low sun begin a step away from the feet.
    float level = max(light.normal.y, 0.0);
    vec3 lift = light.normal * mix(0.035, 0.002, level) + SunDirection.xyz * mix(0.02, -0.02, level);
    vec3 onMap = (ShadowMatrix * vec4(corner.place + lift, 1.0)).xyz;
    vLight = vec4(mix(light.other, FogColourTowards(fromEye), fog), onMap.x);
    vSun = vec4(light.sun * (1.0 - fog), onMap.y);
    vShadowDepth = onMap.z;
#if TEXTURED || CUTOUT
    vTexture = corner.texture * _MainTex_ST.xy + _MainTex_ST.zw;
#endif
#if TINTED
    vOpacity = aTint.a;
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

void main()
{
    vec3 light = vLight.rgb + vSun.rgb * SunReaches(vec3(vLight.w, vSun.w, vShadowDepth));
#if TORCH
    light += vSurface.rgb * LampLight(0, vPlace, vNormal, vSurface.w);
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
    result = Shown(light);
#if TINTED
    result.a = vOpacity;
#endif
}

// Depth only, seen from the sun. Faces turned away from it cast the shadow, so none of those it lights shades itself,
// and the ground casts none at all.
#pass Shadow cull=Front colourWrite=off

#vertex
#include "Vertex.glsl"
void main()
{
    gl_Position = ViewProjection * vec4(ReadPlace(), 1.0);
}

#fragment
void main() {}

#keywords TINTED SWAY
#default _WindQuality 4
#include "Place.glsl"

layout(location = 1) in vec4 aColour;  // sRGB; w: glow
layout(location = 2) in vec4 aNormal;
layout(location = 3) in vec4 aSurface; // gloss, lit like the ground, open to the sky, metres from its root / 4
layout(location = 4) in vec2 aTexture;
// One for each instance: the lamps that reach it, and its tint.
layout(location = 11) in vec4 aLamps;
#if TINTED
layout(location = 12) in vec4 aTint;
#endif

struct Corner
{
    vec3 place;
    vec3 normal;
    vec3 colour; // linear, darkened where little sky is seen
    float glow;
    float gloss;
    float ground;
    vec2 texture;
};

vec3 Linear(vec3 c)
{
    return c * (c * (c * 0.305306011 + 0.682171111) + 0.012522878);
}

#if SWAY
uniform vec4 _Wind;      // how far it bends what grows, a metre from the root; waves a metre; waves a second; flutter
uniform vec4 _WindGusts; // strength, and how many a second
uniform float _WindQuality; // 0 still, 1 all at once, 2 waves, 3 and gusts, 4 and flutter, 5 bent towards the top

// Waves that run over the land, stronger and weaker in gusts.
vec3 Sway(vec3 place, float height)
{
    if (_WindQuality < 0.5)
        return vec3(0.0);
    float wave = (_WindQuality < 1.5 ? 0.0 : dot(place.xz, vec2(0.8, 0.6)) * _Wind.y) - Time * _Wind.z;
    float bend = 0.35 + 0.65 * sin(wave * 6.2831853);
    if (_WindQuality > 3.5)
        bend += _Wind.w * sin(Time * 9.0 + dot(place, vec3(7.1, 3.3, 5.7)));
    if (_WindQuality > 2.5)
        bend *= 1.0 + _WindGusts.x * sin((Time * _WindGusts.y - place.x * 0.008) * 6.2831853);
    if (_WindQuality > 4.5)
        bend *= height * 0.4;
    return vec3(0.8, -0.15, 0.6) * (bend * _Wind.x * height);
}
#endif

Corner ReadCorner()
{
    vec4 row0, row1, row2;
    ReadRows(row0, row1, row2);
    vec4 position = vec4(aPosition, 1.0);
    Corner corner;
    corner.place = vec3(dot(row0, position), dot(row1, position), dot(row2, position));
    // Upright on the face however unevenly the model is stretched.
    vec3 normal = vec3(dot(cross(row1.xyz, row2.xyz), aNormal.xyz), dot(cross(row2.xyz, row0.xyz), aNormal.xyz),
                       dot(cross(row0.xyz, row1.xyz), aNormal.xyz));
#if !SKINNED
    // Hills are stretches of road that tilt by up to five degrees. They are lit as if they were level, or a low sun would
    // draw a line across the road where two of them meet.
    normal.z -= row2.y * normal.y * clamp(3.0 - 20.0 * abs(row2.y), 0.0, 1.0);
#endif
    corner.normal = normalize(normal);
    corner.colour = Linear(aColour.rgb) * aSurface.z;
#if TINTED
    corner.colour *= Linear(aTint.rgb);
#endif
    corner.glow = aColour.a * aColour.a * 20.0;
    corner.gloss = aSurface.x;
    corner.ground = aSurface.y;
    corner.texture = aTexture;
#if SWAY
    corner.place += Sway(corner.place, aSurface.w * 4.0);
#endif
    return corner;
}

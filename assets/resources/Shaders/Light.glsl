#include "Vertex.glsl"
#include "Fog.glsl"
#include "Lamp.glsl"

struct Light
{
    vec3 other; // all but the sun
    vec3 sun;   // as long as nothing stands before it
    vec3 normal;
};

float Cube(float x)
{
    return x * x * x;
}

#if GLOSS
#if REFLECTION
uniform samplerCube Reflection;
#endif

// What a surface shows of its surroundings: those that the scene names, or the sky's gradient above the fog.
vec3 Mirrored(vec3 direction, float gloss)
{
#if REFLECTION
    vec3 shown = textureLod(Reflection, direction, (1.0 - gloss) * 5.0).rgb;
    return shown * shown;
#else
    float height = max(direction.y, 0.0);
    vec3 sky = mix(SkyColours[1].rgb, SkyColours[2].rgb, smoothstep(0.15, 0.5, height));
    return mix(FogColourTowards(direction), sky, smoothstep(0.0, 0.2, height));
#endif
}

void AddGloss(inout Light light, Corner corner, vec3 toEye, vec3 normal)
{
    vec3 towardsSun = SunDirection.xyz;
    vec3 mirrored = reflect(-toEye, normal);
    float edge = 1.0 - max(dot(normal, toEye), 0.0);
    float sunInMirror = max(dot(mirrored, towardsSun), 0.0);
    float grazing = Cube(edge) * edge * edge;
    if (corner.gloss > 0.99)
    {
        float strength = (0.06 + 0.94 * Cube(edge)) * 0.8;
        // Water has a colour of its own, or the sky of an evening would look like spilt paint in it. It is never as
        // bright as the fog, nor as black as the night overhead: that would be a hole in the road.
        vec3 sky = max(Mirrored(mirrored, 1.0), 0.25 * SunColour.rgb);
        sky = mix(dot(sky, vec3(0.21, 0.72, 0.07)) * vec3(0.5, 0.9, 1.3), sky, 0.3);
        sky /= 1.0 + 5.0 * sky;
        light.other = mix(light.other, sky, strength);
        // The few corners of a puddle would spread a real glint all over it, so it shines like the wet road around it.
        float shine = pow(max(dot(normal, normalize(towardsSun + toEye)), 0.0), 20.0);
        light.sun = light.sun * (1.0 - strength) + SunColour.rgb * (shine * (0.02 + grazing * 0.12));
        return;
    }
    float shine = pow(max(dot(normal, normalize(towardsSun + toEye)), 0.0), mix(12.0, 60.0, corner.gloss));
    light.sun += SunColour.rgb * (corner.gloss * shine * (0.25 + grazing * 1.6));
#if REFLECTION
    light.other += Mirrored(mirrored, corner.gloss) * (corner.gloss * (grazing * 0.75 + 0.15));
#else
    vec3 around = mix(FogColour.rgb, FogSunColour.rgb, Cube(sunInMirror * sunInMirror));
    // A wet road shows the sky towards the sun. What stands before the one mostly hides the other, too.
    vec3 shown = around * (corner.gloss * (grazing * 0.75 + 0.02));
    float hidden = 0.65 * smoothstep(0.7, 1.0, normal.y);
    light.other += shown * (1.0 - hidden);
    light.sun += shown * hidden;
#endif
}
#endif

#if SKINNED
uniform vec4 _NearLight; // linear; w: metres at which it ends

// The sun stands behind the dead. Far off that makes them shapes before the fog; near by it would leave them black, so
// figures get a light of their own, from over the player's left shoulder. It belongs to the hour: half of its colour is
// the sky's, and at night there is less of it. Whom the sun shines in the face does without.
vec3 NearLight(vec3 place, vec3 toEye, vec3 normal)
{
    float sky = dot(AmbientUp.rgb, vec3(0.21, 0.72, 0.07)) + 1e-3;
    vec3 hour = (0.5 + 0.5 / sky * AmbientUp.rgb) * min(0.6 + 1.4 * sky, 1.0);
    float near = 1.0 - smoothstep(0.3 * _NearLight.w, _NearLight.w, distance(place, Eye.xyz));
    near *= 1.0 - 0.85 * clamp(2.0 * dot(toEye, SunDirection.xyz), 0.0, 1.0);
    vec3 towards = normalize(toEye + vec3(0.0, 0.35, 0.0) - EyeRight.xyz * 0.55);
    return _NearLight.rgb * hour * (near * (0.12 + 0.88 * max(dot(normal, towards), 0.0)));
}
#endif

// The player looks towards the sun, and so at the side of things that it never reaches. What the sky behind them gives
// comes more from the left than from the right, so that corners show in the shade, too.
float SkyBehind(vec3 normal)
{
    vec2 towards = vec2(-0.8 * SunDirection.z - 0.6 * SunDirection.x, 0.8 * SunDirection.x - 0.6 * SunDirection.z);
    return 0.35 * (1.0 - abs(normal.y)) + 0.5 * max(dot(normal.xz, towards), 0.0);
}

Light LightAt(Corner corner)
{
    vec3 toEye = normalize(Eye.xyz - corner.place);
    vec3 face = corner.normal * (dot(corner.normal, toEye) < 0.0 ? -1.0 : 1.0);
    vec3 normal = normalize(mix(face, vec3(0.0, 1.0, 0.0), corner.ground));
    vec3 towardsSun = SunDirection.xyz;
    float facing = dot(normal, towardsSun);

    // Blades of grass let light through when the sun stands behind them.
    float lit = max(facing, 0.0);
    if (corner.ground > 0.3)
        lit = lit * 0.75 + 0.55 * Cube(max(dot(-toEye, towardsSun), 0.0));

    Light light;
    light.normal = normal;
    light.other = corner.colour * mix(AmbientDown.rgb, AmbientUp.rgb, normal.y * 0.5 + 0.5) * (1.0 + SkyBehind(normal));
#if !HELD && !SKINNED
    // Far off, the air in between lightens what the sun leaves dark. A trunk or a wall beside the player would be a
    // black hole in half of the picture, so they have some of that air's colour, too.
    float beside = 1.0 - smoothstep(3.0, 16.0, distance(Eye.xyz, corner.place));
    light.other += (min(corner.colour, 0.1) + 0.03) * FogColour.rgb * (beside * (1.0 - corner.ground) * SkyBehind(normal));
#endif
    light.sun = corner.colour * SunColour.rgb * lit;

#if GLOSS
    AddGloss(light, corner, toEye, normal);
#endif

    // Brightened edges part dark bodies from dark ground.
    // A face that turns its very edge to the eye is thinner than a pixel, and would be a row of white dots. One that
    // looks straight at the eye may be above 1 by rounding, and its edge would have no root.
    float turned = clamp(dot(face, toEye), 0.0, 1.0);
    float edge = 1.0 - turned;
    float rim = edge * edge * sqrt(edge) * min(10.0 * turned, 1.0) * smoothstep(-0.35, 0.6, facing) * (1.0 - corner.ground);
#if !SKINNED && !HELD
    rim *= smoothstep(1.0, 14.0, distance(Eye.xyz, corner.place)); // to those who run along a wall, all of it is edge
#endif
    vec3 rimLight = (corner.colour * 0.7 + 0.12) * SunColour.rgb * (SunColour.w * rim);
#if HELD
    rimLight /= 1.0 + 20.0 * max(rimLight.r, max(rimLight.g, rimLight.b)); // so near, an edge is a whole finger's flank
#endif
    light.other += rimLight * 0.25;
    light.sun += rimLight * 0.75;

#if LAMPS
    vec3 lamps = vec3(0.0);
    // Most things have one or two. A driver would write out a loop that counts to four, and always go through all of it.
    for (vec4 left = aLamps; left.x > 0.0; left = vec4(left.yzw, 0.0))
    {
        int lamp = int(left.x) - 1;
        float share = 1.0 - float(lamp / 16) / 14.0; // see LampTurns
        lamps += share * LampLight(lamp % 16, corner.place, normal, corner.ground);
    }
#if HELD || SKINNED
    lamps /= 1.0 + 0.7 * max(lamps.r, max(lamps.g, lamps.b)); // hands and faces may come within a hand's breadth of one
#endif
    light.other += corner.colour * lamps;
#endif
#if HELD
    vec3 besideEye = normalize(toEye * 0.6 + vec3(0.0, 0.8, 0.0) - EyeRight.xyz * 0.5);
    light.other += corner.colour * EyeLight.rgb * (0.35 + 0.65 * max(dot(normal, besideEye), 0.0));
#elif SKINNED
    light.other += corner.colour * NearLight(corner.place, toEye, normal);
#endif
    light.other += corner.colour * corner.glow;
    return light;
}

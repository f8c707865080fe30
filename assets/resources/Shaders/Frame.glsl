// What every pass knows of the camera, the sun and the air. Light is linear; directions have length 1.
layout(std140) uniform Frame
{
    mat4 EyeToClip;    // for places reckoned from the eye
    mat4 ClipToEye;
    mat4 ShadowMatrix; // world to the sun's shadow map, 0 to 1
    vec4 Eye;          // w: time since the level began, in seconds
    vec4 EyeRight;
    vec4 EyeUp;
    vec4 EyeForward;   // w: 1 / metres to where sight ends
    vec4 PictureSize;  // pixels, then their inverse

    vec4 SunDirection; // towards it; w: softness of its shadow, in texels
    vec4 SunColour;    // w: how much the rim of things catches
    vec4 AmbientUp;
    vec4 AmbientDown;
    vec4 EyeLight;     // falls from beside the camera, on what it holds

    vec4 FogColour;
    vec4 FogSunColour; // w: how narrow the bright part is
    vec4 FogRange;     // start, 1 / length, exponent, thickest
    vec4 FogHeight;    // density at the eye's height, fall-off, 0, start

    vec4 SkyColours[4]; // from the horizon up; w: sine of the elevation
    vec4 SkyGlow;       // around the sun's side; w: how narrow
    vec4 SkyDisc;       // towards the moon; w: its radius in radians
    vec4 SkyDiscColour; // w: strength of the stars
    vec4 SkyHaze;       // x: up to where the fog reaches, y: how fast the glow falls off
    vec4 CloudsDark;    // w: opacity
    vec4 CloudsBright;

    vec4 GradeCurve;   // exposure, contrast, saturation, vignette
    vec4 GradeShadows; // added to the dark; w: noise
    vec4 GradeLights;  // added to the bright; w: moves the noise

    vec4 LightPlaces[16];     // w: range
    vec4 LightColours[16];    // w: how flat it is close by
    vec4 LightDirections[16]; // w: cosine of the half-cone, 0 for a lamp that shines all round

    vec4 Streaks[8];       // what water needs to draw out the first lamps: see FrameValues
    vec4 StreakColours[8];
};

#define Time Eye.w

// Far from a road's start, the numbers of the world are too coarse to tell a board from the wall that it is nailed to.
vec4 InPicture(vec3 place)
{
    return EyeToClip * vec4(place - Eye.xyz, 1.0);
}

#pragma once

#include "engine/maths/Matrix.h"
#include "engine/maths/Vector.h"

namespace engine
{

/// What every shader knows of the camera, the sun and the air: the uniform block of Frame.glsl, field by field.
struct FrameValues
{
    static constexpr int MostLamps = 16;
    static constexpr int MostStreaks = 8;

    Matrix4 eyeToClip; // for places reckoned from the eye
    Matrix4 clipToEye;
    Matrix4 shadowMatrix;
    Vector4 eye;
    Vector4 eyeRight;
    Vector4 eyeUp;
    Vector4 eyeForward;
    Vector4 pictureSize;

    Vector4 sunDirection;
    Vector4 sunColour;
    Vector4 ambientUp;
    Vector4 ambientDown;
    Vector4 eyeLight;

    Vector4 fogColour;
    Vector4 fogSunColour;
    Vector4 fogRange;
    Vector4 fogHeight;

    Vector4 skyColours[4];
    Vector4 skyGlow;
    Vector4 skyDisc;
    Vector4 skyDiscColour;
    Vector4 skyHaze;
    Vector4 cloudsDark;
    Vector4 cloudsBright;

    Vector4 gradeCurve;
    Vector4 gradeShadows;
    Vector4 gradeLights;

    Vector4 lightPlaces[MostLamps];
    Vector4 lightColours[MostLamps];
    Vector4 lightDirections[MostLamps];

    /// Water draws the first lamps before the eye out into streaks. What mirrors m at height h shows one within the
    /// bell curve of (m.x s.y - m.z s.x, m.y s.z + h s.w - c.w), s and c being the lamp's values here.
    Vector4 streaks[MostStreaks];
    Vector4 streakColours[MostStreaks];
    /// After the eye and the lamps were written.
    void PrepareStreaks();
};

} // namespace engine

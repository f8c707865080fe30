/*
 * Chooses the lamps that water mirrors before the eye and packs the direction, width and
 * brightness of their streaks for the shaders. ShareOnWater dims a lamp by how far the mirroring
 * spot lies outside its cone.
 */
#include "engine/picture/drawing/FrameValues.h"

#include "engine/maths/Numbers.h"

#include <algorithm>

namespace engine
{

namespace
{

/// How much of a lamp's light falls on the place where water at height 0 mirrors it.
float ShareOnWater(const Vector3& lamp, const Vector4& cone, const Vector3& eye)
{
    if (cone.w <= 0.0f)
        return 1.0f; // it shines all round
    // The spot divides the way by the two heights: a lamp at 3 and an eye at 1 put it 0.75 of the
    // way to the eye.
    const float share = lamp.y / std::max(lamp.y + eye.y, 0.01f);
    const Vector3 mirror(Lerp(lamp.x, eye.x, share), 0.0f, Lerp(lamp.z, eye.z, share));
    const float angle = Dot((mirror - lamp).Normalised(), cone.XYZ());
    // With cone.w at 0.8, a cosine of 0.85 gives half the light and 0.9 all of it.
    return Clamp01(2.0f * (angle - cone.w) / (1.0f - cone.w));
}

} // namespace

void FrameValues::PrepareStreaks()
{
    // Streaks left over stay black, whatever their old values in `streaks`.
    std::ranges::fill(streakColours, Vector4());
    int count = 0;
    for (int i = 0; i < MostLamps && count < MostStreaks; ++i)
    {
        const Vector3 lamp = lightPlaces[i].XYZ();
        const Vector3 light = lightColours[i].XYZ();
        const Vector3 towards(lamp.x - eye.x, lamp.y + eye.y, lamp.z - eye.z); // as it hangs below water at height 0
        if (light == Vector3::Zero() || towards.x * eyeForward.x + towards.z * eyeForward.z <= 0.0f)
            continue;
        const float share = ShareOnWater(lamp, lightDirections[i], eye.XYZ());
        if (share <= 0.0f)
            continue;
        const float away = towards.Length() + 1e-3f;
        const float narrowness = 1.0f / (0.14f + 0.003f * away);
        const float shortness = 1.0f / (0.04f * away + 0.5f * towards.y);
        // The 2 is for raised water: with lamp at 3 and eye at 1 the image hangs 4 below the eye,
        // but only 2 when water stands at 1.
        streaks[count] = {towards.x * narrowness, towards.z * narrowness, away * shortness, 2.0f * shortness};
        streakColours[count++] = Vector4(light * (share / (7.0f + 0.3f * light.x)), towards.y * shortness);
    }
}

} // namespace engine

#include "engine/picture/drawing/FrameValues.h"

namespace engine
{

void FrameValues::PrepareStreaks()
{
    for (size_t i = 0; i < MostStreaks; ++i)
    {
        const Vector3 lamp = lightPlaces[i].XYZ();
        const Vector3 light = lightColours[i].XYZ();
        const Vector3 towards(lamp.x - eye.x, lamp.y + eye.y, lamp.z - eye.z); // as it hangs below water at height 0
        const float away = towards.Length() + 1e-3f;
        const float narrowness = 1.0f / (0.14f + 0.003f * away);
        const float shortness = 1.0f / (0.04f * away + 0.5f * towards.y);
        const bool isAhead = towards.x * eyeForward.x + towards.z * eyeForward.z > 0.0f;
        streaks[i] = {towards.x * narrowness, towards.z * narrowness, away * shortness, 2.0f * shortness};
        streakColours[i] = Vector4(light * (isAhead ? 1.0f / (7.0f + 0.3f * light.x) : 0.0f), towards.y * shortness);
    }
}

} // namespace engine

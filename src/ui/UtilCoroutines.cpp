/*
 * Routines for small timed effects: a scale bump and an input shield that lasts a given time.
 */
#include "ui/UtilCoroutines.h"

#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"
#include "ui/shield/RaisedShield.h"

#include <algorithm>

engine::Routine UtilCoroutines::ScaleBumpCoroutine(engine::Ref<engine::SceneObject> node, float targetScaleMultiplier,
                                                   float duration, bool repeating)
{
    const float half = duration * 0.5f;
    do
    {
        const engine::Vector3 start = node->Transform().LocalScale();
        const engine::Vector3 growth = start * targetScaleMultiplier - start;
        for (float time = 0.0f; time < duration; time += engine::Time::Delta())
        {
            // Rises to 1 at half time and falls back: with a duration of 2, both 0.5 and 1.5 give
            // 0.5. A multiplier of 1.2 then means 1.1 times the starting size.
            const float t = std::clamp(time < half ? time / half : 1.0f - (time - half) / half, 0.0f, 1.0f);
            node->Transform().SetLocalScale({start.x + growth.x * t, start.y + growth.y * t, 1.0f});
            co_await engine::EndOfFrame();
            if (!node)
                co_return;
        }
        node->Transform().SetLocalScale({start.x, start.y, 1.0f});
        // With no duration the loop above never waits, and repeating without this pause would
        // never give control back.
        if (repeating && duration <= 0.0f)
            co_await engine::NextFrame();
    } while (repeating && node);
}

engine::Routine UtilCoroutines::ActivateInputShield(float duration, bool lockShield)
{
    // Held by the routine's frame until the wait is over.
    const Utils::RaisedShield shield(lockShield);
    co_await engine::Seconds(duration);
}

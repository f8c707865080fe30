/*
 * Blends a value from start to end over the progress through a section, and draws between two such
 * values.
 */
#include "content/spawning/SectionValue.h"

#include "engine/maths/Random.h"

#include <algorithm>

float SectionValue::At(float progress) const
{
    if (end < 0.0f || start < 0.0f || progress <= 0.0f)
        return start;
    const float share = curve.HasKeys() ? curve.Evaluate(progress) : progress;
    // Without a curve, start 10, end 20 and progress 0.25 give 12.5. The clamp keeps a curve that
    // overshoots between start and end.
    return start + (end - start) * std::clamp(share, 0.0f, 1.0f);
}

float SectionRange::Draw(float progress) const
{
    const float lowest = min.At(progress);
    const float highest = max.At(progress);
    return highest < 0.0f ? lowest : engine::Random::Range(lowest, highest);
}

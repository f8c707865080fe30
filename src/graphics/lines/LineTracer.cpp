/*
 * Draws a straight line once and then fades its two ends along curves of their own, until its time
 * is up and the parent object is destroyed.
 */
#include "graphics/lines/LineTracer.h"

#include "engine/objects/Objects.h"
#include "engine/picture/LineRenderer.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <array>

void LineTracer::Describe(engine::TypeBuilder<LineTracer>& type)
{
    type.Field("m_lineRenderer", &LineTracer::m_lineRenderer)
        .Field("m_duration", &LineTracer::m_duration)
        .Field("m_startAlpha", &LineTracer::m_startAlpha)
        .Field("m_endAlpha", &LineTracer::m_endAlpha);
}

void LineTracer::Init(const engine::Vector3& start, const engine::Vector3& end)
{
    m_set = true;
    // Starting from 0 lets a second Init begin the fade afresh.
    m_timer = 0.0f;
    // In pieces, as fog is the same neither for a whole line nor evenly thicker along it.
    std::array<engine::Vector3, 13> points;
    // Dividing by 12 puts the first and last of the 13 points on the two ends, and point 6
    // halfway.
    for (size_t i = 0; i < points.size(); ++i)
        points[i] = Lerp(start, end, static_cast<float>(i) / static_cast<float>(points.size() - 1));
    m_lineRenderer->SetPoints(points);
    ApplyColours(0.0f);
}

void LineTracer::OnUpdate()
{
    if (!m_set)
        return;
    m_timer += engine::Time::Delta();
    const bool over = m_timer >= m_duration;
    if (over)
        engine::Destroy(GetObject()->Parent());
    // With a duration of 0, the first update is already over, and nothing is divided by 0.
    ApplyColours(over ? 1.0f : m_timer / m_duration);
}

void LineTracer::ApplyColours(float progress)
{
    m_lineRenderer->SetColours({1.0f, 1.0f, 1.0f, m_startAlpha.Evaluate(progress)},
                               {1.0f, 1.0f, 1.0f, m_endAlpha.Evaluate(progress)});
}

/*
 * Works out the points of a cubic curve and shifts them by noise that changes with the level's
 * time. A Span fixes ends, handles, phase and time once, so all points taken from it belong to the
 * same moment.
 */
#include "graphics/lines/WaveringLine.h"

#include "engine/maths/Numbers.h"
#include "engine/objects/Transform.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::Vector3;

void WaveringLine::Describe(engine::TypeBuilder<WaveringLine>& type)
{
    using Self = WaveringLine;
    type.Field("DispertionPointAmount", &Self::DispertionPointAmount)
        .Field("DispertionDensityPerUnit", &Self::DispertionDensityPerUnit)
        .Field("MaxOffset", &Self::MaxOffset)
        .Field("Pivot0ZOff", &Self::Pivot0ZOff)
        .Field("Pivot1ZOff", &Self::Pivot1ZOff);
}

// The handles are turned by the frame's rotation. Points go by whole metres up to the limit: at 2
// to the metre and at most 20, a length of 3.8 gives 2 * 3 = 6.
WaveringLine::Span::Span(const WaveringLine& line, const engine::Transform& frame, const Vector3& from,
                         const Vector3& to)
    : m_from(from), m_firstPivot(from + frame.Rotation() * Vector3(0.0f, 0.0f, (to.z - from.z) * line.Pivot0ZOff)),
      m_secondPivot(from + frame.Rotation() * Vector3((to.x - from.x) * 0.5f, 0.0f, (to.z - from.z) * line.Pivot1ZOff)),
      m_to(to), m_maxOffset(line.MaxOffset), m_phase(frame.Position().z), m_time(engine::Time::Level()),
      m_pointCount(std::min(line.DispertionPointAmount,
                            line.DispertionDensityPerUnit * static_cast<int>(engine::Distance(from, to))))
{}

Vector3 WaveringLine::Span::PointAt(float t, float amplitude) const
{
    const float u = 1.0f - t;
    const Vector3 onCurve = m_from * (u * u * u) + m_firstPivot * (3.0f * u * u * t) +
                            m_secondPivot * (3.0f * u * t * t) + m_to * (t * t * t);
    // Taking off a half lets the waves swing to both sides of the curve.
    const float aside = engine::PerlinNoise(m_phase + t, m_time) - 0.5f;
    const float up = engine::PerlinNoise(t - m_phase, m_time) - 0.5f;
    // The amplitude leaves z alone, so that shift stays even at amplitude 0.
    return onCurve + Vector3(aside * amplitude, up * amplitude, 1.0f) * m_maxOffset;
}

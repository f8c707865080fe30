#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"
#include "engine/types/Type.h"

namespace engine
{
class Transform;
}

/// The shape of a beam or an arc: a curve that sets out straight ahead, bends over to its end, and wavers with time.
struct WaveringLine
{
    ENGINE_RECORD(WaveringLine)

    /// The line between two points in this frame.
    class Span
    {
    public:
        /// `frame` says where ahead is; its place along the run moves the waves.
        Span(const WaveringLine& line, const engine::Transform& frame, const engine::Vector3& from,
             const engine::Vector3& to);

        /// By whole metres: a shorter line has none.
        int PointCount() const { return m_pointCount; }
        /// `t` runs from 0 to 1; `amplitude` multiplies the waves.
        engine::Vector3 PointAt(float t, float amplitude) const;

    private:
        engine::Vector3 m_from, m_firstPivot, m_secondPivot, m_to;
        engine::Vector3 m_maxOffset;
        float m_phase;
        float m_time; // seconds
        int m_pointCount;
    };

    int DispertionPointAmount = 0;    // at most
    int DispertionDensityPerUnit = 0; // points to the metre
    engine::Vector3 MaxOffset;        // metres: of the waves aside and up; z shifts the whole line
    float Pivot0ZOff = 0.0f;          // where the curve's two handles lie, as shares of its depth
    float Pivot1ZOff = 0.0f;
};

#pragma once

#include "engine/maths/Curve.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Component.h"

namespace engine
{
class LineRenderer;
}

/// The trail of one bullet: a line that fades, and then takes the object above it along.
class LineTracer : public engine::Component
{
    ENGINE_TYPE(LineTracer, engine::Component)

public:
    void Init(const engine::Vector3& start, const engine::Vector3& end);

protected:
    void OnUpdate() override;

private:
    void ApplyColours(float progress);

    engine::Ref<engine::LineRenderer> m_lineRenderer;
    float m_duration = 0.0f;    // seconds
    engine::Curve m_startAlpha; // over the duration, from 0 to 1
    engine::Curve m_endAlpha;

    bool m_set = false;
    float m_timer = 0.0f; // seconds
};

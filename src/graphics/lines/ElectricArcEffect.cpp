/*
 * Draws a wavering line between two objects, shaped by WaveringLine. Activate only notes the two
 * ends; each late update then reads their places and sets all points of the line anew, or none
 * when an end is gone or the origin is inactive.
 */
#include "graphics/lines/ElectricArcEffect.h"

#include "engine/objects/SceneObject.h"
#include "engine/picture/LineRenderer.h"
#include "engine/types/TypeBuilder.h"

void ElectricArcEffect::Describe(engine::TypeBuilder<ElectricArcEffect>& type)
{
    using Self = ElectricArcEffect;
    type.Field("m_lineRenderer", &Self::m_lineRenderer)
        .Field("m_line", &Self::m_line)
        .Field("m_noiseAmplificationCurve", &Self::m_noiseAmplificationCurve);
}

// Drops what an earlier use left behind: nothing is drawn until the next Activate.
void ElectricArcEffect::OnEnable()
{
    m_beamsActive = false;
    m_lineRenderer->SetPointCount(0);
}

void ElectricArcEffect::Activate(engine::SceneObject& origin, engine::SceneObject& target)
{
    m_beamsActive = true;
    // The depth of this place sets the phase of the waves; the line itself starts at the origin's
    // current place.
    Transform().SetPosition(origin.Transform().Position());
    m_origin = &origin;
    m_target = &target;
}

void ElectricArcEffect::OnLateUpdate()
{
    // One that goes back to its pool would take its end along, far below the ground.
    if (!m_beamsActive || !m_origin || !m_target || !m_origin->ActiveInHierarchy())
    {
        m_lineRenderer->SetPointCount(0);
        return;
    }
    const WaveringLine::Span span(m_line, Transform(), m_origin->Transform().Position(),
                                  m_target->Transform().Position());
    m_lineRenderer->SetPointCount(span.PointCount());
    for (int index = 0; index < span.PointCount(); ++index)
    {
        const float t = static_cast<float>(index) / static_cast<float>(span.PointCount());
        m_lineRenderer->SetPoint(index, span.PointAt(t, m_noiseAmplificationCurve.Evaluate(t)));
    }
}

#pragma once

#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"
#include "graphics/lines/WaveringLine.h"

namespace engine
{
class LineRenderer;
}

/// A spark that stands between two objects, wherever they go, until it is switched off.
class ElectricArcEffect : public engine::Component
{
    ENGINE_TYPE(ElectricArcEffect, engine::Component)

public:
    void Activate(engine::SceneObject& origin, engine::SceneObject& target);
    bool BeamsActive() const { return m_beamsActive; }
    engine::SceneObject* Target() const { return m_target.get(); }

protected:
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    engine::Ref<engine::LineRenderer> m_lineRenderer;
    WaveringLine m_line;
    engine::Curve m_noiseAmplificationCurve = engine::Curve::Linear(0.0f, 1.0f, 1.0f, 0.0f); // from origin to target

    engine::Ref<engine::SceneObject> m_origin;
    engine::Ref<engine::SceneObject> m_target;
    bool m_beamsActive = false;
};

#pragma once

#include "engine/objects/Component.h"

/// On a splatter of blood: it stays at its wound for a moment, larger the worse the hit was.
class BloodBehaviour : public engine::Component
{
    ENGINE_TYPE(BloodBehaviour, engine::Component)

public:
    void SetBehaviours(engine::SceneObject* origin, bool fatal, bool criticalHit);

protected:
    void OnUpdate() override;

private:
    float nonFatalSplatterSize = 0.008f; // scales
    float fatalSplatterSize = 0.015f;
    float critSplatterIncreaseFactor = 2.0f; // of fatal hits
    float minRotateFatal = -10.0f;           // degrees of roll
    float maxRotateFatal = 40.0f;
    float minRotateNonFatal = -10.0f;
    float maxRotateNonFatal = 40.0f;

    engine::Ref<engine::SceneObject> m_wound; // none until it is set
};

#pragma once

#include "engine/objects/Component.h"

class CompanionBehaviour;

/// What lies close ahead of a companion: it leaps over it, or dodges. On the object of the sphere that feels it.
class CompanionForwardCollisionHandler : public engine::Component
{
    ENGINE_TYPE(CompanionForwardCollisionHandler, engine::Component)

protected:
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;

private:
    bool MustLeapNow(const engine::Collider& obstacle) const;

    engine::Ref<CompanionBehaviour> m_companionBehaviour;
    float m_landing = 0.0f; // when its last leap ends, in seconds of the level
};

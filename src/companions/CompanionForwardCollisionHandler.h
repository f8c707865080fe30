#pragma once

#include "engine/objects/Component.h"

class CompanionBehaviour;

/// What lies close ahead of a companion: it leaps over it, or dodges. On the object of the sphere that feels it.
class CompanionForwardCollisionHandler : public engine::Component
{
    ENGINE_TYPE(CompanionForwardCollisionHandler, engine::Component)

protected:
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Ref<CompanionBehaviour> m_companionBehaviour;
};

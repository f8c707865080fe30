#pragma once

#include "engine/objects/Component.h"

#include <vector>

class ZombieBehaviour;

/// Beside a trigger: knows which of the dead are inside it.
class ZombieTrigger : public engine::Component
{
    ENGINE_TYPE(ZombieTrigger, engine::Component)

public:
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    void OnDisable() override;

    const std::vector<engine::Ref<ZombieBehaviour>>& Inside();
    /// Not called for whoever is switched off in there.
    virtual void OnLeft(ZombieBehaviour&) {}

private:
    std::vector<engine::Ref<ZombieBehaviour>> m_inside;
};

#pragma once

#include "engine/events/Binding.h"
#include "game/pools/PoolGameObjectBehaviour.h"

/// Makes something happen once, each time its prop is put up, if chance will have it.
class EventTrigger : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(EventTrigger, PoolGameObjectBehaviour)

public:
    float TriggerChance() const { return m_triggerChance; }
    void SetTriggerChance(float chance) { m_triggerChance = chance; }

    void OnActivated() override;
    /// Chance is with it.
    virtual void Init() {}
    virtual void Trigger();
    void Disable() { SetEnabled(false); }

protected:
    void OnUpdate() override;

private:
    float m_triggerChance = 1.0f;
    engine::BindingList m_event;
    bool m_initialised = false;
};

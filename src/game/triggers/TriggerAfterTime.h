#pragma once

#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

/// Makes something happen after a while.
class TriggerAfterTime : public engine::Component
{
    ENGINE_TYPE(TriggerAfterTime, engine::Component)

public:
    /// Also while it runs already: then it begins anew.
    void StartTimer() { m_triggerTimer = m_secondsUntilTrigger; }

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    float m_secondsUntilTrigger = 0.0f;
    float m_triggerTimer = -1.0f; // −1 when it doesn't run
    engine::BindingList m_event;
    bool m_startTimerOnAwake = false;
};

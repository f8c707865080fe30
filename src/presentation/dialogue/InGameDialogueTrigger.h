#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>

/// A place at which the squad has something to say. On a trigger volume.
class InGameDialogueTrigger : public engine::Component
{
    ENGINE_TYPE(InGameDialogueTrigger, engine::Component)

public:
    static inline engine::Event<const std::string&> OnEventFired;

protected:
    void OnTriggerEnter(engine::Collider&) override { OnEventFired.Raise(m_audioEventID); }

private:
    std::string m_audioEventID; // of the line
};

#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <string>

/// Does something to an object whenever somebody enters its volume.
class TriggerBehaviour : public engine::Component
{
    ENGINE_TYPE(TriggerBehaviour, engine::Component)

public:
    enum class TRIGGER_ACTION : int32_t
    {
        ENABLE,
        DISABLE,
        SEND_MESSAGE, // calls a method on all of its components
    };
    ENUM_NAMES_IN_CLASS(TRIGGER_ACTION, ENABLE, DISABLE, SEND_MESSAGE)

    void OnTriggerEnter(engine::Collider& other) override;

private:
    TRIGGER_ACTION m_triggerAction = TRIGGER_ACTION::DISABLE;
    engine::Ref<engine::SceneObject> m_targetObject;
    bool m_tagSpecific = false;
    std::string m_triggerTag; // of those who count, if only some do
    std::string m_message;    // the method
};

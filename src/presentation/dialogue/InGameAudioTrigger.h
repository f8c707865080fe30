#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "presentation/dialogue/InGameAudioTriggerData.h"

/// A place of the level at which somebody says something. On a trigger volume.
class InGameAudioTrigger : public engine::Component
{
    ENGINE_TYPE(InGameAudioTrigger, engine::Component)

public:
    /// The player ran into one.
    static inline engine::Event<const InGameAudioTrigger&> OnTrigger;

    InGameAudioTriggerData m_data;

protected:
    void OnTriggerEnter(engine::Collider& other) override;
};

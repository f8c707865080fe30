#pragma once

#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

/// Makes something happen once the player has passed it.
class IsBehindPlayerTrigger : public engine::Component
{
    ENGINE_TYPE(IsBehindPlayerTrigger, engine::Component)

protected:
    void OnUpdate() override;

private:
    bool m_isAhead = false; // not while its prop waits behind the road to be put up
    engine::BindingList m_onBehindPlayerEvent;
};

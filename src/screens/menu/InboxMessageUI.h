#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"
#include "liveops/inbox/InboxMessage.h"
#include "text/SmartText.h"

#include <memory>

class SettingsOverlay;

/// One message of the inbox. It shows only its title yet.
STAND_IN class InboxMessageUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(InboxMessageUI, engine::Component)

public:
    void Init(const std::shared_ptr<InboxMessage>& message, [[maybe_unused]] SettingsOverlay& overlay)
    {
        GetObject()->GetComponentInChildren<SmartText>()->SetText(message->Title);
    }
};

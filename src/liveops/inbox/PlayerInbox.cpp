#include "liveops/inbox/PlayerInbox.h"

#include "game/GameContext.h"
#include "liveops/inbox/InboxMessage.h"
#include "profile/PlayerProfile.h"

PlayerInbox::Messages PlayerInbox::GetMessagesByType(int type) const
{
    Messages messages = m_messages;
    std::erase_if(messages, [&](const auto& message) { return message->Type != type; });
    return messages;
}

void PlayerInbox::SaveMessageMeta()
{
    GameContext::Instance()->PlayerProfile->Flush();
}

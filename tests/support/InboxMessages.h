#pragma once

#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/Message.h"

#include <string>

/// Fills the player's inbox without a backend.
namespace InboxMessages
{

constexpr int Announcement = 9;        // for everybody
constexpr int64_t FarOff = 4102444800; // seconds since 1970

/// It lasts so many seconds longer than the shortest.
inline Brenzo::Orbalt::Services::MessagePtr Make(int type, int64_t expiryTime, Brenzo::Core::JsonMap data)
{
    const auto message = std::make_shared<Brenzo::Orbalt::Services::Message>();
    static int messages = 0;
    message->GUID = "message " + std::to_string(++messages);
    message->Type = type;
    message->ExpiryTime = FarOff + expiryTime;
    message->Data = std::move(data);
    return message;
}

inline void Show(const Brenzo::Orbalt::Services::MessageList& messages)
{
    GameContext::Instance()->OnlineServiceManager->PlayerInbox().RefreshInboxMessages(messages);
}

/// So many that nobody has seen.
inline void ShowUnseen(int count)
{
    Brenzo::Orbalt::Services::MessageList messages;
    for (int i = 0; i < count; ++i)
        messages.push_back(Make(Announcement, i + 1, {{"text", "unseen"}}));
    Show(messages);
}

} // namespace InboxMessages

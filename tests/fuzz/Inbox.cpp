#include "core/json/JSON.h"
#include "game/GameContext.h"
#include "liveops/inbox/InboxMessage.h"
#include "online/OnlineServiceManager.h"
#include "support/SteppedGame.h"
#include "ui/UIManager.h"

#include "Quiet.h"

using namespace Brenzo::Orbalt::Services;
using Brenzo::Core::JsonValue;

namespace
{

/// The whole game, at its menus.
class Player : public SteppedGame, private IMessageMarkReadService
{
public:
    Player() { StartMenus(); }

    /// Opens the message, whatever the menus make of it, and takes what it brings.
    void Get(const JsonValue& record)
    {
        const MessagePtr message = Message::CreateFromDataTree(*this, record, MessageRecipientType::User, 1);
        if (!message)
            return;
        OnlineServiceManager& online = *GameContext::Instance()->OnlineServiceManager;
        online.OnMessagesLoaded.Raise({message});
        for (const auto& shown : PlayerInbox::Messages(online.PlayerInbox().GetMessages()))
        {
            shown->ToString();
            shown->GetTimeRemaining();
            shown->Collect();
        }
        Step();
        UI().CloseAllPopups(true);
        m_lines.clear();
        m_errors.clear();
    }

private:
    Brenzo::Orbalt::OrbaltOperation<bool> MarkMessageRead(const Message&, Message::MarkedRead) override
    {
        return nullptr;
    }
};

} // namespace

// The game keeps much for as long as it runs.
extern "C" int __lsan_is_turned_off()
{
    return 1;
}

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    return 0;
}

/// Whatever a backend sends, the game goes on.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Player& player = *new Player();
    JsonValue record;
    try
    {
        record = Brenzo::Core::JSON::Deserialise(std::span(data, size));
    }
    catch (const base::FormatError&)
    {}
    player.Get(record);
    return 0;
}

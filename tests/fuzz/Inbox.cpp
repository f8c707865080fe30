#include "game/GameContext.h"
#include "liveops/inbox/InboxMessage.h"
#include "online/OnlineServiceManager.h"
#include "ui/UIManager.h"

#include "WholeGame.h"

using namespace Brenzo::Orbalt::Services;
using Brenzo::Core::JsonValue;

namespace
{

class Player : public fuzz::Player, private IMessageMarkReadService
{
public:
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
        ForgetLog();
    }

private:
    Brenzo::Orbalt::OrbaltOperation<bool> MarkMessageRead(const Message&, Message::MarkedRead) override
    {
        return nullptr;
    }
};

} // namespace

/// Whatever a backend sends, the game goes on.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Player& player = *new Player();
    player.Get(fuzz::ReadJson(data, size));
    return 0;
}

#pragma once

#include "online/orbalt/services/Message.h"
#include "online/orbalt/services/PlayerService.h"

#include <functional>
#include <string>

namespace Brenzo::Orbalt::Services
{

/// Title and text of a notification, and where it leads. Sent only with both texts.
struct PushTexts
{
    void AddTo(Request& request) const;

    std::string title;
    std::string message;
    std::string deepLink;
};

/// What the backend's inbox and its first version have in common: how they are asked.
class InboxService : public PlayerService, public IMessageMarkReadService
{
public:
    using Refreshed = std::function<void(bool success)>;
    using Sent = std::function<void(bool success, int64_t userId)>;

protected:
    OrbaltOperation<bool> Refresh(const std::string& path, Refreshed callback);
    /// After a failed refresh the messages stay.
    virtual void TakeMessages(const Core::JsonMap& reply) = 0;

    OrbaltOperation<bool> SendMarkRead(const std::string& path, const Message& message, Message::MarkedRead callback);
    OrbaltOperation<bool> SendMessage(const std::string& path, int64_t userId, Core::JsonMap arguments,
                                      const PushTexts& push, Sent callback);

    int64_t CurrentUserID() const; // 0: nobody

private:
    OrbaltOperation<bool> Send(const std::shared_ptr<Request>& request, Refreshed callback);
};

} // namespace Brenzo::Orbalt::Services

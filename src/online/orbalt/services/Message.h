#pragma once

#include "base/Enum.h"
#include "online/orbalt/AsyncOrbaltOperation.h"
#include "online/orbalt/PayloadDescription.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Brenzo::Orbalt::Services
{

class IMessageMarkReadService;

enum class MessageRecipientType : int32_t
{
    App, // everybody
    User,
    Alliance,
};
ENUM_NAMES(MessageRecipientType, App, User, Alliance)

/// Kinds that all games know; each has others of its own.
struct MessageTypes
{
    static constexpr int32_t MessageTypeBackground = 0;
    static constexpr int32_t MessageTypeInbox = 1;
    static constexpr int32_t MessageTypePopup = 2;
    static constexpr int32_t MessageTypeFullScreen = 3;
    static constexpr int32_t MessageTypeSale = 10;
    static constexpr int32_t MessageTypeStore = 11;
    static constexpr int32_t MessageTypeCatalogue = 12;
    static constexpr int32_t MessageTypeCustom = 100;
};

/// A message of the backend's inbox.
class Message : public std::enable_shared_from_this<Message>
{
public:
    using MarkedRead = std::function<void(bool success, int32_t messageId, MessageRecipientType recipient)>;

    /// None without a GUID and a type.
    static std::shared_ptr<Message> CreateFromDataTree(IMessageMarkReadService& service, const Core::JsonValue& element,
                                                       MessageRecipientType recipientType, int64_t recipientId);
    /// As the first version of the inbox wrote them.
    static std::shared_ptr<Message> CreateFromDataTree(IMessageMarkReadService& service, const Core::JsonValue& element,
                                                       int64_t currentUserId);

    /// At once here, and then with the backend. None when the backend does not keep that for such a message.
    OrbaltOperation<bool> MarkMessageRead(const MarkedRead& callback);
    OrbaltOperation<bool> MarkMessageRead(const std::function<void(bool success, int32_t messageId)>& callback);

    int32_t UserMessageID() const { return TypedMessageID; }
    bool IsUserMessage() const { return RecipientType == MessageRecipientType::User; }
    bool LinkedToEvent() const { return EventID > 0; }
    std::string ToString() const;

    std::string GUID;
    int32_t TypedMessageID = -1; // among those of its kind of recipient
    int32_t Type = 0;
    int64_t ExpiryTime = 0; // seconds since 1970; 0: never
    std::optional<Orbalt::PayloadDescription> PayloadDescription;
    std::optional<Core::JsonMap> Data;
    std::vector<Core::JsonMap> LocalisationList;
    bool IsRead = false;
    MessageRecipientType RecipientType = MessageRecipientType::App;
    int32_t EventID = 0;     // 0: none
    int64_t RecipientID = 0; // 0 when it is for everybody

private:
    static std::shared_ptr<Message> ReadCommon(IMessageMarkReadService& service, const Core::JsonMap& record);

    IMessageMarkReadService* m_messagingService = nullptr; // lives as long as the game
};

using MessagePtr = std::shared_ptr<Message>;
using MessageList = std::vector<MessagePtr>;

/// Tells the backend that a message was read.
class IMessageMarkReadService
{
public:
    virtual ~IMessageMarkReadService() = default;
    virtual OrbaltOperation<bool> MarkMessageRead(const Message& message, Message::MarkedRead callback) = 0;
};

} // namespace Brenzo::Orbalt::Services

#include "online/orbalt/services/Message.h"

#include "base/Format.h"
#include "online/orbalt/Helpers.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonMap;
using Core::JsonValue;
using Helpers::TryGetTypedValue;

MessagePtr Message::ReadCommon(IMessageMarkReadService& service, const JsonMap& record)
{
    const auto* guid = TryGetTypedValue<std::string>(record, "guid");
    const auto type = TryGetTypedValue<int32_t>(record, "type");
    if (!guid || !type)
        return nullptr;
    auto message = std::make_shared<Message>();
    message->m_messagingService = &service;
    message->GUID = *guid;
    message->Type = *type;
    message->ExpiryTime = TryGetTypedValue<int64_t>(record, "expires").value_or(0);
    if (const auto* data = TryGetTypedValue<JsonMap>(record, "data"))
        message->Data = *data;
    if (const auto* payload = TryGetTypedValue<JsonMap>(record, "payload"))
        message->PayloadDescription = Orbalt::PayloadDescription::CreateFromDataTree(*payload);
    return message;
}

MessagePtr Message::CreateFromDataTree(IMessageMarkReadService& service, const JsonValue& element,
                                       MessageRecipientType recipientType, int64_t recipientId)
{
    const auto* record = element.As<JsonMap>();
    const MessagePtr message = record ? ReadCommon(service, *record) : nullptr;
    if (!message)
        return nullptr;
    message->TypedMessageID = TryGetTypedValue<int32_t>(*record, "id").value_or(-1);
    message->EventID = TryGetTypedValue<int32_t>(*record, "event_id").value_or(0);
    message->RecipientType = recipientType;
    message->RecipientID = recipientType == MessageRecipientType::Alliance
                               ? TryGetTypedValue<int64_t>(*record, "alliance_id").value_or(0)
                               : recipientId;
    if (const auto* entries = TryGetTypedValue<Core::JsonList>(*record, "localisation"))
        for (const JsonValue& entry : *entries)
            if (const auto* texts = entry.As<JsonMap>())
                message->LocalisationList.push_back(*texts);
    return message;
}

MessagePtr Message::CreateFromDataTree(IMessageMarkReadService& service, const JsonValue& element,
                                       int64_t currentUserId)
{
    const auto* record = element.As<JsonMap>();
    const MessagePtr message = record ? ReadCommon(service, *record) : nullptr;
    if (!message)
        return nullptr;
    message->TypedMessageID = TryGetTypedValue<int32_t>(*record, "msg_id").value_or(-1);
    const bool* isRead = TryGetTypedValue<bool>(*record, "read");
    message->IsRead = isRead && *isRead;
    if (message->TypedMessageID > 0)
    {
        message->RecipientType = MessageRecipientType::User;
        message->RecipientID = currentUserId;
    }
    return message;
}

OrbaltOperation<bool> Message::MarkMessageRead(const MarkedRead& callback)
{
    IsRead = true;
    return m_messagingService->MarkMessageRead(*this, callback);
}

OrbaltOperation<bool> Message::MarkMessageRead(const std::function<void(bool, int32_t)>& callback)
{
    return MarkMessageRead([callback](bool success, int32_t messageId, MessageRecipientType) {
        if (callback)
            callback(success, messageId);
    });
}

std::string Message::ToString() const
{
    return base::Format("[Message: GUID={0}, TypedMessageID={1}, RecipientType={2}, Type={3}, ExpiryTime={4}, "
                        "PayloadDescription={5}, IsRead={6}, RecipientID={7}]",
                        GUID, TypedMessageID, RecipientType, Type, ExpiryTime,
                        PayloadDescription ? PayloadDescription->ToString() : std::string(), IsRead, RecipientID);
}

} // namespace Brenzo::Orbalt::Services

/*
 * Looks up the notifications and link targets that are defined as data. The Describe methods name
 * the fields for the engine, the texts come from the localisation by string ID, and both lookups
 * search their lists from the front, so the first of several equal entries wins. Results point
 * into those lists and stay valid only while the lists are unchanged.
 */
#include "platform/notifications/NotificationDatabase.h"

#include "core/log/Log2.h"
#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"

#include <algorithm>

// The engine knows the fields by these texts, so renaming one also changes the name under which
// its data is found.
void NotificationDatabase::NotificationData::Describe(engine::TypeBuilder<NotificationData>& type)
{
    type.Field("m_enabled", &NotificationData::m_enabled)
        .Field("m_id", &NotificationData::m_id)
        .Field("m_stack", &NotificationData::m_stack)
        .Field("m_priority", &NotificationData::m_priority)
        .Field("m_stringId", &NotificationData::m_stringId)
        .Field("m_channel", &NotificationData::m_channel)
        .Field("m_deepLink", &NotificationData::m_deepLink);
}

void NotificationDatabase::NotificationDefinition::Describe(engine::TypeBuilder<NotificationDefinition>& type)
{
    type.Field("m_notificationType", &NotificationDefinition::m_notificationType)
        .Field("m_data", &NotificationDefinition::m_data);
}

void NotificationDatabase::ReEngageDefition::Describe(engine::TypeBuilder<ReEngageDefition>& type)
{
    type.Field("m_daysGone", &ReEngageDefition::m_daysGone)
        .Field("m_ShowAfterFinalComplete", &ReEngageDefition::m_ShowAfterFinalComplete)
        .Field("m_data", &ReEngageDefition::m_data);
}

// The spelling of these names is part of the data as well, so keep it even where it looks odd.
void NotificationDatabase::Describe(engine::TypeBuilder<NotificationDatabase>& type)
{
    type.Field("m_notificationDefintions", &NotificationDatabase::m_notificationDefintions)
        .Field("m_reEngagementDefinitions", &NotificationDatabase::m_reEngagementDefinitions)
        .Field("m_deepLinkDefinitions", &NotificationDatabase::m_deepLinkDefinitions);
}

std::string NotificationDatabase::NotificationData::Title() const
{
    // The database stores no finished text: a string ID of "VIP" asks for "VIP_TITLE" here and for
    // "VIP_DESC" in Description. The translation is looked up at each call.
    return Localisation::TranslateWithParameter(m_stringId + "_TITLE", "", "");
}

std::string NotificationDatabase::NotificationData::Description() const
{
    return Localisation::TranslateWithParameter(m_stringId + "_DESC", "", "");
}

const NotificationDatabase::NotificationData* NotificationDatabase::GetNotificationDefintion(
    NotificationType type) const
{
    // Entries with m_enabled false are found too, so the caller has to check that flag.
    const auto found = std::ranges::find(m_notificationDefintions, type, &NotificationDefinition::m_notificationType);
    return found != m_notificationDefintions.end() ? &found->m_data : nullptr;
}

NotificationDatabase::Link NotificationDatabase::DeepLinkDefinitionFromUrl(std::string_view link) const
{
    // Only one slash is dropped, so "/weapons" and "weapons" lead to the same place.
    if (link.starts_with('/'))
        link.remove_prefix(1);
    // The first underscore ends the key, so no m_urlSuffix with an underscore can ever match. In
    // "weapons_from_mail" it is at 7, which leaves "weapons" as the key and keeps the second
    // underscore in the rest.
    const size_t end = link.find('_');
    // Without an underscore, end is npos and substr takes the whole link as the key.
    const std::string_view key = link.substr(0, end);
    Link read;
    if (end != std::string_view::npos)
        read.excessData = link.substr(end + 1);
    // A link without a place is no error and is not logged. "/_mail" comes back with no definition
    // but still with "mail" for analytics.
    if (key.empty())
        return read;
    const auto found = std::ranges::find(m_deepLinkDefinitions, key, &DeepLinkDefinition::m_urlSuffix);
    // An unknown key is logged and leaves the definition null, so callers must test it; the excess
    // data is returned all the same.
    if (found != m_deepLinkDefinitions.end())
        read.definition = &*found;
    else
        Log2::Log(LogLevel::Error, Log2::Notifications, "Deep link notification url not defined: " + std::string(key));
    return read;
}

#include "platform/NotificationsManager.h"

#include "base/Sort.h"
#include "content/Definitions.h"
#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log2.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/GameClock.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/armory/ArmoryNotificationManager.h"
#include "text/Localisation.h"
#include "weapons/WeaponQueries.h"

#include <map>

using Brenzo::Notifications::LocalNotifications;
using NotificationType = NotificationDatabase::NotificationType;

namespace
{

void Note(const std::string& message)
{
    Log2::Log(LogLevel::Info, Log2::Notifications, "NotificationsManager: " + message);
}

/// "coldmile://game/weapons" has the path "/weapons". What is no whole address has none.
std::optional<std::string> PathOf(std::string_view address)
{
    const size_t host = address.find("://");
    if (host == std::string_view::npos || host == 0)
        return std::nullopt;
    const size_t path = address.find_first_of("/?#", host + 3);
    if (path == std::string_view::npos || address[path] != '/')
        return "/";
    return std::string(address.substr(path, address.find_first_of("?#", path) - path));
}

} // namespace

void NotificationsManager::Describe(engine::TypeBuilder<NotificationsManager>& type)
{
    type.Field("m_notificationData", &NotificationsManager::m_notificationData)
        .Method("OnVideoLaunched", &NotificationsManager::OnVideoLaunched)
        .Method("OnNotificationsRegistered", &NotificationsManager::OnNotificationsRegistered)
        .Method("OnOpenURL", &NotificationsManager::OnOpenURL);
}

void NotificationsManager::OnCreate()
{
    m_hasRegistered = true;
    if (Android::Bridge* phone = Android::Bridge::Current())
        phone->CurrentActivity()->Call("SetKrellObject", GetObject()->Name());
    m_deepLinkManager = GetComponent<DeepLinkNotificationsManager>();
}

void NotificationsManager::OnAppPause(bool paused)
{
    if (paused)
        RefreshNotifications();
    else
        ClearNotifications();
}

bool NotificationsManager::ShouldSendNotifications() const
{
    const auto game = GameContext::Instance();
    const bool isRegistered =
        m_hasRegistered ||
        (game && game->PlayerProfile && game->PlayerProfile->GetValue(ProfileKeys::NotificationsEnabled).ToBoolean());
    return isRegistered && m_notificationsEnabled;
}

void NotificationsManager::OnNotificationsRegistered(std::string)
{
    Note("OnNotificationsRegistered");
    m_hasRegistered = true;
    ClearNotifications();
}

void NotificationsManager::OnOpenURL(std::string url)
{
    engine::Log::Plain("Got url:" + url);
    NotificationLinksReceived.push_back(url);
    if (m_deepLinkManager)
        m_deepLinkManager->DeepLinkFromUrl(url);
}

void NotificationsManager::ClearNotifications()
{
    Note("ClearNotifications");
    if (!ShouldSendNotifications())
        return Note("Notifications not registered");
    m_sentNotifications = false;
    LocalNotifications::Instance().CancelAllNotifications();
    for (const auto type :
         {NotificationType::IVILockbox, NotificationType::PartsLockbox, NotificationType::WeaponBuilds,
          NotificationType::VipReward, NotificationType::DailyMode, NotificationType::CompanionLockbox})
        CancelNotification(type);
    Note("Post Cancelation");
    if (m_notificationData)
        for (const auto& reminder : m_notificationData->m_reEngagementDefinitions)
            LocalNotifications::Instance().CancelNotification(reminder.m_data.m_id);
    LocalNotifications::Instance().SetApplicationIconBadgeNumber(0);
}

void NotificationsManager::CancelNotification(NotificationType type) const
{
    const auto* data = m_notificationData ? m_notificationData->GetNotificationDefintion(type) : nullptr;
    if (!data)
        return;
    Note("CancelNotification - " + std::to_string(data->m_id));
    LocalNotifications::Instance().CancelNotification(data->m_id);
}

void NotificationsManager::RefreshNotifications()
{
    Note("RefreshNotifications");
    if (!ShouldSendNotifications())
        return Note("RefreshNotifications - not registored");
    if (m_sentNotifications)
        ClearNotifications();
    m_sentNotifications = true;

    std::map<int, int> priorities; // by stack
    for (const PendingNotification& pending : GetPendingNotifications())
    {
        if (pending.HasPriority())
        {
            const auto [stack, isNew] = priorities.try_emplace(pending.Stack, pending.Priority);
            if (stack->second > pending.Priority)
                continue;
            stack->second = pending.Priority;
        }
        const auto& notification = pending.Notification;
        Note("ScheduleNotification " + notification.Title + " " + notification.ScheduledTime.ToString());
        LocalNotifications::Instance().ScheduleNotification(notification);
    }
}

std::vector<NotificationsManager::PendingNotification> NotificationsManager::GetPendingNotifications() const
{
    std::vector<PendingNotification> pending;
    const auto game = GameContext::Instance();
    if (!m_notificationData || !game || !game->PlayerProfile)
        return pending;
    GetPendingWeaponBuildNotification(pending);
    GetPendingReEngagementNotifications(pending);
    GetPendingDailyModeNotifications(pending);
    base::StableSort(pending, [](const PendingNotification& a, const PendingNotification& b) {
        return a.Notification.ScheduledTime < b.Notification.ScheduledTime;
    });
    return pending;
}

void NotificationsManager::GetPendingWeaponBuildNotification(std::vector<PendingNotification>& pending) const
{
    const auto* data = m_notificationData->GetNotificationDefintion(NotificationType::WeaponBuilds);
    if (!data || !data->m_enabled)
        return;
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
    {
        if (!ArmoryNotificationManager::ShouldShowWeaponNotification(*weapon, profile, true))
            continue;
        PendingNotification& ready =
            pending.emplace_back(PrepareLocalNotification(*data, engine::Time::Now().AddSeconds(10)));
        ready.Notification.Message = Localisation::TranslateWithParameter(
            data->m_stringId + "_DESC", Utils::GetWeaponTitle(weapon->m_weaponIndex),
            Localisation::Translate(WeaponDefinition::GetClassString(weapon->m_class)));
        return;
    }
}

void NotificationsManager::GetPendingReEngagementNotifications(std::vector<PendingNotification>& pending) const
{
    const bool isAllWon = GameContext::Instance()->PlayerProfile->IsFinalCompleted();
    for (const auto& reminder : m_notificationData->m_reEngagementDefinitions)
        if (!isAllWon || reminder.m_ShowAfterFinalComplete)
            pending.push_back(
                PrepareLocalNotification(reminder.m_data, engine::Time::Now().AddDays(reminder.m_daysGone)));
}

void NotificationsManager::GetPendingDailyModeNotifications(std::vector<PendingNotification>& pending) const
{
    const GameContext& game = *GameContext::Instance();
    const auto* data = m_notificationData->GetNotificationDefintion(NotificationType::DailyMode);
    if (!data ||
        Utils::GetServerTimeReliablityState() != Brenzo::Orbalt::Services::TimeService::Reliability::TimeReliable ||
        !game.PlayerProfile->GetValue(ProfileKeys::DailyModeFirstDaySeen).ToBoolean())
        return;
    const auto* days = game.BalancingManager->DailyModeDefinitions();
    if (!days || days->ActiveDailyMissions().empty())
        return;
    const auto tomorrow = static_cast<size_t>(Utils::GetCurrentDay() + 1) % days->ActiveDailyMissions().size();
    const auto* header = Utils::GetLevelHeader(days->ActiveDailyMissions()[tomorrow]->m_stageHeaderName);
    const WeaponDefinition* weapon = header ? Utils::GetWeaponDefinitionFromName(header->m_weaponSlots[0]) : nullptr;
    if (!weapon)
        return;
    const base::DateTime endOfDay = engine::Time::Now().AddSeconds(Utils::GetTimeUntilNextDay());
    PendingNotification& daily = pending.emplace_back(PrepareLocalNotification(*data, endOfDay));
    daily.Notification.Message =
        Localisation::TranslateWithParameter(data->m_stringId + "_DESC", Utils::GetWeaponTitle(weapon->m_weaponIndex));
}

NotificationsManager::PendingNotification NotificationsManager::PrepareLocalNotification(
    const NotificationDatabase::NotificationData& data, base::DateTime time)
{
    return {.Priority = data.m_priority,
            .Stack = data.m_stack,
            .Notification = {.Identifier = data.m_id,
                             .Icon = "zq_notification_icon",
                             .Title = data.Title(),
                             .Message = data.Description(),
                             .ScheduledTime = time,
                             .DeepLink = PathOf(data.m_deepLink),
                             .AndroidNotificationIdentifier = data.m_stack,
                             .AndroidChannel = data.m_channel}};
}

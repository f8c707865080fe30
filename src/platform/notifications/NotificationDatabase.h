#pragma once

#include "engine/assets/Asset.h"
#include "platform/DeepLinkDefinition.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// What the game reminds players of while they are away, and where links from outside lead.
class NotificationDatabase : public engine::DataAsset
{
    ENGINE_TYPE(NotificationDatabase, engine::DataAsset)

public:
    enum class NotificationType : int32_t
    {
        IVILockbox,
        PartsLockbox,
        WeaponBuilds,
        VipReward,
        DailyMode,
        CompanionLockbox,
        DailyMissionNew,
        DailyMissionRewards,
    };
    ENUM_NAMES_IN_CLASS(NotificationType, IVILockbox, PartsLockbox, WeaponBuilds, VipReward, DailyMode,
                        CompanionLockbox, DailyMissionNew, DailyMissionRewards)

    struct NotificationData
    {
        ENGINE_RECORD(NotificationData)

        std::string Title() const;
        std::string Description() const;

        bool m_enabled = true;
        int m_id = 0;
        int m_stack = -1;       // those of a stack replace each other
        int m_priority = -1;    // within the stack; negative: none
        std::string m_stringId; // of its texts, without "_TITLE" and "_DESC"
        std::string m_channel;  // of the phone's settings
        std::string m_deepLink; // whole address; its path is the link
    };
    struct NotificationDefinition
    {
        ENGINE_RECORD(NotificationDefinition)

        NotificationType m_notificationType = NotificationType::IVILockbox;
        NotificationData m_data;
    };
    struct ReEngageDefition
    {
        ENGINE_RECORD(ReEngageDefition)

        int m_daysGone = 0;
        bool m_ShowAfterFinalComplete = false; // also once there is nothing left to win
        NotificationData m_data;
    };
    struct Link
    {
        const DeepLinkDefinition* definition = nullptr; // none for an unknown link
        std::string excessData;                         // for analytics
    };

    /// The first of a type; none without one.
    const NotificationData* GetNotificationDefintion(NotificationType type) const;
    /// "/weapons_from_mail": the place "weapons", and "from_mail" for analytics.
    Link DeepLinkDefinitionFromUrl(std::string_view link) const;

    std::vector<NotificationDefinition> m_notificationDefintions;
    std::vector<ReEngageDefition> m_reEngagementDefinitions;
    std::vector<DeepLinkDefinition> m_deepLinkDefinitions;
};

/*
 * Works out which badges the tab bar shows. RefreshNotifications computes them all anew from the
 * profile, the inbox and the hub, and nothing is remembered between calls. A badge needs three
 * things: it isn't suppressed, the player isn't already at the place it points to, and there is
 * something to report. The run badges get their answers from the hub screen, which is why
 * TryRefreshNotifications updates the hub before the bar.
 */
#include "ui/tabbar/FrameScreenNotifications.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/armory/ArmoryNotificationManager.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "screens/hub/PlayerHubScreen.h"
#include "text/SmartText.h"
#include "tutorial/BadgeSuppressions.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

namespace
{

constexpr int MostMessagesCounted = 8;

void ShowBadge(const engine::Ref<engine::SceneObject>& badge, bool show)
{
    if (badge)
        badge->SetActive(show);
}

PlayerHubScreen* LoadedHub()
{
    // Null when there is no hub or the screen is of another type; callers must check.
    return dynamic_cast<PlayerHubScreen*>(GameContext::Instance()->UIManager->PlayerHub());
}

ArmoryTab OpenArmoryTab()
{
    const engine::SceneObject* current = GameContext::Instance()->UIManager->CurrentScreenOrPopup();
    const auto* armory = current ? current->GetComponent<ArmoryWeaponSelectScreen>() : nullptr;
    // None stands both for no screen at all and for one without the armoury component, so neither
    // weapons nor companions count as open.
    return armory ? armory->CurrentTab() : ArmoryTab::None;
}

bool HasWeaponNews(const PlayerProfile& profile)
{
    // Stops at the first weapon with news, as the badge shows no number. An empty list gives
    // false.
    return std::ranges::any_of(Utils::GetWeaponList(), [&](const auto& weapon) {
        return ArmoryNotificationManager::ShouldShowWeaponNotification(*weapon, profile);
    });
}

bool HasCompanionNews(const PlayerProfile& profile)
{
    return std::ranges::any_of(Utils::GetCompanionList(), [&](const auto& companion) {
        return ArmoryNotificationManager::ShouldShowCompanionNotification(*companion, profile);
    });
}

} // namespace

void FrameScreenNotifications::Describe(engine::TypeBuilder<FrameScreenNotifications>& type)
{
    type.Field("m_hamburgerNotification", &FrameScreenNotifications::m_hamburgerNotification)
        .Field("m_inboxItemText", &FrameScreenNotifications::m_inboxItemText)
        .Field("m_weaponsNotification", &FrameScreenNotifications::m_weaponsNotification)
        .Field("m_companionNotification", &FrameScreenNotifications::m_companionNotification)
        .Field("m_boostNotification", &FrameScreenNotifications::m_boostNotification)
        .Field("m_runNotificationNew", &FrameScreenNotifications::m_runNotificationNew)
        .Field("m_runNotificationExclamation", &FrameScreenNotifications::m_runNotificationExclamation);
}

void FrameScreenNotifications::RefreshNotifications()
{
    RefreshHamburger();
    RefreshArmory();
    RefreshRun();
}

void FrameScreenNotifications::RefreshHamburger() const
{
    const bool isQuiet = BadgeSuppressions::ShouldSuppressBadging(FrameButton::Hamburger) ||
                         Utils::IsOnTop(Constants::HamburgerMenuSceneName);
    // A quiet badge counts as 0 messages, which hides it without asking the inbox.
    const int count =
        isQuiet ? 0 : GameContext::Instance()->OnlineServiceManager->PlayerInbox().GetInboxNotificationsCount();
    ShowBadge(m_hamburgerNotification, count > 0);
    // 8 messages show as "8", 9 or more as "9+". At 0 the old text stays, unseen under the hidden
    // badge.
    if (count > 0 && m_inboxItemText)
        m_inboxItemText->SetText(count > MostMessagesCounted ? "9+" : std::to_string(count));
}

void FrameScreenNotifications::RefreshArmory() const
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // Suppressing the armoury tab silences weapons and companions together, while being at one of
    // them silences only that one.
    const bool isQuiet = BadgeSuppressions::ShouldSuppressBadging(FrameButton::Armoury);
    const ArmoryTab open = OpenArmoryTab();
    const bool isAtWeapons = open == ArmoryTab::Weapon || Utils::IsOnTop(Constants::ArmoryWeaponDetailsScreenName);
    const bool isAtCompanions =
        open == ArmoryTab::Companion || Utils::IsOnTop(Constants::ArmoryCompanionDetailsScreenName);
    // The lists are searched last, and only if the badge could show at all.
    ShowBadge(m_weaponsNotification, !isQuiet && !isAtWeapons && HasWeaponNews(profile));
    ShowBadge(m_companionNotification, !isQuiet && !isAtCompanions && HasCompanionNews(profile));
    // Switched off at each refresh, whatever the profile holds.
    ShowBadge(m_boostNotification, false);
}

void FrameScreenNotifications::RefreshRun() const
{
    PlayerHubScreen* hub = LoadedHub();
    // Quiet also covers a hub that isn't loaded. The tests of isQuiet below keep the null pointer
    // from being used.
    const bool isQuiet =
        BadgeSuppressions::ShouldSuppressRunButtonBadge() || !hub || Utils::IsOnTop(Constants::PlayerHubScreenName);
    const bool isUrgent = !isQuiet && hub->HasExclamationBadgeNotification();
    ShowBadge(m_runNotificationExclamation, isUrgent);
    // The exclamation mark wins: with both kinds of news only it is shown, never the two together.
    ShowBadge(m_runNotificationNew, !isQuiet && !isUrgent && hub->HasNewBadgeNotification());
}

void FrameScreenNotifications::TryRefreshNotifications()
{
    const auto game = GameContext::Instance();
    // Being static, this can be called before the game or its UIManager exists, and then does
    // nothing.
    if (!game || !game->UIManager)
        return;
    // The hub must be brought up to date first, since RefreshRun reads its badge state a moment
    // later.
    if (PlayerHubScreen* hub = LoadedHub())
        hub->RefreshBadgeNotifications();
    if (const FrameScreen* frame = game->UIManager->Frame())
        frame->FrameNotifications()->RefreshNotifications();
}

void FrameScreenNotifications::DisableNotificationsAfterProfileRestore(PlayerProfile& profile)
{
    // Stores today as the last day seen by the daily mode, and marks the current event of both
    // tracks as played. Each track has a key of its own, so both must be written. The badges
    // themselves aren't refreshed here.
    profile.SetValue(ProfileKeys::DailyModeEpochPrevDay, Utils::GetCurrentDay());
    for (const EventTrackType track : {EventTrackType::Common, EventTrackType::SideStory})
        profile.SetValue(ExtensionMethods::EventHasPlayedCurrentKey(track), true);
}

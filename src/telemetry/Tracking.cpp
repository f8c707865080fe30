/*
 * Sends analytics for prompts, shares, opened notifications and account restores, and records who
 * is signed in. OnCreate publishes the component through GameContext, then Initialise resets the
 * tallies, attaches the listeners and starts a routine that waits for a user. Prompt and
 * share-popup events meet in CTAEvent, which raises the stored counters before it reads them back
 * into the event. OnUserLogin writes the player's IDs to TrackingStorage, where TrackingHelper
 * finds them for later events, so events sent before the first sign-in carry no stored ID.
 */
#include "telemetry/Tracking.h"

#include "base/Format.h"
#include "core/log/Log2.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"
#include "platform/SocialSharing.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/armory/companions/CompanionPopups.h"
#include "screens/armory/weapons/WeaponPopups.h"
#include "screens/menu/prompts/PopupEnableNotifications.h"
#include "screens/menu/prompts/RateGamePopup.h"
#include "telemetry/Analytics.h"
#include "telemetry/SessionTracking.h"
#include "telemetry/TrackingHelper.h"
#include "telemetry/TrackingStorage.h"
#include "ui/UIManager.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

using Brenzo::Orbalt::UserPtr;

namespace
{

/// Empty before there are screens.
std::string ScreenUnderCurrent()
{
    const auto game = GameContext::Instance();
    return game && game->UIManager ? game->UIManager->GetScreenOrPopupUnderCurrent() : "";
}

// Runs at each session start. It takes no player argument: the identity comes from what
// OnUserLogin last stored.
void TellWhoPlays()
{
    AnalyticEvent event = Analytics::UserInfoEvent();
    TrackingHelper::AddOrbaltUserID(event);
    TrackingHelper::AddFormFactor(event);
    TrackingHelper::AppendCommonSegmentationParameters(event);
    event.Send();
}

void TellOfShare(const std::string& channel, const std::string& content)
{
    AnalyticEvent event = Analytics::Event("Social Share");
    event.AddString("SocialNetwork", channel)
        .AddString("PreviousUI", ScreenUnderCurrent())
        .AddString("ContentID", content);
    TrackingHelper::AppendCommonSegmentationParameters(event);
    event.Send();
}

void TellOfLink(const std::string& excessData)
{
    // A link without a payload has no notification to name, so nothing is sent for it.
    if (!excessData.empty())
        Analytics::Event("Push Opened").AddInt("IsLocal", 1).AddString("NotificationID", excessData).Send();
}

void TellOfRestoredAccount(const std::string& restoreType, const std::string& oldUdid, int32_t oldId, int32_t newId)
{
    Log2::Log(LogLevel::Info, "CloudSave",
              "Account Restore Event: {0}\nOldUDID: {1}\nOldOrbaltID: {2} \t\tnewOrbaltID:{3}", restoreType, oldUdid,
              oldId, newId);
    // The new ID goes under "OrbaltID", the name AddOrbaltUserID also uses, and the old one gets a
    // name of its own.
    Analytics::Event("AccountRestore")
        .AddString("RestoreType", restoreType)
        .AddString("OldUdid", oldUdid)
        .AddInt("OldOrbaltID", oldId)
        .AddInt("OrbaltID", newId)
        .Send();
}

} // namespace

void Tracking::OnCreate()
{
    // AppendLevelParams reaches the run statistics through this pointer. Without a context the
    // component stays unregistered.
    if (const auto game = GameContext::Instance())
        game->Tracking = this;
}

void Tracking::OnUpdate()
{
    // Unscaled, so slow motion or a stopped time scale does not shorten the play time.
    m_sessionParameters.PlayTime += engine::Time::UnscaledDelta();
    if (m_currentlyInRun)
        m_runTrackingStats.OnUpdateDuringRun();
}

// SessionTracking and CloudSaveManager must exist by now, since ListenToMenus uses their instances
// without a check. The tallies are reset before any listener is attached, so nothing a listener
// records is wiped afterwards.
void Tracking::Initialise()
{
    m_runTrackingStats.Initialise();
    m_weaponsBuiltThisSession.clear();
    m_companionsBuiltThisSession.clear();
    ListenToRuns();
    ListenToProgress();
    ListenToMenus();
    StartRoutine(SetOrbaltUserID());
}

template <typename Event>
void Tracking::Count(Event& event, const CallToAction& action, bool isImpression)
{
    // The action is captured by value because the listener outlives the local one in
    // ListenToMenus. Its string_view members are still only views, so they must point at text that
    // lives as long as the listener, such as the literals used there.
    event.Add(this, [this, action, isImpression] { CTAEvent(action, isImpression); });
}

void Tracking::ListenToMenus()
{
    SessionTracking::Instance()->OnSessionStart.Add(this, &TellWhoPlays);
    SocialSharing::OnSocialShared.Add(this, &TellOfShare);
    DeepLinkNotificationsManager::OnDeepLinkInfoRecieved.Add(this, &TellOfLink);
    CloudSaveManager::Instance()->OnAccountRestored.Add(this, &TellOfRestoredAccount);

    // Impression and conversion share one action, so both counters are stored under the same name
    // and can be compared.
    const CallToAction thumbsUp{"Thumbs Up", "Rate Game", "Pre Rate Game"};
    Count(RateGamePopup::OnThumbsUpImpression, thumbsUp, true);
    Count(RateGamePopup::OnThumbsUpConversion, thumbsUp, false);
    const CallToAction rateGame{"Rate Game", "Rate Game", "Rate Game"};
    Count(RateGamePopup::OnRateGameImpression, rateGame, true);
    Count(RateGamePopup::OnRateGameConversion, rateGame, false);
    const CallToAction notifications{"Enable Notifications", "Enable Notifications", "Notifications"};
    Count(PopupEnableNotifications::OnEnableNotificationsImpression, notifications, true);
    Count(PopupEnableNotifications::OnEnableNotificationsConversion, notifications, false);

    // The companion's number is the impression name, which gives each companion its own pair of
    // counters.
    CompanionSharePopup::OnCompanionShare.Add(this, [this](bool isImpression, int companion) {
        CTAEvent({std::to_string(companion), "Social Share", "Companion_Details"}, isImpression);
    });
    WeaponSharePopup::OnWeaponShare.Add(this, [this](bool isImpression, bool isDetails, int index) {
        const WeaponDefinition* weapon = Utils::GetWeaponDefinition(index);
        // The skin can be negative, and an unknown weapon has none. Both are counted as skin 0:
        // weapon 7 with skin -1 becomes "7_0".
        const int skin = weapon ? GameContext::Instance()->WeaponSkinsManager->GetEquippedWeaponSkin(*weapon) : 0;
        CTAEvent({base::Format("{0}_{1}", index, std::max(skin, 0)), "Social Share",
                  isDetails ? "Weapon_Details" : "Weapon_Build"},
                 isImpression);
    });
}

// The counters are raised first and read back while the event is built, so an event includes
// itself. With 4 impressions and 1 conversion stored, another impression sends 5 and 1, and a
// conversion after that sends 5 and 2.
void Tracking::CTAEvent(const CallToAction& action, bool isImpression)
{
    const std::string impressionsKey = base::Format(TrackingStorage::ImpressionKeyFormat, action.impressionName);
    const std::string conversionsKey = base::Format(TrackingStorage::ConversionKeyFormat, action.impressionName);
    // A name seen for the first time starts at 0. The reference stays valid until the event is
    // built because a map does not move its entries. A conversion leaves this number alone and
    // sends the impressions so far.
    int32_t& thisSession = m_impressionsThisSession[action.impressionName];
    if (action.impressionTypeOveride.empty())
    {
        thisSession += isImpression ? 1 : 0;
        TrackingStorage::IncrementInt(impressionsKey, isImpression ? 1 : 0);
        TrackingStorage::IncrementInt(conversionsKey, isImpression ? 0 : 1);
    }

    const std::string_view countType = isImpression ? "Impression" : "Conversion";
    AnalyticEvent event = Analytics::Event("CTA_Event");
    event.AddString("CountType", action.impressionTypeOveride.empty() ? countType : action.impressionTypeOveride)
        .AddString("ImpressionName", action.impressionName)
        .AddString("CTA_Category", action.ctaCategory)
        .AddString("CTA_SubCategory", action.ctaSubCategory)
        .AddString("ImpressionVersion", std::to_string(action.impressionVersion))
        .AddInt("ImpressionsThisSession", thisSession)
        .AddString("FlowPlacement", action.flowPlacement)
        .AddInt("SecondsIntoSession", static_cast<int32_t>(m_sessionParameters.PlayTime))
        .AddString("RecentGameMode", TrackingStorage::GetValue(TrackingStorage::LastGameMode, std::string("None")))
        .AddInt("ov:ImpressionCount", TrackingStorage::GetValue(impressionsKey, 0))
        .AddInt("ov:ConversionCount", TrackingStorage::GetValue(conversionsKey, 0))
        .AddString("RecentScreen", ScreenUnderCurrent());
    TrackingHelper::AppendCommonSegmentationParameters(event);
    event.Send();
    TrackingStorage::Flush();
}

std::string Tracking::GetCohortDate()
{
    auto cohort = TrackingStorage::GetValue(TrackingStorage::CohortKey, std::string());
    // A date that is missing or cannot be parsed is replaced by today's and stored, so later calls
    // return the same day instead of moving on with the calendar.
    if (base::DateTime date; !base::DateTime::TryParse(cohort, date))
    {
        // Date() drops the time of day, which is why the text ends in "00:00:00" although the
        // format has hours, minutes and seconds.
        cohort = engine::Time::Now().Date().ToString("yyyy-MM-dd HH:mm:ss");
        TrackingStorage::SetValue(TrackingStorage::CohortKey, cohort);
    }
    return cohort;
}

// Polls once a second, because the online manager, its readiness and its user may all come later
// than Initialise. GameContext itself must exist for as long as this runs.
engine::Routine Tracking::SetOrbaltUserID()
{
    const auto signedIn = [] {
        const auto& online = GameContext::Instance()->OnlineServiceManager;
        return online && online->Ready() && online->User();
    };
    while (!signedIn())
        co_await engine::Seconds(1.0f);
    const auto& online = GameContext::Instance()->OnlineServiceManager;
    // The user who is already there is handled directly, and LoginChanged then covers later
    // changes. Nothing is awaited in between, so the routine does not yield with only half of this
    // done.
    OnUserLogin(online->User());
    if (auto* users = online->GetService<Brenzo::Orbalt::Services::UserService>())
        users->LoginChanged.Add(this, &Tracking::OnUserLogin);
}

/// The profile of the next player takes nothing yet when they sign in.
engine::Routine Tracking::CacheAccount()
{
    while (GameReloadHelper::IsBetweenPlayers())
        co_await engine::NextFrame();
    // The ID is read after the wait, so a sign-in that happened meanwhile is the one cached. The
    // fallback -1 is what AddOrbaltUserID takes to mean that nothing is cached.
    GameContext::Instance()->PlayerProfile->SetValue(
        ProfileKeys::CachedOrbaltID, TrackingStorage::GetValue<int64_t>(TrackingStorage::OrbaltIDKey, -1));
}

void Tracking::OnUserLogin(const UserPtr& user)
{
    if (!user)
        return;
    if (user->OrbaltID < 1)
        Log2::Log(LogLevel::Error, Log2::Analytics, "OnUserLogin: user.OrbaltID is invalid");
    // Stored before CacheAccount starts, since that routine reads the ID from storage and is not
    // handed the user.
    TrackingStorage::SetValue(TrackingStorage::OrbaltIDKey, user->OrbaltID);
    StartRoutine(CacheAccount());
    const UserProfilePtr profile = MultiProfileManager::CurrentUserProfile();
    // Without a profile an empty text is written on purpose of replacement: otherwise later events
    // would still carry the previous player's profile ID.
    TrackingStorage::SetValue(TrackingStorage::GamerProfileIDKey, profile ? profile->GamerProfileId : std::string());
}

/*
 * Drives a popup with three tabs (settings, controls, inbox) and keeps its texts in step with the
 * player's account, the inbox and the platform's games service. Entering subscribes to the inbox
 * and the games service, then opens a tab; leaving undoes both subscriptions. The tab handlers go
 * through ShowOnly and then load what their page needs. Things that arrive late come by event or
 * by routine: the inbox list is rebuilt on a refresh, the account texts wait for sign-in, and
 * sign-in state is polled for a while after the app regains focus. Disabling the object stops its
 * routines.
 */
#include "screens/menu/SettingsOverlay.h"

#include "base/Sort.h"
#include "core/config/Links.h"
#include "core/device/Parameters.h"
#include "engine/controls/Selectable.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "liveops/inbox/InboxMessage.h"
#include "online/CustomerSupport.h"
#include "online/OnlineServiceManager.h"
#include "online/requests/ZQ2User.h"
#include "platform/SocialManager.h"
#include "player/input/PlayerInputManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/InboxMessageUI.h"
#include "screens/menu/NameEntryPopup.h"
#include "screens/menu/options/AudioControlUI.h"
#include "screens/menu/options/MenuControlUI.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "text/TextExtensions.h"
#include "ui/popups/OpenPopup.h"
#include "ui/tabbar/FrameScreenNotifications.h"
#include "ui/widgets/buttons/TabButton.h"

#include <algorithm>
#include <utility>

namespace
{

// The order matters for ties: GatherMessages collects type by type and sorts stably, so of two
// messages that compare equal, one of type 9 stays ahead of one of type 10.
constexpr int MessageTypesOfInbox[] = {9, 10, 11, 12};
// The highest count written out as it is: 8 shows "8", 9 shows "9+".
constexpr int MostOnInboxBadge = 8;

OnlineServiceManager& Backend()
{
    return *GameContext::Instance()->OnlineServiceManager;
}

SocialManager& GamesService()
{
    return *GameContext::Instance()->SocialManager;
}

// For parts that a layout may leave out. Parts switched without it, such as the three groups, have
// to be there.
void ShowIfThere(engine::Ref<engine::SceneObject> object, bool show)
{
    if (object)
        object->SetActive(show);
}

} // namespace

void SettingsOverlay::Describe(engine::TypeBuilder<SettingsOverlay>& type)
{
    type.Field("m_settingsGroup", &SettingsOverlay::m_settingsGroup)
        .Field("m_controlsGroup", &SettingsOverlay::m_controlsGroup)
        .Field("m_inboxGroup", &SettingsOverlay::m_inboxGroup)
        .Field("m_settingsTab", &SettingsOverlay::m_settingsTab)
        .Field("m_controlsTab", &SettingsOverlay::m_controlsTab)
        .Field("m_inboxTab", &SettingsOverlay::m_inboxTab)
        .Field("m_musicControl", &SettingsOverlay::m_musicControl)
        .Field("m_sfxControl", &SettingsOverlay::m_sfxControl)
        .Field("m_controlUI", &SettingsOverlay::m_controlUI)
        .Field("m_graphicsText", &SettingsOverlay::m_graphicsText)
        .Field("m_versionText", &SettingsOverlay::m_versionText)
        .Field("m_notification", &SettingsOverlay::m_notification)
        .Field("m_notificationText", &SettingsOverlay::m_notificationText)
        .Field("m_noMessagesText", &SettingsOverlay::m_noMessagesText)
        .Field("m_messageTemplate", &SettingsOverlay::m_messageTemplate)
        .Field("m_messagesRoot", &SettingsOverlay::m_messagesRoot)
        .Field("m_orbaltIDText", &SettingsOverlay::m_orbaltIDText)
        .Field("m_aliasText", &SettingsOverlay::m_aliasText)
        .Field("m_editNameButton", &SettingsOverlay::m_editNameButton)
        .Field("m_supportButton", &SettingsOverlay::m_supportButton)
        .Field("m_androidOptions", &SettingsOverlay::m_androidOptions)
        .Field("m_iosOptions", &SettingsOverlay::m_iosOptions)
        .Field("m_signInText", &SettingsOverlay::m_signInText)
        .Field("m_achievementsButton", &SettingsOverlay::m_achievementsButton)
        .Field("m_cloudSavesButton", &SettingsOverlay::m_cloudSavesButton)
        .Method("SettingsTabButton", &SettingsOverlay::SettingsTabButton)
        .Method("ControlsTabButton", &SettingsOverlay::ControlsTabButton)
        .Method("InboxTabButton", &SettingsOverlay::InboxTabButton)
        .Method("SelectInputScheme", &SettingsOverlay::SelectInputScheme)
        .Method("EditName", &SettingsOverlay::EditName)
        .Method("GooglePlayGamesToggleAuthentication", &SettingsOverlay::GooglePlayGamesToggleAuthentication)
        .Method("GooglePlayLeaderboards", &SettingsOverlay::GooglePlayLeaderboards)
        .Method("GooglePlayAchievements", &SettingsOverlay::GooglePlayAchievements)
        .Method("GooglePlayCloudSaves", &SettingsOverlay::GooglePlayCloudSaves)
        .Method("LaunchSupportLink", &SettingsOverlay::LaunchSupportLink);
}

// Opening and closing

void SettingsOverlay::OnEnable()
{
    ShowIfThere(m_supportButton, Brenzo::Core::Links::HasCustomerSupport());
    // Disabling stopped the wait for the user, so it starts anew each time the object is enabled.
    RestartSetOrbaltID();
}

void SettingsOverlay::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    FrameScreenNotifications::TryRefreshNotifications();
    m_controlUI->RefreshUI();
    // Add and Remove must stay paired with OnPopupExit, or a later refresh would still call into a
    // popup that has been left.
    Backend().PlayerInbox().OnPlayerInboxRefresh.Add(this, &SettingsOverlay::OnPlayerInboxRefresh);
    RefreshNotification();
    RefreshGraphicsAndVersion();
    // Reading the override also clears it, so it serves one opening. None means no wish was made,
    // and DefaultTab decides.
    const SettingsTab wish = std::exchange(s_defaultTabOverride, SettingsTab::None);
    SetTab(wish == SettingsTab::None ? DefaultTab() : wish);
    RefreshGamesService();
    GamesService().OnAuthenticated.Add(this, &SettingsOverlay::RefreshGamesService);
    m_musicControl->RefreshUI();
    m_sfxControl->RefreshUI();
}

void SettingsOverlay::OnFocusRegained()
{
    UIPopup::OnFocusRegained();
    // Another popup may have been on top until now, so what it could have changed is read again.
    RefreshGraphicsAndVersion();
    RestartSetOrbaltID();
}

void SettingsOverlay::OnPopupExit()
{
    UIPopup::OnPopupExit();
    Backend().PlayerInbox().OnPlayerInboxRefresh.Remove(this, &SettingsOverlay::OnPlayerInboxRefresh);
    Backend().PlayerInbox().SaveMessageMeta(); // its flush keeps the settings too
    GamesService().OnAuthenticated.Remove(this, &SettingsOverlay::RefreshGamesService);
}

// Tabs

SettingsOverlay::SettingsTab SettingsOverlay::DefaultTab()
{
    return Backend().PlayerInbox().GetInboxNotificationsCount() > 0 ? SettingsTab::Inbox : SettingsTab::Settings;
}

// Passing no button skips the handlers' check for a tab that is already pressed, so the page is
// loaded even if its tab was left pressed from last time. None does nothing.
void SettingsOverlay::SetTab(SettingsTab tab)
{
    if (tab == SettingsTab::Settings)
        SettingsTabButton(nullptr);
    else if (tab == SettingsTab::Controls)
        ControlsTabButton(nullptr);
    else if (tab == SettingsTab::Inbox)
        InboxTabButton(nullptr);
}

// Tab looks and page visibility are set together from one value, so exactly one pair is on for a
// real tab. With None all of them would be off.
void SettingsOverlay::ShowOnly(SettingsTab tab) const
{
    m_settingsTab->Press(tab == SettingsTab::Settings);
    m_controlsTab->Press(tab == SettingsTab::Controls);
    m_inboxTab->Press(tab == SettingsTab::Inbox);
    m_settingsGroup->SetActive(tab == SettingsTab::Settings);
    m_controlsGroup->SetActive(tab == SettingsTab::Controls);
    m_inboxGroup->SetActive(tab == SettingsTab::Inbox);
}

void SettingsOverlay::SettingsTabButton(TabButton* tab)
{
    if (tab && tab->IsPressed())
        return;
    ShowOnly(SettingsTab::Settings);
    ShowIfThere(m_androidOptions, false);
    ShowIfThere(m_iosOptions, false);
}

void SettingsOverlay::ControlsTabButton(TabButton* tab)
{
    if (tab && tab->IsPressed())
        return;
    ShowOnly(SettingsTab::Controls);
    // The stored scheme may not be usable here, so UsableScheme has the last word. The result is
    // only shown; the profile keeps its value until SelectInputScheme writes one.
    m_selectedInputSchemeIndex = PlayerInputManager::UsableScheme(m_playerProfile->GetValue(ProfileKeys::InputScheme));
    OnInputSchemeChanged.Raise(m_selectedInputSchemeIndex); // lights its button
}

void SettingsOverlay::InboxTabButton(TabButton* tab)
{
    if (tab && tab->IsPressed())
        return;
    ShowOnly(SettingsTab::Inbox);
    // If a reload is triggered, the list is left to OnPlayerInboxRefresh; otherwise it is built
    // from the messages at hand. ShowOnly has to run first, because that handler ignores a refresh
    // while the inbox page is hidden.
    if (!Backend().PlayerInbox().TriggerReload(false))
        PopulateInbox();
}

// Settings and controls

void SettingsOverlay::RefreshGraphicsAndVersion() const
{
    using Brenzo::Core::Parameters;
    const auto quality = static_cast<int>(DeviceQualityManager::CurrentQuality());
    // The quality's number is padded to two digits to form the text key, so 3 asks for GFX_03.
    m_graphicsText->SetText(Localisation::Translate(StringUtils::Format("GFX_{0,2:00}", quality)));
    // Between such marks the brackets stay with their numbers, where people read from the right.
    const std::string leftToRight = Localisation::GlobalBidiMode() == BidiMode::RightToLeft ? "\u200e" : "";
    // Version 1.2 with build 34 reads "1.2(34)" after the translated label.
    m_versionText->SetText(Localisation::Translate("SETTINGS_VERSION") + ": " + leftToRight + Parameters::AppVersion() +
                           "(" + Parameters::BuildNumber() + ")" + leftToRight);
}

void SettingsOverlay::SelectInputScheme(int index)
{
    m_selectedInputSchemeIndex = index;
    // Stored before the event goes out, so a listener that looks in the profile finds the new
    // scheme.
    m_playerProfile->SetValue(ProfileKeys::InputScheme, index);
    OnInputSchemeChanged.Raise(m_selectedInputSchemeIndex);
}

void SettingsOverlay::LaunchSupportLink()
{
    const auto user = Backend().User();
    // The link opens without a signed-in user too; -1 then takes the place of the number.
    engine::Device::OpenLink(Utils::GetCustomerSupportURL(user ? user->OrbaltID : -1));
}

// Who the player is

void SettingsOverlay::RestartSetOrbaltID()
{
    // Stopping the previous run first keeps two waits from writing to the same texts.
    StopRoutine(m_waitForUser);
    m_waitForUser = StartRoutine(SetOrbaltID());
}

engine::Routine SettingsOverlay::SetOrbaltID()
{
    // Without the number's label the whole routine ends, so the name and its edit button aren't
    // updated either.
    if (!m_orbaltIDText)
        co_return;
    m_orbaltIDText->SetText(Localisation::Translate("CONNECTING_OBX"));
    if (m_aliasText)
        m_aliasText->SetText(Localisation::Translate("SETTINGS_NO_NAME"));
    // Asks once a second until the backend is ready and has a user. The edit button stays hidden
    // meanwhile, and the placeholders set above remain visible.
    while (!Backend().Ready() || !Backend().User())
    {
        ShowIfThere(m_editNameButton, false);
        engine::Log::Plain("Waiting on orbalt sign-in");
        co_await engine::Seconds(1.0f);
    }
    const Brenzo::Orbalt::User& user = *Backend().User();
    m_orbaltIDText->SetText(Localisation::Translate("SETTINGS_OBX_ID") + " " + std::to_string(user.OrbaltID));
    // The alias is player-written, so it goes through AsPlainText before it reaches the label.
    if (m_aliasText)
        m_aliasText->SetText(ExtensionMethods::AsPlainText(user.Alias));
    ShowIfThere(m_editNameButton, true);
}

void SettingsOverlay::EditName()
{
    StartRoutine(EditNameRoutine());
}

engine::Routine SettingsOverlay::EditNameRoutine()
{
    ZQ2User::OrbaltLogin login;
    co_await login.Run();
    // The name popup opens only after a login that produced a user; otherwise the click ends here.
    if (!login.User)
        co_return;
    // A false result from the popup leaves the texts alone. After a true one they are set again
    // from the backend's user.
    if (co_await Popups::Open<NameEntryPopup>())
        co_await SetOrbaltID();
}

// The inbox

void SettingsOverlay::RefreshNotification() const
{
    const int count = Backend().PlayerInbox().GetInboxNotificationsCount();
    m_notification->SetActive(count > 0);
    if (count > 0)
        m_notificationText->SetText(count > MostOnInboxBadge ? "9+" : std::to_string(count));
}

void SettingsOverlay::OnPlayerInboxRefresh()
{
    // A hidden list isn't rebuilt, which also keeps its messages from being marked as seen.
    // Opening the tab does that work later.
    if (m_inboxGroup->ActiveSelf())
        PopulateInbox();
}

void SettingsOverlay::GatherMessages()
{
    m_messages.clear();
    for (const int type : MessageTypesOfInbox)
        std::ranges::copy(Backend().PlayerInbox().GetMessagesByType(type), std::back_inserter(m_messages));
    base::StableSort(m_messages, [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
    const auto pinned = std::ranges::find_if(m_messages, [](const auto& message) { return message->Pinned; });
    // Moves the first pinned message to the front while the ones before it keep their order: A, B,
    // P, C becomes P, A, B, C.
    if (pinned != m_messages.end())
        std::rotate(m_messages.begin(), pinned, pinned + 1);
    std::erase_if(m_messages, [](const auto& message) {
        return !message->ForThisDeviceManufacturer() || !message->ForThisPlatform();
    });
}

void SettingsOverlay::PopulateInbox()
{
    // The member is emptied before the old items are destroyed, so it holds none of them
    // afterwards. An item may have gone already, hence the check.
    for (const engine::Ref<InboxMessageUI>& item : std::exchange(m_messageUIs, {}))
        if (item)
            engine::Destroy(item->GetObject());
    GatherMessages();
    for (const std::shared_ptr<InboxMessage>& message : m_messages)
    {
        engine::SceneObject* item = engine::Instantiate(*m_messageTemplate->GetObject(), m_messagesRoot.get());
        // The new item is stored first and then initialised through the reference emplace_back
        // returns. It gets this overlay so that it can report back.
        m_messageUIs.emplace_back(item->GetComponent<InboxMessageUI>())->Init(message, *this);
    }
    for (const engine::Ref<InboxMessageUI>& item : m_messageUIs)
        item->MessageSeen(); // only now: the badge still counts them
    RefreshNoMessagesState();
}

void SettingsOverlay::RefreshNoMessagesState() const
{
    // Hidden items don't count, so the text also appears once the last visible message is hidden.
    // An empty list gives true as well.
    m_noMessagesText->GetObject()->SetActive(
        std::ranges::none_of(m_messageUIs, [](const auto& item) { return item && item->GetObject()->ActiveSelf(); }));
}

// The platform's service for games

void SettingsOverlay::RefreshGamesService()
{
    ShowGamesService(GamesService().IsSignedIn());
}

void SettingsOverlay::ShowGamesService(bool signedIn) const
{
    if (m_signInText)
        m_signInText->SetText(Localisation::Translate(signedIn ? "GOOGLE_SIGN_OUT" : "GOOGLE_SIGN_IN"));
    // Both buttons need a signed-in player, so they stay visible but can't be pressed without one.
    for (const engine::Ref<engine::Selectable>& button : {m_achievementsButton, m_cloudSavesButton})
        if (button)
            button->SetInteractable(signedIn);
}

void SettingsOverlay::OnAppFocus(bool focused)
{
    if (focused && ActiveAndEnabled())
        StartRoutine(WatchGamesService());
}

/// The player may have signed out on the platform's own screens, which takes a while to be known.
engine::Routine SettingsOverlay::WatchGamesService()
{
    constexpr int LaterLooks = 6;
    // One look at once and six more half a second apart: seven in all, over about three seconds.
    RefreshGamesService();
    for (int look = 0; look < LaterLooks; ++look)
    {
        co_await engine::Seconds(0.5f);
        RefreshGamesService();
    }
}

void SettingsOverlay::GooglePlayGamesToggleAuthentication()
{
    // Signing in shows its outcome through OnAuthenticated, which calls RefreshGamesService.
    if (!GamesService().IsSignedIn())
        return GamesService().SignIn();
    GamesService().SignOut();
    // Shown as signed out straight away, without asking the service again, which may take a while
    // to know.
    ShowGamesService(false);
}

void SettingsOverlay::GooglePlayLeaderboards()
{
    GamesService().ShowLeaderboard();
}

void SettingsOverlay::GooglePlayAchievements()
{
    GamesService().ShowAchievements();
}

void SettingsOverlay::GooglePlayCloudSaves()
{
    GamesService().ShowCloudSaves();
}

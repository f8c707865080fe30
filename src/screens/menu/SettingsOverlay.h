#pragma once

#include "engine/events/Event.h"
#include "ui/UIPopup.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine
{
class Selectable;
}
class AudioControlUI;
class InboxMessage;
class InboxMessageUI;
class SettingsMenuControlUI;
class SmartText;
class TabButton;

/// The page behind the tab bar's Menu: sound, picture, language and who the player is; the ways to play; the inbox.
class SettingsOverlay : public UIPopup
{
    ENGINE_TYPE(SettingsOverlay, UIPopup)

public:
    enum class SettingsTab : int32_t
    {
        Settings,
        Controls,
        Inbox,
        None,
    };

    /// For the next opening only.
    static void OverrideDefaultTab(SettingsTab tab) { s_defaultTabOverride = tab; }
    /// The inbox while something waits there.
    static SettingsTab DefaultTab();

    void OnPopupEnter() override;
    void OnFocusRegained() override;
    void OnPopupExit() override;

    void SetTab(SettingsTab tab);
    // With the tab that was pressed, or none. One that is pressed already does nothing.
    void SettingsTabButton(TabButton* tab);
    void ControlsTabButton(TabButton* tab);
    void InboxTabButton(TabButton* tab);

    void SelectInputScheme(int index);
    engine::Event<int> OnInputSchemeChanged;

    // For the messages, when one of them has changed
    void RefreshNotification() const;
    void RefreshNoMessagesState() const;

    void EditName();
    /// Shows the player's number and name, as soon as the backend knows them.
    engine::Routine SetOrbaltID();

    // The platform's service for games
    void GooglePlayGamesToggleAuthentication();
    void GooglePlayLeaderboards();
    void GooglePlayAchievements();
    void GooglePlayCloudSaves();

    void LaunchSupportLink();

protected:
    void OnEnable() override;
    void OnDisable() override { StopAllRoutines(); }
    void OnAppFocus(bool focused) override;

private:
    void ShowOnly(SettingsTab tab) const;
    void RefreshGraphicsAndVersion() const;
    void RestartSetOrbaltID();
    engine::Routine EditNameRoutine();

    void OnPlayerInboxRefresh();
    void GatherMessages();
    void PopulateInbox();

    void RefreshGamesService();
    void ShowGamesService(bool signedIn) const;
    engine::Routine WatchGamesService();

    engine::Ref<engine::SceneObject> m_settingsGroup;
    engine::Ref<engine::SceneObject> m_controlsGroup;
    engine::Ref<engine::SceneObject> m_inboxGroup;
    engine::Ref<TabButton> m_settingsTab;
    engine::Ref<TabButton> m_controlsTab;
    engine::Ref<TabButton> m_inboxTab;

    engine::Ref<AudioControlUI> m_musicControl;
    engine::Ref<AudioControlUI> m_sfxControl;
    engine::Ref<SettingsMenuControlUI> m_controlUI;
    engine::Ref<SmartText> m_graphicsText;
    engine::Ref<SmartText> m_versionText;

    engine::Ref<engine::SceneObject> m_notification; // on the inbox's tab
    engine::Ref<SmartText> m_notificationText;
    engine::Ref<SmartText> m_noMessagesText;
    engine::Ref<InboxMessageUI> m_messageTemplate;
    engine::Ref<engine::SceneObject> m_messagesRoot;

    // All of these may be missing.
    engine::Ref<SmartText> m_orbaltIDText;
    engine::Ref<SmartText> m_aliasText;
    engine::Ref<engine::SceneObject> m_editNameButton; // shown once there is a name
    engine::Ref<engine::SceneObject> m_supportButton;  // shown if there is a page
    engine::Ref<engine::SceneObject> m_androidOptions;
    engine::Ref<engine::SceneObject> m_iosOptions;
    engine::Ref<SmartText> m_signInText;
    engine::Ref<engine::Selectable> m_achievementsButton;
    engine::Ref<engine::Selectable> m_cloudSavesButton;

    int m_selectedInputSchemeIndex = 0;
    std::vector<engine::Ref<InboxMessageUI>> m_messageUIs;
    std::vector<std::shared_ptr<InboxMessage>> m_messages; // in the order shown
    engine::RoutineHandle m_waitForUser;

    static inline SettingsTab s_defaultTabOverride = SettingsTab::None;
};

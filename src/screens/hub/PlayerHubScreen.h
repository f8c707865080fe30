#pragma once

#include "base/DateTime.h"
#include "engine/events/Event.h"
#include "liveops/EventTrackType.h"
#include "ui/UIScreen.h"
#include "ui/tabbar/SpotlightModes.h"

#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Camera;
class Graphic;
class SpriteImage;
} // namespace engine
class HubModeButton;
class HubModeUIDefinitions;
class HubSpotlightDefinitions;
class HubSpotlightUI;
class ImageIdDatabase;
struct ImageIdPair;
class SpotlightManager;
class UIStateRules;

/// Where the player comes back to between runs: a card for each play mode, and over them a spotlight on one.
class PlayerHubScreen : public UIScreen
{
    ENGINE_TYPE(PlayerHubScreen, UIScreen)

public:
    /// The mode that the spotlight showed last.
    static inline FrameButton SpotlightType = FrameButton::Hamburger;
    /// For analytics: what the spotlight showed, and what was pressed.
    static inline engine::Event<const std::string&, const std::string&> OnHubButtonClickedAnx;

    void RefreshHub();
    /// With an id, that template is shown whatever the mode: for the developer menu.
    void RefreshSpotlight(const std::string& overrideId);
    void OnSpotlightClicked() { OnHubButtonClick(m_spotlightData); }

    const std::vector<engine::Ref<HubModeButton>>& ModeButtons() const { return m_modeButtons; }
    /// The first of that mode, or none.
    HubModeButton* GetPlayButtonByType(FrameButton type) const;

    void RefreshBadgeNotifications();
    void EnablePlayButtonNotification(FrameButton type, bool allow);
    /// On a card that can be pressed.
    bool HasNewBadgeNotification();
    bool HasExclamationBadgeNotification() const;

    /// When the mode's day or event ends, by the server's clock. None for what does not end.
    static std::optional<base::DateTime> SetupTimer(FrameButton mode, EventTrackType track);
    /// Whether an event or side story is running that the spotlight could show.
    static bool DoesLTEExist(FrameButton mode);

    void OnScreenEnter() override;
    void OnFocusRegained() override;
    void OnPopupLaunchedOver(UIPopup& popup) override;
    engine::Animator* GetNufButtonAnimator(int step, int index) override;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void AssignEventTracks() const;
    /// For whoever stays here past midnight.
    void BeginNewDay();
    /// The backend may answer after the hub has come.
    void OnEventsLoaded();
    void OnHubButtonClick(const std::string& data);

    // Each shows a panel if it can, and tells its mode.
    std::optional<SpotlightModes> CheckForDebugOverride(const std::string& overrideId, SpotlightModes mode);
    std::optional<SpotlightModes> CheckForOnlineOverride();
    std::optional<SpotlightModes> ShowHeaviestMode(std::string& assetID);
    static bool IsValidEvent(SpotlightModes mode);
    bool TryInstantiateSpotlight(const std::string& id);

    void SetTitle(SpotlightModes mode);
    void SetSubtitle(SpotlightModes mode) const;
    void UpdateTimer() const;

    std::vector<engine::Ref<HubModeButton>> m_modeButtons;
    engine::Ref<engine::SceneObject> m_spotlightParent;
    engine::Ref<engine::Graphic> m_titleText;
    engine::Ref<engine::SpriteImage> m_titleImage; // in place of the text, for what has one
    engine::Ref<engine::SceneObject> m_titleTextObject;
    engine::Ref<engine::SceneObject> m_titleImageObject;
    engine::Ref<engine::Graphic> m_subtitleText;
    engine::Ref<SpotlightManager> m_spotlightManager;
    engine::Ref<HubSpotlightDefinitions> m_definitions;
    engine::Ref<HubModeUIDefinitions> m_buttonDefinitions;
    engine::Ref<ImageIdDatabase> m_sidestoryTitles;
    engine::Ref<engine::Camera> m_hubCamera; // for panels that are not part of the hub's canvas
    engine::Ref<engine::Graphic> m_timeText;
    engine::Ref<engine::SceneObject> m_timerObject;
    engine::Ref<UIStateRules> m_stateRules; // "HideHub" under popups, then "ShowHub"

    std::optional<base::DateTime> m_targetTime; // of the countdown
    std::optional<base::DateTime> m_nextDay;    // by the server's clock
    std::string m_spotlightData;                // for analytics
    engine::Ref<HubSpotlightUI> m_spotlightItem;
    ImageIdPair* m_loadedIcon = nullptr; // of m_sidestoryTitles
};

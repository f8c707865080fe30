#pragma once

#include "base/DateTime.h"
#include "engine/controls/Selectable.h"
#include "engine/events/Event.h"
#include "liveops/EventTrackType.h"
#include "screens/hub/HubModeUIDefinitions.h"
#include "tutorial/NUFStep.h"
#include "ui/tabbar/FrameButton.h"
#include "ui/widgets/buttons/PressAnimation.h"

#include <array>
#include <optional>
#include <string>

class BadgeNotificationController;
class RectTransformListData;
class TimerTextUpdater;
class UIStateRules;

struct HUBModeButtonLockableModeData
{
    bool operator==(const HUBModeButtonLockableModeData&) const = default;

    FrameButton ButtonType;
    EventTrackType TrackType;
};

/// The card of one play mode on the hub. Its looks are state rules: "Normal", "Locked", "Default" for content without
/// pictures of its own, "Offline", and for events "Rewards", "Update" and "RollOver1".
class HubModeButton : public engine::Component
{
    ENGINE_TYPE(HubModeButton, engine::Component)

public:
    /// Those that the player sees being unlocked, once.
    static constexpr std::array<HUBModeButtonLockableModeData, 3> LockedGameModes = {{
        {FrameButton::Daily, EventTrackType::Common},
        {FrameButton::Event, EventTrackType::Easy},
        {FrameButton::Event, EventTrackType::Medium},
    }};

    FrameButton ButtonType() const { return m_buttonType; }
    ::EventTrackType EventTrackType() const { return m_eventTrackType; }
    void SetEventTrackType(::EventTrackType track) { m_eventTrackType = track; }
    engine::Animator* Animator() const { return m_animator.get(); }
    BadgeNotificationController* BadgeController() const;
    bool DisabledByNuf() const { return m_disabledByNUF; }

    /// Whether the player has come far enough for the mode.
    bool IsInteractable() const;
    /// Whether it can be pressed, perhaps before that.
    bool IsOpen() const;
    /// False until the unlocking has been shown.
    bool IsUnlocked() const;
    std::string ProfileLockKey() const;
    /// Without the internet all are.
    static bool IsCurrentEventExipired(::EventTrackType track);

    void RefreshUI();
    /// Only the first call counts.
    void InitBadgeController();
    /// Progress decides whether it can be pressed, whatever the tutorial asks for.
    void SetInteractableNUF(bool interactable, bool updateDisabledState);
    /// Also before the player has come far enough, from now on until the hub is entered again after false.
    void OpenForALook(bool open);
    /// While the tutorial points elsewhere. News of the events refreshes the card at any moment.
    void KeepClosed(bool closed) { m_isKeptClosed = closed; }

    void ButtonOnClick();
    void PointerDown();
    void PointerUp();
    /// At the end of the animator's "Unlock".
    void OnUnlockComplete();
    /// What was pressed, for analytics: "Story_3".
    engine::Event<const std::string&> OnClick;

protected:
    void OnCreate() override;
    void OnEnable() override { CheckForUnlock(); }
    void OnUpdate() override;
    void OnDisable() override;

private:
    void SetDefinitionData();
    HubModeUIDefinitionTemplate* GetUIAssetData();
    HubModeUIDefinitionTemplate* GetTemplate(std::string_view id);
    /// Empty while the event can simply be played.
    std::string_view EventStateTag() const;
    void ShowDifficulty() const;
    void ShowNameAndTime() const;
    void ShowUnlockRequirement();
    void CheckForUnlock();
    engine::Routine StartQuietUnlock();

    FrameButton m_buttonType = FrameButton::Story;
    ::EventTrackType m_eventTrackType = ::EventTrackType::Common;
    engine::Ref<engine::SpriteImage> m_backgroundImage;
    engine::Ref<engine::SpriteImage> m_foregroundImage;
    engine::Ref<HubModeUIDefinitions> m_defs;
    engine::Ref<RectTransformListData> m_positioningDefs;
    engine::Ref<UIStateRules> m_stateRules;
    engine::Ref<engine::Graphic> m_unlockRequirementText; // takes the stage's number
    NUFStep m_nufStepToUnlock = NUFStep::PlayFirstStage;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Button> m_button;
    engine::Ref<BadgeNotificationController> m_badgeController;
    engine::Ref<engine::Graphic> m_difficultyText;
    engine::Ref<engine::SpriteImage> m_difficultyIcon;
    engine::Ref<engine::Graphic> m_eventName; // optional
    engine::Ref<TimerTextUpdater> m_timeLeft; // optional; hidden while the event cannot be played
    int m_stageToUnlock = -1;

    std::string m_assetID;                              // what the mode offers at present
    std::optional<base::DateTime> m_endTime;            // of that, by the server's clock
    HubModeUIDefinitionTemplate* m_hubUIData = nullptr; // of m_defs; its pictures are loaded
    std::string_view m_stateRuleString;
    std::optional<engine::RoutineHandle> m_unlockCoroutine; // kept until the animation is over
    bool m_unlockPending = false;
    bool m_badgeControllerInit = false;
    bool m_disabledByNUF = false;
    bool m_isOpenForALook = false;
    bool m_isKeptClosed = false;
    PressAnimation m_press;
};

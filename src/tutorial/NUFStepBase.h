#pragma once

#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "tutorial/BadgeSuppressions.h"
#include "tutorial/NUFStep.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"

#include <string>
#include <string_view>
#include <vector>

class FrameButtonUI;
class HoldableButton;
class NUFManager;
class PlayerProfile;
class SwipeRegisterComponent;

/// Base of the tutorial's steps and single hints. While a step runs it locks what would only confuse a new player, and
/// hears of all screens that are entered. To show where to press, it leaves one control usable and points at it:
///
///     StartRoutine(WaitThenShowNUFUI("BuildFirstWeaponClickArmoury", "UI/ArmouryButton", 1.0f, false));
///
/// Init → … → Cleanup, any number of times; or SkipStep in their place. Overrides call this class first.
class NUFStepBase : public engine::Component
{
    ENGINE_TYPE(NUFStepBase, engine::Component)

public:
    /// The card on the hub that a prompt leads to.
    enum class NextHUBState
    {
        None,
        Story,
        Daily,
        Event,
        EventVIP,
        SideStory,
        Spotlight,
    };

    // What is locked while this step runs
    virtual bool LockDailyMode() const { return m_lockDailyMode; }
    virtual bool LockEventMode() const { return m_lockEventMode; }
    virtual bool LockSideStories() const { return m_lockSideStories; }
    virtual bool LockStore() const { return m_lockStore; }
    virtual bool LockBonusIVI() const { return m_lockBonusIVI; }
    virtual bool LockStageChallenges() const { return m_lockStageChallenges; }
    virtual bool BlockDeepLinkNotifs() const { return m_blockDeepLinkNotifs; }
    const BadgeSuppressions& BadgesToSuppress() const { return m_badgesToSuppress; }
    bool LocksStageSelect() const { return m_locksStageSelect; }

    virtual NUFStep GetNUFStep() const = 0;
    virtual void Init(NUFManager& nufManager, PlayerProfile& playerProfile);
    virtual void Cleanup();
    /// In place of Init, for a step that the backend has disabled.
    virtual void SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool suppressIncrement);
    /// Ends what the menus show of this step, or still would: it was meant for a save that has given way to another.
    virtual void EndGuidance();
    /// Begins where the player already is.
    void JoinScreen(std::string_view name) { OnScreenOrPopupEnter(name); }

protected:
    virtual void OnSceneLoaded(std::string_view sceneName);
    virtual void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene);
    /// Names are those of the objects.
    virtual void OnScreenOrPopupEnter(std::string_view screenName);
    /// A screen is about to fire a trigger, which may be replaced.
    virtual void OnTriggerOverride([[maybe_unused]] UIManager::TriggerValue& triggerValue) {}
    /// Applies the locks to the menus that are there.
    virtual void RefreshLockedModes();

    // Prompts

    /// After so many seconds behind the shield, leaves only the buttons with that tag usable (empty: none) and sets
    /// that flag of the tutorial's animator. Whatever the prompt before had disabled is usable again.
    engine::Routine WaitThenShowNUFUI(std::string animBoolName, std::string allowedButtonTag, float waitLength,
                                      bool allowedButtonIsMapButton);
    /// Hides the prompt. The controls stay as they are.
    void DisableNUFUI();
    /// Disables the controls of the screen on top and of the tab bar, but for those with the tag; or gives them back.
    void EnableButtonsAndScrollRects(bool enable, const std::string& enableButtonTag, bool clearButtonList,
                                     bool enablingMapScrollButton);
    /// The usual end of prompts: all controls are usable again, and forgotten.
    void RestoreControls() { EnableButtonsAndScrollRects(true, {}, true, false); }
    /// The armory may have been opened at another of its tabs, in the moment before a prompt disables them.
    static void TurnToArmoryWeapons();
    /// Before a prompt points at its card: while only that is usable, the player can't scroll.
    static void ScrollToArmoryWeapon(int weaponIndex);
    /// After a prompt that leaves nothing usable: the armory's card of that weapon can be pressed.
    static void EnableArmoryWeapon(int weaponIndex);
    /// Until the player has read it.
    static engine::Routine TapToContinue();
    /// Lets the button pulse that this screen or popup has for the step and the index. Gives up after ten seconds.
    engine::Routine HUBNUFPrompt(std::string screenName, int stepIndex, bool active);

    /// Only that tab can be chosen.
    void LockFrame(FrameButton acceptedFrameState);
    void UnlockFrame();

    // To the hub, and on into one of its modes
    engine::Routine SendToHUB(NextHUBState nextGameMode, float delay);
    engine::Routine LockHUB(NextHUBState nextGameMode);
    static bool IsOnHub();

    engine::Ref<NUFManager> m_nufManager; // from Init on, as the next
    engine::Ref<PlayerProfile> m_playerProfile;

private:
    void RecordControls();
    bool IsLocked(FrameButton tab) const;
    void OnTabChange(FrameScreen::TabOverride& change);

    bool m_lockDailyMode = false;
    bool m_lockEventMode = false;
    bool m_lockSideStories = false;
    bool m_lockStore = false;
    bool m_lockBonusIVI = false;
    bool m_lockStageChallenges = false;
    BadgeSuppressions m_badgesToSuppress;
    bool m_locksStageSelect = false;
    bool m_blockDeepLinkNotifs = false;

    // What the last prompt found on the screen
    std::vector<engine::Ref<engine::Button>> m_buttons;
    std::vector<engine::Ref<engine::Toggle>> m_toggles;
    std::vector<engine::Ref<engine::ScrollView>> m_scrollRects;
    std::vector<engine::Ref<HoldableButton>> m_holdableButtons;
    std::vector<engine::Ref<SwipeRegisterComponent>> m_swipeAreas;
    std::vector<engine::Ref<FrameButtonUI>> m_frameButtons;

    std::string m_currentAnimatorBool;
    FrameButton m_lockFrameChanges = FrameButton::Daily;
    bool m_frameLocked = false;
};

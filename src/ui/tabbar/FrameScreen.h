#pragma once

#include "engine/events/Event.h"
#include "ui/UIScreen.h"
#include "ui/tabbar/ArmoryTab.h"
#include "ui/tabbar/FrameButton.h"

#include <optional>
#include <string_view>
#include <vector>

namespace engine
{
class LayoutGroup;
}
class FrameButtonUI;
class FrameRunButtonUI;
class FrameScreenNotifications;
class SmartText;

/// The tab bar beside the screens of the menu. Whoever wants another section of the menu asks it:
///
///     GameContext::Instance()->UIManager->Frame()->GotoTab(FrameButton::Weapons);
///
/// The tabs of the play modes lead to screens. The others open popups over the mode that the player is in.
class FrameScreen : public UIScreen
{
    ENGINE_TYPE(FrameScreen, UIScreen)

public:
    using FrameButton = ::FrameButton;

    /// A change of tab on its way; whoever hears of it may redirect or refuse it.
    struct TabOverride
    {
        FrameButton Button = FrameButton::Story;
        bool PreventTabChange = false;
    };
    engine::Event<TabOverride&> GoToTabOverride;
    /// The new tab, and the one before.
    static inline engine::Event<FrameButton, FrameButton> OnFrameSwitched;

    void GotoTab(FrameButton tab);
    /// The play mode that the menus are in.
    FrameButton CurrentModeTab() const { return m_currentModeTab; }
    void SetCurrentModeTab(FrameButton tab) { m_currentModeTab = tab; }
    /// The one that is highlighted.
    FrameButton CurrentTab() const { return m_currentTab; }
    void SetCurrentTab(FrameButton tab) { m_currentTab = tab; }

    void RefreshTabs();
    /// Gold and badges.
    void RefreshUI();
    void SetPremiumCurrencyText(int amount);
    void SetCoveredState(bool covered);

    const std::vector<engine::Ref<FrameButtonUI>>& FrameButtons() const { return m_frameButtons; }
    FrameScreenNotifications* FrameNotifications() const;
    FrameRunButtonUI* RunButton() const;
    FrameButtonUI* MissionsButton() const;

    /// The trigger that leads there.
    static std::string_view GetTabLink(FrameButton tab);
    static ArmoryTab GetArmoryTab(FrameButton tab);
    // None for a tab without a scene of its own, and for what is not loaded.
    static std::optional<std::string_view> FrameTabSceneName(FrameButton tab);
    static UIScreen* ScreenFromFrameButton(FrameButton tab);
    static UIPopup* PopupFromFrameButton(FrameButton tab);

    void OnScreenEnter() override;
    engine::Animator* GetNufButtonAnimator(int step, int index) override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void OnAnyScreenEnter(std::string_view name);
    /// Whether it was a change between screens that needs no more.
    bool ChangeUncoveredScreen(FrameButton tab);
    void LeaveFor(FrameButton tab);
    void FollowLink(FrameButton tab);
    void EnableLayoutGroups(bool enable) const;
    engine::Routine ShowOnlineID();

    std::vector<engine::Ref<FrameButtonUI>> m_frameButtons;
    engine::Ref<SmartText> m_premiumCurrencyText;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<SmartText> m_onlineID; // may be missing
    engine::Ref<FrameScreenNotifications> m_frameNotifications;
    engine::Ref<FrameRunButtonUI> m_runButton;
    engine::Ref<FrameButtonUI> m_missionsButton;
    std::vector<engine::Ref<engine::LayoutGroup>> m_layoutGroups; // only at work right after the tabs changed

    FrameButton m_currentModeTab = FrameButton::Story;
    FrameButton m_currentTab = FrameButton::Story;
    std::optional<int> m_disableLayoutGroupsFrame;
    engine::RoutineHandle m_onlineIDRoutine;
};

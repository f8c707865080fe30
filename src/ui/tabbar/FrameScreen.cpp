/*
 * Moves the player between the sections of the menu. GotoTab takes each request: listeners may
 * redirect or refuse it, then it closes popups, fires the trigger that GetTabLink names, or does
 * both. Two fields carry the state: m_currentTab is the highlighted button, m_currentModeTab the
 * play mode underneath, and they differ while a popup such as the armoury is open.
 * OnAnyScreenEnter brings them back in line when the player leaves by other ways than a tab. Each
 * RefreshTabs also turns the layout groups on for a short while, and OnUpdate turns them off
 * again.
 */
#include "ui/tabbar/FrameScreen.h"

#include "core/log/Log2.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Layout.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/OnlineServiceManager.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "screens/events/EventSelectScreen.h"
#include "screens/hub/PlayerHubScreen.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "ui/ScreenNames.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameButtonUI.h"
#include "ui/tabbar/FrameRunButtonUI.h"
#include "ui/tabbar/FrameScreenNotifications.h"

namespace
{

bool IsArmoryTab(FrameButton tab)
{
    using enum FrameButton;
    return tab == Armoury || tab == Weapons || tab == Companions || tab == Boosts;
}

bool IsCurrentScreen(std::string_view name)
{
    const UIScreen* screen = Game::UI().CurrentScreen();
    return screen && screen->Name() == name;
}

/// From the events of one track to those of another, or from an event's map back to its card.
bool GoesToOtherEventSelect(FrameButton tab)
{
    // Only Event can pass. A move from Event to SideStories therefore goes through LeaveFor in
    // GotoTab.
    const std::string under = Game::UI().GetScreenOrPopupUnderCurrent();
    return tab == FrameButton::Event &&
           (under == Constants::EventSelectScreenName || under == Constants::EventStageSelectScreenName);
}

void RefreshEventSelect(UIScreen* screen)
{
    // A null screen or one of another type fails the cast and is left alone.
    if (auto* eventSelect = dynamic_cast<EventSelectScreen*>(screen))
        eventSelect->RefreshScreen(true);
}

void SwitchTrackForTab(FrameButton tab)
{
    // Other tabs leave the track as it is. GotoTab calls this before it refreshes the event list,
    // so the list is rebuilt with the new track already set.
    if (tab == FrameButton::Event)
        GameContext::Instance()->SurvivalEventManager->SwitchEventTrack(EventTrackType::Common);
    else if (tab == FrameButton::SideStories)
        GameContext::Instance()->SurvivalEventManager->SwitchEventTrack(EventTrackType::SideStory);
}

/// None for the tabs of popups.
std::optional<FrameButton> ModeOfTab(FrameButton tab)
{
    using enum FrameButton;
    if (tab == EventStageSelect)
    {
        // The stage select of an event serves both tracks, so the current event decides the mode.
        // Without a current event it counts as Event.
        const EventDefinition* event = GameContext::Instance()->SurvivalEventManager->CurrentEvent();
        return event && event->TrackType == EventTrackType::SideStory ? SideStories : Event;
    }
    const bool isMode = tab == Story || tab == Daily || tab == Event || tab == SideStories || tab == PlayerHub;
    return isMode ? std::optional(tab) : std::nullopt;
}

/// Only the last to go is seen going, and gives the focus to what it uncovers.
void ClosePopupsAbove(size_t kept)
{
    // With 4 popups and kept = 1, the loop closes two and stops at 2, and the last call leaves 1.
    // With kept = 0 the stack is emptied. The loop ends only because each ClosePopup shortens the
    // stack before it returns.
    UIManager& ui = Game::UI();
    while (ui.PopupStack().size() > kept + 1)
        ui.ClosePopup(true, true);
    if (ui.PopupStack().size() > kept)
        ui.ClosePopup(false, false);
}

} // namespace

void FrameScreen::Describe(engine::TypeBuilder<FrameScreen>& type)
{
    // Only the references to other objects are described. The two tabs, the layout frame and the
    // routine handle get their values while the screen runs.
    type.Field("m_frameButtons", &FrameScreen::m_frameButtons)
        .Field("m_premiumCurrencyText", &FrameScreen::m_premiumCurrencyText)
        .Field("m_animator", &FrameScreen::m_animator)
        .Field("m_onlineID", &FrameScreen::m_onlineID)
        .Field("m_frameNotifications", &FrameScreen::m_frameNotifications)
        .Field("m_runButton", &FrameScreen::m_runButton)
        .Field("m_missionsButton", &FrameScreen::m_missionsButton)
        .Field("m_layoutGroups", &FrameScreen::m_layoutGroups);
}

FrameScreenNotifications* FrameScreen::FrameNotifications() const
{
    return m_frameNotifications.get();
}

FrameRunButtonUI* FrameScreen::RunButton() const
{
    return m_runButton.get();
}

FrameButtonUI* FrameScreen::MissionsButton() const
{
    return m_missionsButton.get();
}

void FrameScreen::OnStart()
{
    UIManager& ui = Game::UI();
    const GameMode mode = GameContext::Instance()->PlayerProfile->GetCurrentGameMode();
    // Any mode other than Story and Daily counts as Event here. The hub is no game mode, so the
    // check below finds it by its component and overrides the result.
    m_currentModeTab = mode == GameMode::Story   ? FrameButton::Story
                       : mode == GameMode::Daily ? FrameButton::Daily
                                                 : FrameButton::Event;
    if (const engine::SceneObject* current = ui.CurrentScreenOrPopup();
        current && current->GetComponent<PlayerHubScreen>())
        m_currentModeTab = FrameButton::PlayerHub;
    m_currentTab = m_currentModeTab;
    // The first refresh runs before the subscriptions, with both tabs already set. After that each
    // screen, popup or regained focus leads to another one.
    RefreshTabs();
    ui.OnScreenEnterEvent.Add(this, &FrameScreen::OnAnyScreenEnter);
    ui.OnPopupEnterEvent.Add(this, &FrameScreen::OnAnyScreenEnter);
    ui.OnFocusRegainedEvent.Add(this, &FrameScreen::OnAnyScreenEnter);
}

void FrameScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    RefreshUI();
    // The routine of an earlier entry may still be waiting for the sign-in. It is stopped first,
    // so that two never write to the same text.
    StopRoutine(m_onlineIDRoutine);
    if (m_onlineID)
        m_onlineIDRoutine = StartRoutine(ShowOnlineID());
}

engine::Routine FrameScreen::ShowOnlineID()
{
    m_onlineID->SetText(Localisation::Translate("CONNECTING_OBX"));
    const auto online = GameContext::Instance()->OnlineServiceManager;
    // Both are asked again each second, since the service can be ready while there is no user yet.
    // The ID below is read only once a user exists.
    while (!online->Ready() || !online->User())
    {
        Log2::Log(LogLevel::Info, Log2::Online, "Waiting on orbalt sign-in");
        co_await engine::Seconds(1.0f);
    }
    m_onlineID->SetText(std::to_string(online->User()->OrbaltID));
}

void FrameScreen::OnUpdate()
{
    // An empty optional is unequal to any frame number, so this also returns when nothing is due.
    if (m_disableLayoutGroupsFrame != engine::Time::Frame())
        return;
    EnableLayoutGroups(false);
    m_disableLayoutGroupsFrame.reset();
}

/// The back button leaves screens and popups without asking the tabs. A mode that stayed behind would make its own
/// button on the hub a dead one.
void FrameScreen::OnAnyScreenEnter(std::string_view name)
{
    if (name == Constants::PlayerHubScreenName)
        m_currentModeTab = FrameButton::PlayerHub;
    // Example: the armoury was opened over Story, so the tab is Weapons and the mode Story. Once
    // no popup is left, Weapons has no mode of its own and the highlight returns to Story. Tabs
    // with a mode, EventStageSelect among them, keep theirs.
    if (!Game::UI().IsCurrentStatePopup() && !ModeOfTab(m_currentTab))
        m_currentTab = m_currentModeTab;
    RefreshTabs();
}

void FrameScreen::GotoTab(FrameButton tab)
{
    if (!Game::UI().CanTrigger()) // it would clear the way there, and not go
        return;
    // Listeners get the wish by reference and write their answer into it. A refusal returns before
    // either tab field has changed.
    TabOverride wish{.Button = tab};
    GoToTabOverride.Raise(wish);
    if (wish.PreventTabChange)
        return;
    tab = wish.Button;
    // Raised before m_currentTab is overwritten, so a listener that calls CurrentTab() still gets
    // the old tab.
    OnFrameSwitched.Raise(tab, m_currentTab);
    m_currentTab = tab;
    SwitchTrackForTab(tab);

    UIManager& ui = Game::UI();
    const bool hasPopups = ui.IsCurrentStatePopup();
    // True for a move between armoury pages while the armoury is the first popup in the stack,
    // whatever lies over it. hasPopups has to be tested before front(), which needs a stack that
    // isn't empty.
    const bool staysInArmory =
        IsArmoryTab(tab) && hasPopups &&
        ui.PopupStack().front()->PopupDefinition->m_sceneName == Constants::ArmoryWeaponSelectSceneName;
    auto* armory = dynamic_cast<ArmoryWeaponSelectScreen*>(ui.GetUIPopup(Constants::ArmoryWeaponSelectSceneName, true));
    // Set before the link is followed, so that the page is already chosen when the armoury opens.
    if (armory && IsArmoryTab(tab))
        armory->m_defaultTabOverride = GetArmoryTab(tab);
    RefreshTabs();

    if (!hasPopups && ChangeUncoveredScreen(tab))
        return;
    // Asked before any popup is closed, because closing changes what lies under the current one.
    const bool toOtherEventSelect = GoesToOtherEventSelect(tab);
    if (toOtherEventSelect)
    {
        RefreshEventSelect(ui.GetUIScreen(Constants::EventSelectScreenName));
        // With the mode set to the tab, isElsewhere below is false: all popups close and the link
        // is followed last.
        m_currentModeTab = tab;
    }
    const bool isElsewhere = tab != m_currentModeTab;
    if (isElsewhere && !staysInArmory)
    {
        LeaveFor(tab);
        return;
    }
    // Reached only when the move stays in the armoury. Example: with the armoury and two popups
    // over it, GotoTab(Companions) turns the armoury to its companion page, then closes the upper
    // two and keeps the first.
    if (isElsewhere && armory)
        armory->GoToTab(GetArmoryTab(tab));
    ClosePopupsAbove(isElsewhere ? 1 : 0);
    if (toOtherEventSelect)
        FollowLink(tab);
}

bool FrameScreen::ChangeUncoveredScreen(FrameButton tab)
{
    using enum ::FrameButton;
    // Pressing the tab of the current mode leads from a deeper screen back to the mode's selection
    // screen. Daily and PlayerHub have no such step and fall through to false, as does a mode
    // already at its selection screen.
    const bool isSameMode = tab == m_currentModeTab;
    const bool isDeepInStory = tab == Story && !IsCurrentScreen(Constants::StageSelectScreenName);
    const bool isDeepInEvent =
        (tab == Event || tab == SideStories) && !IsCurrentScreen(Constants::EventSelectScreenName);
    if (isSameMode && (isDeepInStory || isDeepInEvent))
    {
        FollowLink(tab);
        return true;
    }
    if (!GoesToOtherEventSelect(tab))
        return false;
    // In the same mode the event selection is already showing, or the branch above would have
    // returned. Then a refresh is enough.
    if (!isSameMode)
        FollowLink(tab);
    RefreshEventSelect(Game::UI().CurrentScreen());
    m_currentModeTab = tab;
    return true;
}

void FrameScreen::LeaveFor(FrameButton tab)
{
    // The popups go first, so that the trigger starts from the bare screen.
    Game::UI().CloseAllPopups(true);
    FollowLink(tab);
    // A tab that opens a popup has no mode and leaves the old one in place. EventStageSelect is
    // stored as Event or SideStories, never as itself.
    m_currentModeTab = ModeOfTab(tab).value_or(m_currentModeTab);
}

void FrameScreen::FollowLink(FrameButton tab)
{
    Trigger(std::string(GetTabLink(tab)));
}

void FrameScreen::RefreshTabs()
{
    // The groups must be on while the buttons change, or the bar would not be laid out anew. The
    // run button and all entries of m_frameButtons are used unchecked and must be set.
    EnableLayoutGroups(true);
    for (const auto& button : m_frameButtons)
        button->RefreshUI(m_currentTab, m_runButton->RunTabIsOut());
    m_runButton->RefreshUI();
    // A refresh in frame 100 keeps the groups on until OnUpdate of frame 101. Another refresh
    // before then moves the end further out.
    m_disableLayoutGroupsFrame = engine::Time::Frame() + 1;
}

void FrameScreen::EnableLayoutGroups(bool enable) const
{
    for (const auto& group : m_layoutGroups)
        group->SetEnabled(enable);
}

void FrameScreen::RefreshUI()
{
    SetPremiumCurrencyText(GameContext::Instance()->CurrencyHandler->Get(CurrencyType::Premium));
    m_frameNotifications->RefreshNotifications();
}

void FrameScreen::SetPremiumCurrencyText(int amount)
{
    m_premiumCurrencyText->SetText(CurrencyHandler::GetCurrencyString(amount, true));
}

void FrameScreen::SetCoveredState(bool covered)
{
    if (m_animator)
        m_animator->SetBool("FrameCovered", covered);
}

engine::Animator* FrameScreen::GetNufButtonAnimator(int, int)
{
    // Step and index play no part: the answer is the Weapons button's animator, or null if the bar
    // has no such button.
    for (const auto& button : m_frameButtons)
        if (button->ButtonType() == FrameButton::Weapons)
            return button->Animator();
    return nullptr;
}

std::string_view FrameScreen::GetTabLink(FrameButton tab)
{
    switch (tab)
    {
    case FrameButton::Story:
        return "FrameStoryOnClick";
    case FrameButton::Daily:
        return "FrameDailyOnClick";
    case FrameButton::Event:
        return "FrameEventsOnClick";
    case FrameButton::SideStories:
        return "FrameSideStoriesOnClick";
    case FrameButton::PlayerHub:
        return "FramePlayerHubOnClick";
    case FrameButton::EventStageSelect:
        return "FrameEventStageSelect";
    default:
        // All armoury tabs share one trigger, and GetArmoryTab tells the page. Any other tab not
        // listed above gets the hamburger menu's trigger.
        return IsArmoryTab(tab) ? "FrameArmoryOnClick" : "FrameHamburgerOnClick";
    }
}

ArmoryTab FrameScreen::GetArmoryTab(FrameButton tab)
{
    // Armoury names no page of its own and opens at the weapons, like Weapons itself.
    return tab == FrameButton::Companions ? ArmoryTab::Companion
           : tab == FrameButton::Boosts   ? ArmoryTab::Perk
                                          : ArmoryTab::Weapon;
}

std::optional<std::string_view> FrameScreen::FrameTabSceneName(FrameButton tab)
{
    switch (tab)
    {
    case FrameButton::Hamburger:
        return Constants::HamburgerMenuSceneName;
    case FrameButton::Story:
        return Constants::StageSelectSceneName;
    case FrameButton::Daily:
        return Constants::DailyModeSceneName;
    case FrameButton::Event:
        return Constants::EventSelectScreenName;
    case FrameButton::Armoury:
        return Constants::ArmoryWeaponSelectSceneName;
    case FrameButton::SideStories:
        return Constants::SideStorySceneName;
    default:
        // PlayerHub, Weapons, Companions and Boosts end here too, although they have links. The
        // two lookups below then return null.
        Log2::Log(LogLevel::Info, Log2::Core, "Frame tab scene name not defined for " + base::EnumToText(tab));
        return std::nullopt;
    }
}

UIScreen* FrameScreen::ScreenFromFrameButton(FrameButton tab)
{
    const auto scene = FrameTabSceneName(tab);
    return scene ? Game::UI().GetUIScreen(*scene) : nullptr;
}

UIPopup* FrameScreen::PopupFromFrameButton(FrameButton tab)
{
    const auto scene = FrameTabSceneName(tab);
    return scene ? Game::UI().GetUIPopup(*scene, true) : nullptr;
}

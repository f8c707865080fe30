// How steps of the tutorial show where to press, and keep everything else from being pressed.

#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "screens/armory/lists/ArmoryItems.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "screens/hub/HubModeButton.h"
#include "screens/hub/PlayerHubScreen.h"
#include "screens/story/MapCameraScroller.h"
#include "screens/story/StageSelectScreen.h"
#include "tutorial/NUFManager.h"
#include "tutorial/NUFStepBase.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/UIPopup.h"
#include "ui/background/UIBackground.h"
#include "ui/shield/InputShield.h"
#include "ui/tabbar/FrameButtonUI.h"
#include "ui/widgets/buttons/HoldableButton.h"
#include "ui/widgets/gestures/SwipeRegisterComponent.h"

namespace
{

constexpr float PromptFade = 0.3f;     // seconds
constexpr float HubDelay = 1.0f;       // seconds
constexpr float LongestSearch = 10.0f; // seconds

struct HubPrompt
{
    std::string buttonTag;
    std::string animatorFlag;
};

std::optional<HubPrompt> PromptOf(NUFStepBase::NextHUBState mode)
{
    using enum NUFStepBase::NextHUBState;
    switch (mode)
    {
    case Story:
        return HubPrompt{"UI/StoryButton", "UpgradeWeaponClickStory"};
    case Daily:
        return HubPrompt{"UI/DailyModeButton", "UnlockDailyModeClickDaily"};
    case Event:
        return HubPrompt{"UI/EventModeButton", "UnlockEventModeClickEvents"};
    case EventVIP:
        return HubPrompt{"UI/EventVIPButton", "UnlockEventModeClickEvents"};
    case SideStory:
        return HubPrompt{"UI/SideStoryButton", "UnlockModeClickSideStories"};
    case Spotlight:
        return HubPrompt{"UI/SpotlightButton", ""};
    case None:
        break;
    }
    return std::nullopt;
}

/// However the prompt that raised the shield ends.
class ShieldLoweredAtEnd
{
public:
    ShieldLoweredAtEnd() = default;
    ShieldLoweredAtEnd(const ShieldLoweredAtEnd&) = delete;
    ShieldLoweredAtEnd& operator=(const ShieldLoweredAtEnd&) = delete;
    ~ShieldLoweredAtEnd()
    {
        Utils::SetInputShieldLock(false);
        Utils::EnableInputShield(false, false);
    }
};

/// Keeps the card that a prompt points at from looking locked, and from being locked again under the player's finger.
class CardOpenForALook
{
public:
    explicit CardOpenForALook(std::string_view tag)
    {
        const auto* hub = dynamic_cast<PlayerHubScreen*>(GameContext::Instance()->UIManager->PlayerHub());
        if (!hub)
            return;
        const auto& cards = hub->ModeButtons();
        const auto card =
            std::ranges::find_if(cards, [tag](const auto& each) { return each->GetObject()->HasTag(tag); });
        if (card == cards.end())
            return;
        m_card = *card;
        m_card->OpenForALook(true);
    }
    CardOpenForALook(const CardOpenForALook&) = delete;
    CardOpenForALook& operator=(const CardOpenForALook&) = delete;
    ~CardOpenForALook()
    {
        if (m_card)
            m_card->OpenForALook(false);
    }

private:
    engine::Ref<HubModeButton> m_card;
};

ArmoryWeaponSelectScreen* LoadedArmory()
{
    return dynamic_cast<ArmoryWeaponSelectScreen*>(Game::UI().GetUIPopup(Constants::ArmoryWeaponSelectSceneName, true));
}

/// The map's sequence after a run has to be over before anything can be pointed at, also while it shows news in popups.
engine::WaitAwaiter StoryMapAtRest()
{
    return engine::Until([] {
        const auto map = StageSelectScreen::Instance;
        return !map || GameContext::Instance()->UIManager->CurrentScreen() != map.get() || !map->IsAnimating();
    });
}

/// Who plays with keys or a gamepad need not look for it.
void LeadKeysTo(engine::SceneObject* control)
{
    if (auto* events = engine::EventSystem::Current(); events && control && control->ActiveInHierarchy())
        events->LeadKeysTo(control);
}

template <typename Control>
void Record(std::vector<engine::Ref<Control>>& list, const engine::SceneObject* place,
            engine::Inactive inactive = engine::Inactive::Skip)
{
    if (place)
        for (Control* control : place->GetComponentsInChildren<Control>(inactive))
            list.emplace_back(control);
}

} // namespace

engine::Routine NUFStepBase::WaitThenShowNUFUI(std::string animBoolName, std::string allowedButtonTag, float waitLength,
                                               bool allowedButtonIsMapButton)
{
    co_await StoryMapAtRest();
    if (animBoolName == "BuildFirstWeaponClickWeapon")
        if (ArmoryWeaponSelectScreen* armory = LoadedArmory())
            StartRoutine(armory->ScrollToShotgunNUF());
    RestoreControls();

    const ShieldLoweredAtEnd shield;
    for (float remaining = waitLength; remaining > 0.0f;)
    {
        remaining -= engine::Time::UnscaledDelta();
        Utils::EnableInputShield(true, true);
        co_await engine::NextFrame();
    }
    EnableButtonsAndScrollRects(false, allowedButtonTag, false, allowedButtonIsMapButton);
    if (!allowedButtonTag.empty())
        LeadKeysTo(engine::FindByTag(allowedButtonTag));
    Utils::EnableNUFUI(animBoolName, true);
    m_currentAnimatorBool = animBoolName;
    co_await engine::Seconds(PromptFade);
}

void NUFStepBase::DisableNUFUI()
{
    Utils::EnableNUFUI(m_currentAnimatorBool, false);
}

void NUFStepBase::EndGuidance()
{
    StopAllRoutines();
    UnlockFrame();
    if (!m_currentAnimatorBool.empty() && Game::UI().InputShield())
        DisableNUFUI();
    m_currentAnimatorBool.clear();
    RestoreControls();
}

void NUFStepBase::RecordControls()
{
    const engine::SceneObject* screen = Game::UI().CurrentScreenOrPopup();
    const engine::SceneObject* frame = Game::UI().Frame() ? Game::UI().Frame()->GetObject() : nullptr;
    Record(m_buttons, screen);
    Record(m_holdableButtons, screen);
    Record(m_toggles, screen);
    Record(m_scrollRects, screen);
    Record(m_swipeAreas, screen);
    Record(m_frameButtons, frame);
    Record(m_buttons, frame, engine::Inactive::Include);
    // Tabs see to their own, or a locked one would open.
    std::erase_if(m_buttons, [](const auto& button) { return button->template GetComponent<FrameButtonUI>(); });
}

void NUFStepBase::EnableButtonsAndScrollRects(bool enable, const std::string& enableButtonTag, bool clearButtonList,
                                              bool enablingMapScrollButton)
{
    if (!enable && m_nufManager->OnlyPoints())
        return;
    if (m_buttons.empty() && m_toggles.empty() && m_scrollRects.empty() && m_holdableButtons.empty() &&
        m_frameButtons.empty())
    {
        if (enable)
            return;
        RecordControls();
    }
    Game::UI().BackButtonEnabled = enable;

    // Some may have been unloaded since they were recorded.
    const auto isUsable = [&](const engine::Component& control) {
        return enable || (!enableButtonTag.empty() && control.GetObject()->HasTag(enableButtonTag));
    };
    for (const auto& button : m_buttons)
        if (button)
        {
            button->SetInteractable(isUsable(*button));
            if (auto* card = button->GetComponent<HubModeButton>())
            {
                card->KeepClosed(!isUsable(*button));
                card->SetInteractableNUF(true, false); // the player may not have come far enough for it
            }
        }
    for (const auto& button : m_holdableButtons)
        if (button)
            button->SetEnabled(isUsable(*button));
    for (const auto& toggle : m_toggles)
        if (toggle)
            toggle->SetInteractable(isUsable(*toggle));
    for (const auto& view : m_scrollRects)
        if (view)
            view->SetEnabled(isUsable(*view));
    for (const auto& area : m_swipeAreas)
        if (area)
            area->SetEnabled(isUsable(*area));
    for (const auto& tab : m_frameButtons)
        if (tab && !IsLocked(tab->ButtonType()))
            tab->SetInteractableNUF(isUsable(*tab), false);

    if (const UIBackground* background = Game::UI().UIBackground())
    {
        const auto enableMap = [&](MapCameraScroller* map, std::string_view screen) {
            if (!map)
                return;
            map->SetActive(enablingMapScrollButton ||
                           (enable && Game::UI().CurrentScreen() == Game::UI().GetUIScreen(screen)));
            map->EnableButtonsAndScrolling(enable && !enablingMapScrollButton,
                                           enablingMapScrollButton ? enableButtonTag : std::string());
        };
        enableMap(background->EventCameraScroller(), Constants::EventStageSelectScreenName);
        enableMap(background->StoryCameraScroller(), Constants::StageSelectScreenName);
    }
    if (!clearButtonList)
        return;
    m_buttons.clear();
    m_toggles.clear();
    m_scrollRects.clear();
    m_swipeAreas.clear();
    m_holdableButtons.clear();
    m_frameButtons.clear();
}

bool NUFStepBase::IsLocked(FrameButton tab) const
{
    return (tab == FrameButton::Daily && LockDailyMode()) || (tab == FrameButton::Event && LockEventMode()) ||
           (tab == FrameButton::SideStories && LockSideStories());
}

void NUFStepBase::TurnToArmoryWeapons()
{
    ArmoryWeaponSelectScreen* armory = LoadedArmory();
    if (!armory || armory->CurrentTab() == ArmoryTab::Weapon)
        return;
    armory->GoToTab(ArmoryTab::Weapon);
    Game::UI().Frame()->SetCurrentTab(FrameButton::Weapons);
    Game::UI().Frame()->RefreshTabs();
}

void NUFStepBase::ScrollToArmoryWeapon(int weaponIndex)
{
    if (ArmoryWeaponSelectScreen* armory = LoadedArmory())
        armory->StartRoutine(armory->ScrollToWeaponNUF(weaponIndex));
}

void NUFStepBase::EnableArmoryWeapon(int weaponIndex)
{
    const engine::SceneObject* screen = Game::UI().CurrentScreenOrPopup();
    for (const auto* card : screen->GetComponentsInChildren<ArmoryWeaponItemUI>())
        if (card->Weapon() && card->Weapon()->m_weaponIndex == weaponIndex)
        {
            ScrollToArmoryWeapon(weaponIndex);
            auto* button = card->GetComponentInChildren<engine::Button>();
            button->SetInteractable(true);
            LeadKeysTo(button->GetObject());
            return;
        }
}

engine::Routine NUFStepBase::TapToContinue()
{
    const engine::Ref<engine::SceneObject> button = Game::UI().InputShield()->NufTapToContinueObj();
    button->SetActive(true);
    // In the menus the space bar presses nothing else, but a run has taught it.
    co_await engine::Until(
        [button] { return !button || !button->ActiveSelf() || engine::Input::Down(engine::Key::Space); });
    if (button)
        button->SetActive(false);
}

engine::Routine NUFStepBase::HUBNUFPrompt(std::string screenName, int stepIndex, bool active)
{
    engine::Ref<engine::Animator> button;
    const int step = static_cast<int>(GetNUFStep());
    bool isFound = false;
    for (float seconds = 0.0f; !isFound; co_await engine::NextFrame())
    {
        if (UIScreen* screen = Game::UI().GetUIScreen(screenName))
            button = screen->GetNufButtonAnimator(step, stepIndex), isFound = true;
        else if (UIPopup* popup = Game::UI().GetUIPopup(screenName, false))
            button = popup->GetNufButtonAnimator(step, stepIndex), isFound = true;
        else if ((seconds += engine::Time::Delta()) >= LongestSearch)
            co_return;
    }
    co_await StoryMapAtRest();
    co_await engine::Until([button] { return !button || button->ActiveAndEnabled(); });
    if (button)
        button->SetBool("NUFPrompt", active);
}

// The tab bar

void NUFStepBase::LockFrame(FrameButton acceptedFrameState)
{
    if (m_nufManager->OnlyPoints())
        return;
    m_lockFrameChanges = acceptedFrameState;
    FrameScreen* frame = Game::UI().Frame();
    if (!frame)
        return;
    // It may be locked already; or the lock was on a frame that is gone.
    frame->GoToTabOverride.Remove(this, &NUFStepBase::OnTabChange);
    frame->GoToTabOverride.Add(this, &NUFStepBase::OnTabChange);
    m_frameLocked = true;
}

void NUFStepBase::UnlockFrame()
{
    if (!std::exchange(m_frameLocked, false))
        return;
    if (FrameScreen* frame = Game::UI().Frame())
        frame->GoToTabOverride.Remove(this, &NUFStepBase::OnTabChange);
}

void NUFStepBase::OnTabChange(FrameScreen::TabOverride& change)
{
    if (change.Button != m_lockFrameChanges)
        change.PreventTabChange = true;
}

// The hub

bool NUFStepBase::IsOnHub()
{
    return Utils::IsOnTop(Constants::PlayerHubScreenName);
}

engine::Routine NUFStepBase::SendToHUB(NextHUBState nextGameMode, float delay)
{
    if (!IsOnHub())
    {
        LockFrame(FrameButton::PlayerHub);
        co_await WaitThenShowNUFUI("TapFramePlay", "UI/FrameRunButton", delay, false);
        co_await engine::Until(&NUFStepBase::IsOnHub);
        UnlockFrame();
        DisableNUFUI();
    }
    co_await LockHUB(nextGameMode);
}

engine::Routine NUFStepBase::LockHUB(NextHUBState nextGameMode)
{
    const auto prompt = PromptOf(nextGameMode);
    if (!prompt)
        co_return;
    const CardOpenForALook card(prompt->buttonTag);
    co_await WaitThenShowNUFUI(prompt->animatorFlag, prompt->buttonTag, HubDelay, false);
    co_await engine::Until([] { // a message over the hub leads nowhere
        const UIScreen* screen = Game::UI().CurrentScreen();
        return !screen || screen->Name() != Constants::PlayerHubScreenName;
    });
    UnlockFrame();
    DisableNUFUI();
}

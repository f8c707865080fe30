/*
 * Runs the panel after a lost run, from the reason for the loss to the player's choice. Init fills
 * in the texts and the distance, then starts TakeAnswersLater, which keeps the panel
 * uninteractable until its wait is over. Answers come from the buttons, from OnUpdate for a
 * controller and from OnBackButtonHit. They end in Retry or Exit, where m_exiting lets the first
 * one win. Upgrade leaves notes in the profile and then goes the way of Exit.
 */
#include "ui/hud/RetryPopup.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "online/CloudSaveManager.h"
#include "player/dying/PlayerDeath.h"
#include "player/input/PlayerInput.h"
#include "player/input/PlayerInputManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/hud/UIHUD.h"
#include "ui/loading/LoadingScreenTipManager.h"
#include "utils/timing/TimeToLook.h"

#include <algorithm>
#include <array>
#include <utility>

namespace
{

// Several materials may share a text key: WoodFence and WoodBuilding both give RUN_STOPPED_WOOD.
// Whatever has no case of its own reads as iron. The views point at literals, so they stay valid
// after the return.
std::string_view WhatStopped(ImpactMaterial::MaterialType obstacle)
{
    using enum ImpactMaterial::MaterialType;
    switch (obstacle)
    {
    case ConcreteBuilding:
    case ConcreteBarrier:
        return "RUN_STOPPED_STONE";
    case WoodBuilding:
    case WoodBarrier:
    case WoodFence:
        return "RUN_STOPPED_WOOD";
    case TreeLarge:
    case SmallTree:
        return "RUN_STOPPED_TREE";
    case Corn: // whatever is green
        return "RUN_STOPPED_HEDGE";
    case Hay:
        return "RUN_STOPPED_HAY";
    case CanvasOrFabric:
        return "RUN_STOPPED_TENT";
    case MetalMediumHollow: // whatever once had an engine
        return "RUN_STOPPED_WRECK";
    default:
        return "RUN_STOPPED_IRON";
    }
}

/// On the keys and the button that would also answer.
bool IsHammering()
{
    using engine::Key;
    return std::ranges::any_of(std::array{Key::Space, Key::Return, Key::KeypadEnter, engine::JoystickButton(0, 0)},
                               &engine::Input::Down);
}

} // namespace

void RetryPopup::PerkUI::Describe(engine::TypeBuilder<PerkUI>& type)
{
    type.Field("m_perkRoot", &PerkUI::m_perkRoot)
        .Field("m_perkImage", &PerkUI::m_perkImage)
        .Field("m_perkNameText", &PerkUI::m_perkNameText)
        .Field("m_active", &PerkUI::m_active)
        .Field("m_inactive", &PerkUI::m_inactive);
}

void RetryPopup::Describe(engine::TypeBuilder<RetryPopup>& type)
{
    type.Field("m_animator", &RetryPopup::m_animator)
        .Field("m_retryButton", &RetryPopup::m_retryButton)
        .Field("m_titleText", &RetryPopup::m_titleText)
        .Field("m_messageText", &RetryPopup::m_messageText)
        .Field("m_distanceText", &RetryPopup::m_distanceText)
        .Field("m_restNeeded", &RetryPopup::m_restNeeded)
        .Field("m_perksUI", &RetryPopup::m_perksUI)
        .Field("m_upgradePromoText", &RetryPopup::m_upgradePromoText)
        .Field("m_upgradeButtonText", &RetryPopup::m_upgradeButtonText)
        .Field("m_recommendedLevelText", &RetryPopup::m_recommendedLevelText)
        .Field("m_maxUpsellFrequency", &RetryPopup::m_maxUpsellFrequency)
        .Method("Retry", &RetryPopup::Retry)
        .Method("Exit", &RetryPopup::Exit)
        .Method("Upgrade", &RetryPopup::Upgrade);
}

void RetryPopup::Init()
{
    Audio::PlaySoundEvent(Audio::ButtonDefault);
    m_playerProfile = GameContext::Instance()->PlayerProfile;
    CloudSaveManager::Save();
    m_expiredTimerString = Localisation::Translate("TIMER_EXPIRED");
    m_playerProfile->IncrementValue(ProfileKeys::RetryDeathCounter, 1, IncrementContext::NotRelevant);
    const auto& run = GameContext::Instance()->GameModeManager;
    // A completed run changes the title and leaves the message alone; otherwise the obstacle, if
    // there was one, goes into the message. With neither, both texts stay as they were.
    if (m_titleText && run && run->m_runCompleted) // lost, and yet nobody caught them
        LocaliseTextExtensions::SetText(m_titleText, "RUN_OUT_OF_TIME");
    else if (const auto obstacle = PlayerDeath::LastDeathResult().obstacle; m_messageText && obstacle)
        LocaliseTextExtensions::SetText(m_messageText, WhatStopped(*obstacle));
    ShowDistance();
    m_animator->SetTrigger("Retry");
    // Cleared so that a panel shown again takes answers again, since Retry and Exit leave it set.
    m_exiting = false;
    StartRoutine(TakeAnswersLater());
}

/// As the run's display left off.
void RetryPopup::ShowDistance() const
{
    const UIHUD& display = *GameContext::Instance()->HUD;
    const bool isKnown = display.ProgressMetricType() == UIHUD::MetricType::Distance;
    m_distanceText->GetObject()->Parent()->SetActive(isKnown);
    // Copies the display's finished string, postfix included, so that both show the same number.
    if (isKnown)
        m_distanceText->SetText(display.MetricText()->GetText());
}

engine::Routine RetryPopup::TakeAnswersLater()
{
    GetComponent<engine::CanvasGroup>()->SetInteractable(false);
    TimeToLook timeToLook(m_restNeeded);
    // The frame is awaited before the first check, so the panel stays uninteractable for at least
    // one frame whatever m_restNeeded is.
    do
        co_await engine::NextFrame();
    while (!timeToLook.IsOver(IsHammering()));
    GetComponent<engine::CanvasGroup>()->SetInteractable(true);
    const engine::InputDevice device = engine::Input::LastDevice();
    engine::EventSystem* events = engine::EventSystem::Current();
    // Keys and gamepad need a selected button to start from; for other devices nothing is selected
    // here.
    if (events && (device == engine::InputDevice::Keyboard || device == engine::InputDevice::Gamepad))
        events->Select(m_retryButton->GetObject());
}

void RetryPopup::OnUpdate()
{
    const auto game = GameContext::Instance();
    if (m_exiting || !game->PlayerInputManager || !game->PlayerInputManager->PlayerInput())
        return;
    PlayerInput& input = *game->PlayerInputManager->PlayerInput();
    input.UpdateInputMenu();
    // Kept up to date even while the button is not interactable, so a press that began during the
    // wait already counts as held and has to be let go first. Readings of false, true, true give
    // one Retry, at the first true.
    const bool wasHeld = std::exchange(m_continueHeld, input.ControllerContinue);
    if (input.ControllerContinue && !wasHeld && m_retryButton->IsInteractable())
        Retry();
}

void RetryPopup::OnBackButtonHit()
{
    if (!m_exiting && m_retryButton->IsInteractable())
        Exit();
}

void RetryPopup::Retry()
{
    // The first call sets m_exiting and goes on. A second Retry or Exit, say from the button and
    // from OnUpdate in the same frame, returns at this check.
    if (std::exchange(m_exiting, true))
        return;
    GameContext::Instance()->HUD->Restart();
}

void RetryPopup::Exit()
{
    if (std::exchange(m_exiting, true))
        return;
    const auto game = GameContext::Instance();
    Audio::PlaySoundEvent(Audio::LoadMenuMusic);
    game->LoadingScreenTipManager->ForceChangePhase(Constants::MenuPhaseName);
    game->UIManager->EnableLoadingScreen(true, false, false);
    game->HUD->OnExitButtonPressed();
}

void RetryPopup::Upgrade()
{
    // Whoever sets canUpgrade must set the weapon too, as its index is read here. Without
    // canUpgrade the player is led to the lockbox instead.
    if (m_upgradeDetails.canUpgrade)
    {
        m_playerProfile->SetValue(ProfileKeys::UIArmorySelectedWeapon, m_upgradeDetails.weapon->m_weaponIndex);
        m_playerProfile->SetValue(ProfileKeys::UINavigateToWeaponDetails, true);
        m_playerProfile->SetValue(ProfileKeys::FromRetryNavigateToWeaponDetails, true);
        OnReadyForUpgradeConversion.Raise();
    }
    else
    {
        m_playerProfile->SetValue(ProfileKeys::UINavigateToLockbox, true);
        m_playerProfile->SetValue(ProfileKeys::FromRetryNavigateToLockbox, true);
        OnWeaponUnderPoweredConversion.Raise();
    }
    // Comes last, since the destination has to be in the profile before the run is left.
    Exit();
}

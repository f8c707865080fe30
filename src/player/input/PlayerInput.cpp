/*
 * Gathers what gamepad, keys, mouse and screen buttons ask for into public fields that the rest of
 * the game reads. UpdateInput takes the gamepad first and the keyboard second, then drops the
 * actions during a pause or while a lock from a screen button holds. It also keeps
 * ForgetAfterFrames running, which lowers the short-lived flags at the end of each frame, so they
 * have to be read between those two points. The pause button is handled apart from this, in
 * OnUpdate.
 */
#include "player/input/PlayerInput.h"

#include "companions/Squad.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Selectable.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/scenes/Scene.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/RunState.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "player/GamepadManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/input/ShootSwipeZone.h"
#include "player/input/TouchControlFade.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "ui/hud/SquadAbilityHUDButtons.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/abilities/WhipAbilityComponent.h"

#include <algorithm>
#include <span>
#include <utility>

using engine::Input;
using engine::Key;

namespace
{

SquadAbilityHUDButtons* SquadButtons()
{
    const UIHUD* display = GameContext::Instance()->HUD.get();
    return display ? display->SquadAbilityHUDButtons() : nullptr;
}

void TriggerSecondaryFire(WeaponBehaviour& weapon, SecondaryFireComponent& ability)
{
    const auto game = GameContext::Instance();
    // The cutscene manager may be missing, but PlayerDeath and PlayerLastChance are used unchecked
    // and must exist whenever a weapon can fire.
    if ((game->CutsceneManager && game->CutsceneManager->IsPlayingCutscene()) || !game->PlayerDeath->IsAlive() ||
        game->PlayerLastChance->IsShanking())
        return;
    ability.TriggerSecondaryFire();
    const auto* whip = dynamic_cast<const WhipAbilityComponent*>(&ability);
    // A whip that uses regular ammo is the one case that skips the reload check.
    if (!whip || !whip->UsesRegularAmmo())
        weapon.CheckForReload();
}

using GamepadMappings = std::vector<GamepadMappingDefinition::GamepadMapping>;

const GamepadMappings& CurrentMappings()
{
    // Gives the reference something lasting to point to when there is no manager or no mapping, so
    // callers can loop without a check.
    static const GamepadMappings None;
    const auto& manager = GameContext::Instance()->GamepadManager;
    const GamepadMappingDefinition* definition = manager ? manager->CurrentGamePadMapping() : nullptr;
    return definition ? definition->m_gamepadMappings : None;
}

/// Of those that wait for the player.
void TriggerFirstSquadAbility()
{
    const auto& world = GameContext::Instance()->WorldManager;
    const Squad* squad = world ? world->m_levelSquad.get() : nullptr;
    if (!squad)
        return;
    // Just the first match in the squad's order is triggered, and nothing happens if there is
    // none.
    const auto first = std::ranges::find_if(
        squad->Abilities, [](const OwnedAbility& ability) { return ability->AbilityData().m_isHandledByPlayer; });
    if (first != squad->Abilities.end())
        (*first)->Trigger();
}

/// Shows only to those who play with fingers, and is in nobody else's way.
bool IsForThumbs(const engine::Graphic* graphic)
{
    const engine::SceneObject& control = *graphic->GetObject();
    return control.GetComponent<ShootSwipeZone>() || control.GetComponentInParents<TouchControlFade>();
}

} // namespace

void PlayerInput::Describe(engine::TypeBuilder<PlayerInput>& type)
{
    type.Field("m_UIButtons", &PlayerInput::m_UIButtons)
        .Field("m_useRightHandButtons", &PlayerInput::m_useRightHandButtons)
        .Method("OnAttackTapped", &PlayerInput::OnAttackTapped)
        .Method("OnAttackHeld", &PlayerInput::OnAttackHeld)
        .Method("OnAttackReleased", &PlayerInput::OnAttackReleased)
        .Method("OnSwipe", &PlayerInput::OnSwipe)
        .Method("OnSecondaryFireButtonPressed", &PlayerInput::OnSecondaryFireButtonPressed)
        .Method("OnSquadAbilityButtonPressed", &PlayerInput::OnSquadAbilityButtonPressed)
        .Method("ToggleVisualButton", &PlayerInput::ToggleVisualButton)
        .Method("ResetLevel", &PlayerInput::ResetLevel);
}

void PlayerInput::OnEnable()
{
    m_debugMenu = engine::FindByTag(Constants::TagDebugMenu);
    if (m_UIButtons)
        m_UIButtons->SetActive(true);
    if (const auto game = GameContext::Instance(); game && game->HUD)
        game->HUD->ShowRightHandInputButtons(m_useRightHandButtons);
}

void PlayerInput::OnDisable()
{
    if (m_UIButtons)
        m_UIButtons->SetActive(false);
    // The routine loops forever, so it has to be stopped here; UpdateInput starts a new one after
    // the next enabling.
    StopRoutine(m_forgetting);
    m_forgetting = {};
}

/// Whoever climbs or uses their knife can pause, too, though nobody asks where they want to go.
void PlayerInput::OnUpdate()
{
    // UpdateGamepad leaves the pause button out, so a press is not carried out twice in a frame.
    for (const auto& mapping : CurrentMappings())
        if (mapping.m_inputType == InputTypes::Pause && Input::ButtonDown(mapping.m_actionID))
            Execute(InputTypes::Pause, 1.0f);
}

void PlayerInput::UpdateInput(bool movementEnabled)
{
    ResetInputStates();
    // The value found on entry goes through its own push before the others can replace it. Gamepad
    // and keyboard write later, so a held key wins over the gamepad, and the gamepad over what was
    // there before.
    HorizontalInput = m_pushOfScheme.Read(HorizontalInput);
    TappedAny |= IsAnythingPressed();
    UpdateGamepad();
    UpdateKeyboard();
    // A finger may still hold a button on the screen, and the press that closed the menu is not for the run.
    const bool isPaused = Utils::IsRunPaused();
    // The exchange returns the state of the frame before, so the actions are dropped in paused
    // frames and in the first one after. Paused in frame 10 and running in 11, they count again
    // from 12. The lock is not processed meanwhile and outlasts the pause.
    if (std::exchange(m_wasPaused, isPaused) || isPaused)
        Attacking = ThrowingGrenade = SwappingWeapon = false;
    else
        ProcessLockedState();
    // Comes last, so that it overrules every source above.
    if (!movementEnabled)
        HorizontalInput = 0.0f;
    // The handle keeps a second routine from starting beside the first.
    if (!m_forgetting.Running() && GetObject()->ActiveInHierarchy())
        m_forgetting = StartRoutine(ForgetAfterFrames());
}

int PlayerInput::NewTouches()
{
    return static_cast<int>(std::ranges::count(Input::Touches(), engine::TouchPhase::Began, &engine::Touch::phase));
}

bool PlayerInput::IsAnythingPressed()
{
    return Input::AnyDown() || NewTouches() > 0;
}

void PlayerInput::UpdateInputMenu()
{
    // The whole update runs even though steering and shooting are wiped below, because it also
    // sets the taps and continue flags, which are left standing.
    UpdateInput(false);
    SwappingWeapon = false;
    InstantGrenade = false;
    HorizontalInput = 0.0f;
    HorizontalInputChange = 0.0f;
    Attacking = false;
}

engine::Routine PlayerInput::ForgetAfterFrames()
{
    while (true)
    {
        // Waiting first lets everything in the frame see the flags before they fall. The sources
        // only raise them, so without this a single tap would count forever. ThrowingGrenade and
        // SwappingWeapon are not lowered here and outlast the frame.
        co_await engine::EndOfFrame();
        Attacking = false;
        InstantGrenade = false;
        TappedAny = false;
        Tapped = false;
        ControllerContinue = false;
        KeyboardContinue = false;
    }
}

void PlayerInput::UpdateGamepad()
{
    for (const auto& mapping : CurrentMappings())
    {
        // An axis is passed on in each frame, even at 0, which is why Attack and Horizontal test
        // the value in Execute. A button arrives once, as 1, when it goes down. Inputs that ignore
        // the value belong on buttons, or they would act in every frame.
        if (mapping.m_isAxis)
            Execute(mapping.m_inputType, mapping.m_inputType == InputTypes::Attack ? Input::AxisRaw(mapping.m_actionID)
                                                                                   : Input::Axis(mapping.m_actionID));
        else if (mapping.m_inputType != InputTypes::Pause && Input::ButtonDown(mapping.m_actionID))
            Execute(mapping.m_inputType, 1.0f);
    }
}

void PlayerInput::Execute(InputTypes input, float value)
{
    // During a pause just these two get through, so that the player can still confirm and reach
    // the pause handling.
    if (input != InputTypes::Pause && input != InputTypes::Tap && Utils::IsRunPaused())
        return;
    // Axes arrive in each frame and would flood the log.
    if (input != InputTypes::Attack && input != InputTypes::Horizontal && input != InputTypes::Vertical &&
        input != InputTypes::Restart)
        engine::Log::Plain("PlayerInput:: Input: " + base::EnumToText(input));
    switch (input)
    {
    case InputTypes::Attack:
        // Added rather than assigned, so that one trigger at rest does not cancel another mapping
        // that fires.
        Attacking |= value != 0.0f;
        break;
    case InputTypes::Tap:
        TappedAny = Tapped = ControllerContinue = true;
        break;
    case InputTypes::Horizontal:
        value = m_pushOfGamepad.Read(value);
        // A stick at rest must not overwrite the steering found before, nor claim that the last
        // movement came from a gamepad.
        if (value == 0.0f)
            break;
        HorizontalInput = value;
        LastMovementInputFromGamepad = true;
        break;
    case InputTypes::GrenadeSecondaryFire:
        ThrowingGrenade = true;
        break;
    case InputTypes::SwapWeapon:
        SwappingWeapon = true;
        break;
    case InputTypes::SwapWeaponModes:
        OnSecondaryFireButtonPressed();
        break;
    case InputTypes::Pause:
        if (const auto& display = GameContext::Instance()->HUD)
            display->AttemptToPause();
        break;
    case InputTypes::SquadAbility:
        TriggerFirstSquadAbility();
        break;
    case InputTypes::Vertical:
    case InputTypes::Restart:
        break;
    }
}

bool PlayerInput::IsPressedByMouse()
{
    return std::ranges::any_of(Input::Touches(), [](const engine::Touch& touch) {
        return touch.isMouse && touch.phase == engine::TouchPhase::Began;
    });
}

/// A click shoots on both sides of the screen, and steers on neither: that is for the other hand, on the keys.
bool PlayerInput::ShootsByMouse()
{
    const std::span<const engine::Touch> touches = Input::Touches();
    const auto mouse = std::ranges::find(touches, true, &engine::Touch::isMouse);
    // The place of the press decides for as long as the button is held, so dragging onto or off a
    // control changes nothing. The test also holds when nothing lies under the mouse, since all_of
    // is true for an empty list.
    if (mouse == touches.end() || mouse->phase == engine::TouchPhase::Ended)
        m_mouseIsOnRoad = false;
    else if (mouse->phase == engine::TouchPhase::Began)
        m_mouseIsOnRoad = std::ranges::all_of(engine::EventSystem::GraphicsAt(mouse->position), &IsForThumbs);
    return m_mouseIsOnRoad;
}

void PlayerInput::UpdateKeyboard()
{
    KeyboardContinue |= Input::Down(Key::Return);
    // This and the early keys are brought up to date before the pause check, so that a press or a
    // release during the pause is not missed.
    const bool shootsByMouse = ShootsByMouse();
    std::erase_if(m_earlyKeys, [](Key key) { return !Input::Held(key); });
    if (Utils::IsRunPaused())
        return;
    Attacking |= shootsByMouse;
    // Left wins when both directions are held.
    const bool left = IsSteering(Key::LeftArrow) || IsSteering(Key::A);
    if (left || IsSteering(Key::RightArrow) || IsSteering(Key::D))
    {
        HorizontalInput = left ? -1.0f : 1.0f;
        HorizontalInputChange = left ? -0.1f : 0.1f;
        LastMovementInputFromGamepad = false;
    }
    // Held keys raise their flags anew in each frame, since ForgetAfterFrames lowers these three
    // at its end.
    if (Input::Held(Key::Space))
        Attacking = Tapped = ControllerContinue = true;
    if (Input::Held(Key::R))
        SwappingWeapon = true;
    if (Input::Down(Key::G))
        ThrowingGrenade = true;
    if (Input::Down(Key::E))
        OnSecondaryFireButtonPressed();
    // Q acts when it is let go and presses every squad button, while the gamepad triggers just the
    // first ability that waits for the player.
    if (const SquadAbilityHUDButtons* buttons = Input::Up(Key::Q) ? SquadButtons() : nullptr)
        for (int index = 0; index < buttons->ButtonCount(); ++index)
            OnSquadAbilityButtonPressed(index);
}

void PlayerInput::AwaitNewSteering()
{
    // Keys held now are ignored until UpdateKeyboard sees them released. If A is down at this
    // moment, it does nothing until it is pressed again, but D can steer at once.
    for (const Key key : {Key::LeftArrow, Key::A, Key::RightArrow, Key::D})
        if (Input::Held(key))
            m_earlyKeys.insert(key);
    m_pushOfScheme.AwaitAnother();
    m_pushOfGamepad.AwaitAnother();
}

void PlayerInput::SetControlType(bool swipeBased)
{
    SwipeControls = swipeBased;
    if (!m_UIButtons)
        return;
    for (engine::SceneObject* button : m_UIButtons->Children())
        if (button->Name() == "Grenade")
            button->SetActive(!swipeBased);
}

void PlayerInput::LockGamepadStates()
{
    engine::Log::Plain("PlayerInput:: Lock gamepad states");
    // Clearing the flags covers this frame; the lock set below covers the following ones, for as
    // long as the press lasts.
    TappedAny = Tapped = ControllerContinue = Attacking = ThrowingGrenade = SwappingWeapon = false;
    m_gamepadInputLocked = true;
}

void PlayerInput::ProcessLockedState()
{
    if (!m_gamepadInputLocked)
        return;
    // Still wanting one of the three renews the lock and wipes the flags again. With fire held in
    // frames 1 to 3 and released in 4, the first three are swallowed, frame 4 unlocks, and a press
    // in 5 shoots.
    if (Attacking || ThrowingGrenade || SwappingWeapon)
    {
        LockGamepadStates();
        return;
    }
    m_gamepadInputLocked = false;
    engine::Log::Plain("PlayerInput:: Unlock gamepad states");
}

void PlayerInput::OnSwipe(float swipeLength)
{
    // This falls at the end of the frame, while SwipeLength keeps its value until the next swipe.
    InstantGrenade = true;
    SwipeLength = swipeLength;
}

void PlayerInput::OnSecondaryFireButtonPressed()
{
    OnSecondaryFireButtonPressedGamepad();
}

bool PlayerInput::OnSecondaryFireButtonPressedGamepad()
{
    const auto& attack = GameContext::Instance()->PlayerAttack;
    WeaponBehaviour* weapon = attack ? attack->EquippedWeapon() : nullptr;
    SecondaryFireComponent* ability = weapon ? weapon->SecondaryFireWeaponComponent() : nullptr;
    if (!ability || !ability->SecondaryFireAvailable())
        return false;
    TriggerSecondaryFire(*weapon, *ability);
    // Tells that an ability was available, even if a cutscene, a death or a struggle then kept it
    // from firing.
    return true;
}

void PlayerInput::OnSquadAbilityButtonPressed(int abilityIndex)
{
    SquadAbilityHUDButtons* buttons = SquadButtons();
    // A missing display or an index out of range is ignored, so callers need not check either.
    if (buttons && abilityIndex >= 0 && abilityIndex < buttons->ButtonCount())
        buttons->PressButton(abilityIndex);
}

void PlayerInput::ToggleVisualButton(std::string buttonName)
{
    if (m_debugMenu)
        for (engine::Button* button : m_debugMenu->GetComponentsInChildren<engine::Button>(engine::Inactive::Include))
            if (button->Name() == buttonName)
                button->Press();
}

void PlayerInput::ResetLevel()
{
    engine::Scenes::Load(engine::Scenes::Active().Path());
}

void PlayerInput::ResetInputStates()
{
    // Clears just the two debug speeds, at the start of each update, so whoever sets them must do
    // so again in every frame.
    DebugSlowDown = false;
    DebugSpeedUp = false;
}

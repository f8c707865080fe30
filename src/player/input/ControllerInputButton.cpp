/*
 * Raises the click of a linked screen button when the flag of PlayerInput that applies goes from
 * off to on, then locks the gamepad states so that the same press does not act in the game too.
 */
#include "player/input/ControllerInputButton.h"

#include "engine/controls/Selectable.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/input/PlayerInput.h"
#include "player/input/PlayerInputManager.h"

#include <utility>

void ControllerInputButton::Describe(engine::TypeBuilder<ControllerInputButton>& type)
{
    type.Field("m_tapSpecific", &ControllerInputButton::m_tapSpecific)
        .Field("m_button", &ControllerInputButton::m_button);
}

/// After everybody who reads the controls: at a mounted gun that is late.
void ControllerInputButton::OnLateUpdate()
{
    PlayerInput& input = *GameContext::Instance()->PlayerInputManager->PlayerInput();
    const bool pressed = GameContext::IsAndroidPC() ? input.KeyboardContinue
                         : m_tapSpecific            ? input.ControllerContinue
                                                    : input.TappedAny;
    // The exchange stores the new state before the test, so a flag that stays up clicks once and
    // its fall only rearms the button.
    if (std::exchange(m_isHeld, pressed) || !pressed)
        return;
    m_button->OnClick().Raise();
    input.LockGamepadStates();
}

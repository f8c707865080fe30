#include "player/RegisterTypes.h"

#include "player/FreeAimingModeNoSnapping.h"
#include "player/GamepadManager.h"
#include "player/PlayerAnimation.h"
#include "player/PlayerAttack.h"
#include "player/PlayerBreathing.h"
#include "player/PlayerCamera.h"
#include "player/PlayerCollisionEventPropagator.h"
#include "player/PlayerCollisionHandler.h"
#include "player/PlayerDeath.h"
#include "player/PlayerDeathZone.h"
#include "player/PlayerFootsteps.h"
#include "player/PlayerLastChance.h"
#include "player/PlayerMovement.h"
#include "player/Vehicle.h"
#include "player/input/ControllerInputButton.h"
#include "player/input/ControllerStateRules.h"
#include "player/input/GamepadConnectionUI.h"
#include "player/input/OnscreenJoystick.h"
#include "player/input/PlayerInputManager.h"
#include "player/input/PlayerInputSingleStick.h"
#include "player/input/PlayerInputTap.h"
#include "player/input/PlayerInputTilt.h"
#include "player/input/ShootSwipeZone.h"
#include "player/input/StickPicture.h"

using engine::TypeRegistry;

void RegisterPlayerTypes()
{
    TypeRegistry::Add<PlayerMovement, PlayerCollisionHandler, PlayerCollisionEventPropagator, PlayerDeath,
                      PlayerDeathZone>();
    TypeRegistry::Add<PlayerAnimation, PlayerAttack, PlayerLastChance>();
    TypeRegistry::Add<FreeAimingModeNoSnapping, Vehicle>();
    TypeRegistry::Add<PlayerCamera, PlayerBreathing, PlayerFootsteps>();
    TypeRegistry::Add<PlayerInputManager, PlayerInputSingleStick, PlayerInputTap, PlayerInputTilt>();
    TypeRegistry::Add<OnscreenJoystick, ShootSwipeZone, StickPicture>();
    TypeRegistry::Add<GamepadManager, GamepadConnectionUI, ControllerInputButton, ControllerStateRules>();
}

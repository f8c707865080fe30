/*
 * Enters the player's component types into the engine's type registry, one call for each class.
 * Content can then name these components, and so reach the fields and methods that a class lists
 * in its Describe. The includes are needed in full, since each call is a template that works on
 * the class itself. A new component needs both its header above and its own line below.
 */
#include "player/RegisterTypes.h"

#include "player/ArmVisualOverrideComponent.h"
#include "player/GamepadManager.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/LastChanceRelays.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerDeathZone.h"
#include "player/dying/PlayerLastChance.h"
#include "player/input/ControllerInputButton.h"
#include "player/input/ControllerStateRules.h"
#include "player/input/FreeCornerPlace.h"
#include "player/input/GamepadConnectionUI.h"
#include "player/input/OnscreenJoystick.h"
#include "player/input/PlayerInputManager.h"
#include "player/input/PlayerInputSingleStick.h"
#include "player/input/PlayerInputTap.h"
#include "player/input/PlayerInputTilt.h"
#include "player/input/ShootSwipeZone.h"
#include "player/input/StickPicture.h"
#include "player/input/TouchControlFade.h"
#include "player/input/TouchControls.h"
#include "player/running/GroundFallCounteractor.h"
#include "player/running/GroundFallHelper.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerBreathing.h"
#include "player/running/PlayerCollisionEventPropagator.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerFootsteps.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/NVGEnabler.h"
#include "player/sight/NightVisionControl.h"
#include "player/sight/PlayerCamera.h"
#include "player/sight/ScopeRenderingMixer.h"
#include "player/vehicles/Vehicle.h"
#include "player/vehicles/VehicleCrashSequence.h"
#include "player/vehicles/VehicleEnterChecker.h"
#include "player/vehicles/VehicleEnteredCallBack.h"
#include "player/vehicles/VehicleMovement.h"
#include "player/vehicles/VehicleStopChecker.h"
#include "player/vehicles/VehicleZombieCollider.h"

// Run this before content that uses these components is loaded. It keeps no note of having run, so
// a second call would repeat each registration.
void RegisterPlayerTypes()
{
    // The list is in alphabetical order, not in order of dependence, which makes a forgotten or
    // doubled entry easy to spot.
    engine::TypeRegistry::Add<ArmVisualOverrideComponent>();
    engine::TypeRegistry::Add<ControllerInputButton>();
    engine::TypeRegistry::Add<ControllerStateRules>();
    engine::TypeRegistry::Add<FreeAimingModeNoSnapping>();
    engine::TypeRegistry::Add<FreeCornerPlace>();
    engine::TypeRegistry::Add<GamepadConnectionUI>();
    engine::TypeRegistry::Add<GamepadManager>();
    engine::TypeRegistry::Add<GroundFallCounteractor>();
    engine::TypeRegistry::Add<GroundFallHelper>();
    engine::TypeRegistry::Add<NightVisionControl>();
    // The order ignores upper and lower case, which is why this one follows NightVisionControl.
    engine::TypeRegistry::Add<NVGEnabler>();
    engine::TypeRegistry::Add<OnscreenJoystick>();
    engine::TypeRegistry::Add<PlayerAnimation>();
    engine::TypeRegistry::Add<PlayerAttack>();
    engine::TypeRegistry::Add<PlayerBreathing>();
    engine::TypeRegistry::Add<PlayerCamera>();
    engine::TypeRegistry::Add<PlayerCollisionEventPropagator>();
    engine::TypeRegistry::Add<PlayerCollisionHandler>();
    engine::TypeRegistry::Add<PlayerDeath>();
    engine::TypeRegistry::Add<PlayerDeathZone>();
    engine::TypeRegistry::Add<PlayerFootsteps>();
    // The manager and the ways to steer are entered one by one. PlayerInput, the type that
    // PlayerAttack holds on to, has no line of its own here.
    engine::TypeRegistry::Add<PlayerInputManager>();
    engine::TypeRegistry::Add<PlayerInputSingleStick>();
    engine::TypeRegistry::Add<PlayerInputTap>();
    engine::TypeRegistry::Add<PlayerInputTilt>();
    engine::TypeRegistry::Add<PlayerLastChance>();
    // No include bears this name: the class arrives with another header, as do
    // SoldierLastChanceAnimationEvents and StruggleAnimator further down. Check for such
    // passengers before removing an include that looks unused.
    engine::TypeRegistry::Add<PlayerLastChanceAnimationEvents>();
    engine::TypeRegistry::Add<PlayerMovement>();
    engine::TypeRegistry::Add<ScopeRenderingMixer>();
    engine::TypeRegistry::Add<ShootSwipeZone>();
    engine::TypeRegistry::Add<SoldierLastChanceAnimationEvents>();
    engine::TypeRegistry::Add<StickPicture>();
    engine::TypeRegistry::Add<StruggleAnimator>();
    engine::TypeRegistry::Add<TouchControlFade>();
    engine::TypeRegistry::Add<TouchControls>();
    engine::TypeRegistry::Add<Vehicle>();
    // This class too has no include of its own name, and the same goes for
    // VehicleEnterCheckerInstant, VehicleEnterCheckerInstantDivided and VehicleMovementAnimated.
    engine::TypeRegistry::Add<VehicleBlocker>();
    engine::TypeRegistry::Add<VehicleCrashSequence>();
    engine::TypeRegistry::Add<VehicleEnterChecker>();
    // A variant needs its own entry, because each call adds just the type between the brackets;
    // the line for VehicleEnterChecker does not cover it.
    engine::TypeRegistry::Add<VehicleEnterCheckerInstant>();
    engine::TypeRegistry::Add<VehicleEnterCheckerInstantDivided>();
    engine::TypeRegistry::Add<VehicleEnteredCallBack>();
    engine::TypeRegistry::Add<VehicleMovement>();
    engine::TypeRegistry::Add<VehicleMovementAnimated>();
    engine::TypeRegistry::Add<VehicleStopChecker>();
    engine::TypeRegistry::Add<VehicleZombieCollider>();
}

/*
 * Sets the torch animation's speed and head bob once, at Init rather than at equip, then has the
 * movement update itself.
 */
#include "weapons/feel/PlayerAnimParamLockComponent.h"

#include "player/running/PlayerMovement.h"
#include "weapons/WeaponBehaviour.h"

void PlayerAnimParamLockComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    PlayerMovement& movement = *weapon->PlayerMovement;
    movement.SetFlashLightAnimationSpeed(-1.0f);
    movement.SetFlashLightAnimationHeadBob(0.0f);
    movement.UpdateVelocityAndAnimationSpeed();
}

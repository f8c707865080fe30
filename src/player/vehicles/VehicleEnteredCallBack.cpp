/*
 * Passes the end of the climbing-in animation state on to the equipped weapon's WeaponAnimations,
 * and does nothing if no weapon or no such component is there.
 */
#include "player/vehicles/VehicleEnteredCallBack.h"

#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/models/WeaponAnimations.h"

void VehicleEnteredCallBack::OnStateExit(engine::Animator&, const engine::AnimatorState&)
{
    const WeaponBehaviour* hands = GameContext::Instance()->PlayerAttack->EquippedWeapon();
    if (auto* animations = hands ? hands->GetComponent<WeaponAnimations>() : nullptr)
        animations->OnVehicleEntered();
}

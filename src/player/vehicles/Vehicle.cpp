/*
 * Carries out the stages of a ride: SetState runs the setup that belongs to the new state. Getting
 * in lets the companions pass through the vehicle and blocks their abilities; riding gives the
 * player movement and attack back, tied to the vehicle and its gun; stopping lets the player off,
 * lifts the block and can remove the vehicle. The gun's animator is fetched when riding starts,
 * and SetDriving uses it from then on.
 */
#include "player/vehicles/Vehicle.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"
#include "player/vehicles/VehicleEnterChecker.h"
#include "player/vehicles/VehicleMovement.h"
#include "player/vehicles/VehicleStopChecker.h"
#include "player/vehicles/VehicleZombieCollider.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponQueries.h"
#include "weapons/models/WeaponModelCache.h"

using engine::Collider;
using engine::Inactive;
using engine::SceneObject;

namespace
{

std::vector<Collider*> SolidCollidersOf(const SceneObject& object)
{
    // Inactive parts count too, as they may be shown later. Triggers are left out, so that they go
    // on noticing the companions.
    std::vector<Collider*> colliders = object.GetComponentsInChildren<Collider>(Inactive::Include);
    std::erase_if(colliders, [](const Collider* collider) { return collider->IsTrigger(); });
    return colliders;
}

} // namespace

void Vehicle::Describe(engine::TypeBuilder<Vehicle>& type)
{
    type.Field("m_staticOnlyObjects", &Vehicle::m_staticOnlyObjects)
        .Field("m_dynamicOnlyObjects", &Vehicle::m_dynamicOnlyObjects)
        .Field("m_weaponToEquip", &Vehicle::m_weaponToEquip)
        .Field("m_characterAnimatorDrivingBlend", &Vehicle::m_characterAnimatorDrivingBlend)
        .Field("m_aimAngle", &Vehicle::m_aimAngle)
        .Field("m_cleanupWhenFinished", &Vehicle::m_cleanupWhenFinished)
        .Field("m_vehicleMovement", &Vehicle::m_vehicleMovement)
        .Field("m_collisonEnter", &Vehicle::m_collisonEnter)
        .Field("m_stopChecker", &Vehicle::m_stopChecker)
        .Field("m_vehicleZombieCollider", &Vehicle::m_vehicleZombieCollider)
        .Method("SetVehicleIdle", &Vehicle::SetVehicleIdle);
}

/// The gun is made while the level loads, not when it is needed.
void Vehicle::OnStart()
{
    WeaponModelCache* models = GameContext::Instance()->PlayerAttack->WeaponModelCache();
    const WeaponDefinition* gun = Utils::GetWeaponDefinitionFromName(m_weaponToEquip);
    // An unknown weapon name or a missing cache just means that nothing is prepared here.
    if (models && gun)
        models->AddToCache(*gun);
}

// Accepts a state from whatever state it is in, and setting the same one twice repeats its setup;
// the order is up to the callers. The new state is stored last, so CurrentState still gives the
// old one while the setup runs.
void Vehicle::SetState(VEHICLE_STATE state)
{
    switch (state)
    {
    case VEHICLE_STATE::IDLE:
        SetVehicleIdle();
        break;
    case VEHICLE_STATE::MOVING_TO:
        SetVehicleApproached();
        break;
    case VEHICLE_STATE::ACTIVE:
        SetupPlayerOnVehicle();
        break;
    case VEHICLE_STATE::STOPPED:
        SetupPlayerLeavingVehicle();
        break;
    }
    m_currentState = state;
}

void Vehicle::SetStaticObjectsState(bool active) const
{
    // One flag drives both lists in opposite ways, so the standing and the riding look are not
    // shown together.
    ListUtils::SetActive(m_staticOnlyObjects, active);
    ListUtils::SetActive(m_dynamicOnlyObjects, !active);
}

void Vehicle::SetDriving(float blend) const
{
    GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_DRIVING, blend);
    // Before the first ride there is no animator of the gun yet, and the player's own parameter is
    // set alone.
    if (m_weaponAnimator)
        m_weaponAnimator->SetFloat(PlayerAnimation::PARAM_DRIVING, blend);
}

// Getting in

void Vehicle::SetVehicleApproached()
{
    SetIgnoreCollisions();
    GameContext::Instance()->WorldManager->SetCompanionAbilitiesBlock(true);
}

/// A dog may run beside it, and through it.
void Vehicle::SetIgnoreCollisions()
{
    // The pairs stay ignored, so one pass is enough even if the state is set again.
    if (m_collisionIgnoreSet)
        return;
    m_collisionIgnoreSet = true;
    const WorldManager& world = *GameContext::Instance()->WorldManager;
    // A copy, so that adding the single companion leaves the world's own list as it was. Empty
    // entries have to go before the loop follows them.
    std::vector<engine::Ref<SceneObject>> companions = world.m_levelCompanions;
    companions.push_back(world.m_companion);
    std::erase(companions, nullptr);
    const std::vector<Collider*> own = SolidCollidersOf(*GetObject());
    // Contacts are ignored pair by pair: a dog with 2 solid colliders and a vehicle with 3 make 6
    // pairs.
    for (const auto& companion : companions)
        for (Collider* theirs : SolidCollidersOf(*companion))
            for (Collider* collider : own)
                collider->IgnoreContacts(*theirs);
}

// Riding

void Vehicle::SetupPlayerOnVehicle()
{
    const auto game = GameContext::Instance();
    PlayerAttack& attack = *game->PlayerAttack;
    SetStaticObjectsState(false);
    // Those who get the player in have switched movement and attack off; the ride needs both
    // again.
    game->PlayerMovement->SetEnabled(true);
    attack.SetEnabled(true);
    attack.ActivateVehicleFreeAim(m_aimAngle);
    attack.EquipWeapon(m_weaponToEquip, true);
    attack.SetFollowObject(*GetObject());
    // Has to come after EquipWeapon, since the animator belongs to the weapon in hand, and before
    // SetAnimationToDriving, which writes to it.
    m_weaponAnimator = game->PlayerAnimation->WeaponAnimator();
    if (m_weaponAnimator)
        m_weaponAnimator->Advance(0.0f); // it is in hand at once
    game->PlayerMovement->MountVehicle(*GetObject());
    if (m_vehicleMovement)
        m_vehicleMovement->ActivateMovement();
    SetAnimationToDriving();
}

void Vehicle::SetupPlayerLeavingVehicle()
{
    constexpr float SecondsInSight = 3.0f;
    const auto game = GameContext::Instance();
    if (m_vehicleMovement)
        m_vehicleMovement->ExitVehicle();
    game->PlayerMovement->DismountVehicle();
    // The object lasts for three more seconds, so the lines below can still use it.
    if (m_cleanupWhenFinished)
        engine::Destroy(GetObject(), SecondsInSight);
    game->PlayerCamera->OnVehicleExited();
    SetDriving(0.0f);
    // Here triggers and inactive parts are included: what remains in sight should neither block
    // the road nor set something off.
    for (Collider* collider : GetObject()->GetComponentsInChildren<Collider>(Inactive::Include))
        collider->SetEnabled(false);
    game->WorldManager->SetCompanionAbilitiesBlock(false);
}

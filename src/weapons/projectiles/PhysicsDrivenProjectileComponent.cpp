/*
 * Throws the projectile by giving its rigidbody one starting velocity: m_force turned the way the
 * player runs or aims, plus the speed the player already has. After the launch only the
 * interpolation is touched again, one frame later.
 */
#include "weapons/projectiles/PhysicsDrivenProjectileComponent.h"

#include "engine/physics/Rigidbody.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerMovement.h"
#include "weapons/targeting/FreeAimComponent.h"

using engine::Quaternion;
using engine::Rigidbody;

namespace
{

/// Where the player runs; with a weapon that turns freely, where that points.
Quaternion ThrowOrientation(const PlayerAttack& attack, const PlayerMovement& player)
{
    // An unarmed player still throws by the weapon last equipped at the start, so that weapon
    // decides whether free aim can apply.
    const WeaponBehaviour* weapon = attack.IsUnarmed() ? attack.LastEquippedStartingWeapon() : attack.EquippedWeapon();
    const bool aimsFreely =
        weapon && attack.FreeAim() && attack.EquippedWeaponParent()->GetComponentInChildren<FreeAimComponent>();
    return aimsFreely ? Quaternion::Euler(0.0f, attack.FreeAim()->CurrentAngle(), 0.0f) : player.GetPlayerOrientation();
}

} // namespace

void PhysicsDrivenProjectileComponent::Describe(engine::TypeBuilder<PhysicsDrivenProjectileComponent>& type)
{
    type.Field("m_force", &PhysicsDrivenProjectileComponent::m_force);
}

void PhysicsDrivenProjectileComponent::LaunchProjectile()
{
    const auto game = GameContext::Instance();
    const PlayerMovement& player = *game->PlayerMovement;
    // On a vehicle its rigidbody gives the speed; a vehicle without one falls back to the player's
    // own velocity.
    const Rigidbody* vehicle =
        player.OnVehicle() && player.Vehicle() ? player.Vehicle()->GetComponent<Rigidbody>() : nullptr;
    const engine::Vector3 carried = vehicle ? vehicle->Velocity() : player.GetPlayerVelocity(true);

    // Without a parent, nothing else's movement carries it along.
    GetObject()->SetParent(nullptr);
    Transform().SetRotation(Quaternion::Identity());
    Rigidbody& body = *GetComponent<Rigidbody>();
    body.SetKinematic(false);
    body.SetInterpolates(false); // or it would glide from where it was last
    StartRoutine(InterpolateFromNextFrame());
    // Running straight ahead, a force of (0, 4, 10) and a speed of (0, 0, 8) give (0, 4, 18).
    body.SetVelocity(ThrowOrientation(*game->PlayerAttack, player) * m_force + carried);
}

engine::Routine PhysicsDrivenProjectileComponent::InterpolateFromNextFrame()
{
    co_await engine::NextFrame();
    GetComponent<Rigidbody>()->SetInterpolates(true);
}

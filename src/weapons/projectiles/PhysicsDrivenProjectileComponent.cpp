#include "weapons/projectiles/PhysicsDrivenProjectileComponent.h"

#include "engine/physics/Rigidbody.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerMovement.h"

using engine::Rigidbody;

void PhysicsDrivenProjectileComponent::Describe(engine::TypeBuilder<PhysicsDrivenProjectileComponent>& type)
{
    type.Field("m_force", &PhysicsDrivenProjectileComponent::m_force);
}

void PhysicsDrivenProjectileComponent::LaunchProjectile()
{
    const PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
    const Rigidbody* vehicle =
        player.OnVehicle() && player.Vehicle() ? player.Vehicle()->GetComponent<Rigidbody>() : nullptr;
    const engine::Vector3 carried = vehicle ? vehicle->Velocity() : player.GetPlayerVelocity(true);

    GetObject()->SetParent(nullptr);
    Transform().SetRotation(engine::Quaternion::Identity());
    Rigidbody& body = *GetComponent<Rigidbody>();
    body.SetKinematic(false);
    body.SetInterpolates(false); // or it would glide from where it was last
    StartRoutine(InterpolateFromNextFrame());
    body.SetVelocity(player.GetPlayerOrientation() * m_force + carried);
}

engine::Routine PhysicsDrivenProjectileComponent::InterpolateFromNextFrame()
{
    co_await engine::NextFrame();
    GetComponent<Rigidbody>()->SetInterpolates(true);
}

#include "companions/abilities/AbilityActors.h"

#include "engine/animation/Animator.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "game/world/Raycasts.h"

using engine::Vector3;

bool AbilityActors::CanBeCalled(const CompanionBehaviour* actor)
{
    return actor && actor->State() != CompanionState::LastChanceAttacking;
}

Vector3 AbilityActors::OnGround(const Vector3& place, float above)
{
    bool hitGround = false;
    const Vector3 ground = Utils::RaycastToGround(place + above * Vector3::Up(), true, hitGround);
    return hitGround ? ground : place;
}

void AbilityActors::TakeOver(CompanionBehaviour& actor, const SquadAbility& ability)
{
    if (!actor.Enabled() || actor.State() == CompanionState::EndOfLevelStill) // it may lie or sit there
        actor.Animator()->SetTrigger(CompanionBehaviour::TRIGGER_START_RUNNING);
    actor.SetEnabled(false);
    actor.Obey(ability);
    actor.LeaveOff();
}

void AbilityActors::Halt(CompanionBehaviour& actor, const SquadAbility& ability)
{
    TakeOver(actor, ability);
    actor.Animator()->ResetTrigger(CompanionBehaviour::TRIGGER_START_RUNNING); // or it would get up at once,
    actor.Animator()->ResetTrigger(CompanionBehaviour::TRIGGER_JUMP);          // and leap on the spot
}

void AbilityActors::Move(CompanionBehaviour& actor, const Vector3& velocity)
{
    constexpr float Headway = 0.25f; // of its steps: less, and something bars the way
    engine::Transform& transform = actor.Transform();
    const Vector3 place = transform.Position();
    const Vector3 step = velocity * engine::Time::Delta();
    auto& capsule = *actor.GetComponent<engine::CharacterCapsule>();
    const Vector3 fall = capsule.Grounded() ? Vector3::Zero() : engine::Physics::Gravity();
    capsule.Move(step + fall * engine::Time::Delta());
    if (Dot(transform.Position() - place, step) < Headway * step.LengthSquared())
        transform.SetPosition(place + step); // a wreck on the road must not hold it for ever
    actor.StayAboveGround(place.y);
}

bool AbilityActors::RunAhead(CompanionBehaviour& actor, float distance)
{
    constexpr float Speed = 19.0f; // metres per second
    constexpr float Aside = 1.8f;  // metres, or the player would run into it; on the right the weapon would hide it
    const Vector3 player = GameContext::Instance()->WorldManager->m_playerPhysics->Transform().Position();
    const Vector3 place = actor.Transform().Position();
    const Vector3 goal = player + Vector3(-Aside, 0.0f, distance);
    if (place.z >= goal.z)
        return false;
    Move(actor, Vector3(goal.x - place.x, 0.0f, goal.z - place.z).Normalised() * Speed);
    return true;
}

/*
 * Burns one target at a time with a beam from the companion's weapon. A chosen target reaches
 * DamageZombie, which starts Attack: it takes aim, waits, lights the beam, leaves the damage to
 * Burn and then winds down. m_dotActive is set for that whole stretch, and CanTriggerWeapon
 * refuses while it is. Attack has to set m_lastDuration before Burn runs, since Burn both ends and
 * portions its damage by it.
 */
#include "weapons/damage/CompanionBeamDamageComponent.h"

#include "companions/ClampedRotatorNode.h"
#include "companions/CompanionWeaponBehaviour.h"
#include "companions/Squad.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/props/DestructibleProp.h"
#include "game/world/Tags.h"
#include "weapons/beams/BeamComponent.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>

using engine::SceneObject;
using engine::Time;

namespace
{

/// Where to burn it.
SceneObject* SpotOf(SceneObject& target)
{
    if (const auto* zombie = target.GetComponent<ZombieBehaviour>())
        return zombie->BloodSplatterLocator();
    const auto* prop = target.GetComponent<DestructibleProp>();
    return prop && prop->TargetSpot() ? prop->TargetSpot() : &target;
}

bool IsAlive(const SceneObject& target)
{
    // A zombie counts for as long as it can be interacted with, a prop while it has health. A
    // target that is neither counts as dead, so Burn deals it no slices.
    if (const auto* zombie = target.GetComponent<ZombieBehaviour>())
        return zombie->CanInteractWith();
    const auto* prop = target.GetComponent<DestructibleProp>();
    return prop && prop->Health() > 0.0f;
}

} // namespace

void CompanionBeamDamageComponent::Describe(engine::TypeBuilder<CompanionBeamDamageComponent>& type)
{
    using Self = CompanionBeamDamageComponent;
    type.Field("m_beamComponent", &Self::m_beamComponent)
        .Field("m_rotationNode", &Self::m_rotationNode)
        .Field("m_duration", &Self::m_duration)
        .Field("m_beamDelay", &Self::m_beamDelay)
        .Field("m_aimingTime", &Self::m_aimingTime)
        .Field("m_postBeamDelay", &Self::m_postBeamDelay);
}

engine::Animator& CompanionBeamDamageComponent::CompanionAnimator() const
{
    return *m_companionWeapon->Companion->Animator();
}

void CompanionBeamDamageComponent::OnEquip()
{
    HumanCompanionBehaviour& companion = *m_companionWeapon->Companion;
    m_beamComponent->SetDuration(m_duration);
    m_muzzleFlash = companion.GetObject()->FindBelowByTag(Constants::TagLocatorMuzzleFlash);
    if (m_muzzleFlash)
        m_beamComponent->SetOrigin(m_muzzleFlash.get());
    m_rotationNode->SetRotationNode(companion.GetObject()->FindBelowByTag("CompanionRotation"));
    m_rotationNode->ResetRotation();
    companion.SetAimingOverriden(true);
}

void CompanionBeamDamageComponent::DamageZombie(SceneObject& target, int)
{
    if (m_beamComponent->BeamActive())
        m_beamComponent->DeactivateBeam();
    StartRoutine(Attack(&target));
}

float CompanionBeamDamageComponent::ChooseDuration() const
{
    const HumanCompanionBehaviour& companion = *m_companionWeapon->Companion;
    // Null both outside concentrated fire and without a squad, so one test below covers the two;
    // they fall back to m_duration, as an empty ability list does.
    const Squad* squad = companion.IsInConcentratedFireMode() ? companion.Squad() : nullptr;
    return squad && !squad->Abilities.empty() ? squad->Abilities.front()->Duration() : m_duration;
}

engine::Routine CompanionBeamDamageComponent::Attack(engine::Ref<SceneObject> target)
{
    m_dotActive = true;
    // Not awaited: the weapon comes up while m_beamDelay is already running.
    StartRoutine(BlendAiming(1.0f));
    CompanionAnimator().SetBool("Attacking", true);
    m_rotationNode->RotateTo(SpotOf(*target));
    m_lastDuration = ChooseDuration();
    m_beamComponent->SetDuration(m_lastDuration);
    co_await engine::Seconds(m_beamDelay);
    // The target may have gone during the wait. Then nothing burns, but the steps below still run
    // and free the weapon for the next one.
    if (target)
    {
        m_beamComponent->SetBeamEnabled(true);
        m_beamComponent->SetBeamTarget(SpotOf(*target));
        co_await Burn(target);
    }
    m_beamComponent->DeactivateBeam();
    co_await engine::Seconds(m_postBeamDelay);
    m_rotationNode->RotateTo(nullptr);
    CompanionAnimator().SetBool("Attacking", false);
    StartRoutine(BlendAiming(0.0f));
    m_dotActive = false;
}

/// Until its time is over, or the target is dead or left behind. A zombie that is still there then gets all of it at
/// once.
engine::Routine CompanionBeamDamageComponent::Burn(engine::Ref<SceneObject> target)
{
    const engine::Ref<HumanCompanionBehaviour> companion = m_companionWeapon->Companion;
    const float damage = DamageOf(*target);
    for (float passed = 0.0f; passed < m_lastDuration && target && companion && IsAlive(*target) &&
                              target->Transform().Position().z > companion->Transform().Position().z;)
    {
        // Cut to the time that is left, so the slices never add up to more than the duration,
        // however long the last frame was.
        const float slice = std::clamp(Time::Delta(), 0.0f, m_lastDuration - passed);
        // The float picks the overload that deals damage directly; an int would start another
        // Attack. With 30 damage over 1 second, a frame of 0.1 seconds deals 3.
        DamageZombie(*target, damage * slice / m_lastDuration);
        passed += slice;
        co_await engine::NextFrame();
    }
    const auto* zombie = target ? target->GetComponent<ZombieBehaviour>() : nullptr;
    if (zombie && zombie->CanInteractWith() && companion)
        DamageZombie(*target, damage);
}

engine::Routine CompanionBeamDamageComponent::BlendAiming(float value)
{
    const float start = CompanionAnimator().GetFloat(CompanionBehaviour::PARAM_AIMING);
    for (float share = 0.0f; share < 1.0f;)
    {
        // With 0.1 seconds of aiming, a frame of 0.02 adds a fifth. A time of zero gets there in
        // one step, without the division.
        share = m_aimingTime > 0.0f ? std::min(1.0f, share + Time::Delta() / m_aimingTime) : 1.0f;
        CompanionAnimator().SetFloat(CompanionBehaviour::PARAM_AIMING, start + (value - start) * share);
        co_await engine::NextFrame();
    }
}

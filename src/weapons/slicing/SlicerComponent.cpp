/*
 * Flies a blade that looks ahead with a box cast on late update, damages what it meets and cuts
 * the zombies it kills in two. LaunchProjectile resets the state of a flight, Roll tilts the
 * blade, and Sweep passes contacts to Hit, which decides whether it flies on. Kills gather in
 * m_killed until ProjectileDetonated reports them together. The shatter effects come from one
 * pool, that of the blade which first asked for it.
 */
#include "weapons/slicing/SlicerComponent.h"

#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/props/DestructibleProp.h"
#include "player/attacking/PlayerAttack.h"
#include "presentation/sound/Audio.h"
#include "utils/random/RNGUtils.h"
#include "utils/scene/SceneExtensions.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/projectiles/ProjectileBehaviour.h"
#include "zombies/ZombieBehaviour.h"

#include <array>
#include <span>

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;

void SlicerComponent::Describe(engine::TypeBuilder<SlicerComponent>& type)
{
    using Self = SlicerComponent;
    type.Field("m_slicerEffect", &Self::m_slicerEffect)
        .Field("m_detonateLayers", &Self::m_detonateLayers)
        .Field("m_sliceLayer", &Self::m_sliceLayer)
        .Field("m_targetFindingRadius", &Self::m_targetFindingRadius)
        .Field("m_hitDetectionDistance", &Self::m_hitDetectionDistance)
        .Field("m_rotationDegreesSec", &Self::m_rotationDegreesSec)
        .Field("m_rotationDelay", &Self::m_rotationDelay)
        .Field("m_shatterAudioKey", &Self::m_shatterAudioKey)
        .Field("m_shatteringEffectPool", &Self::m_shatteringEffectPool);
}

void SlicerComponent::OnStart()
{
    // Called for its side effect: the pool gets its owner and is initialised before a blade has to
    // shatter.
    SharedShatters();
    if (const WeaponBehaviour* weapon = m_projectile->Owner())
        m_slicerEffect.SetBloodVfx(weapon->GetComponent<ExtraImpactVFXComponent>());
}

void SlicerComponent::LaunchProjectile()
{
    constexpr int MostRoll = 60; // degrees
    // What an earlier flight gathered must go, or it would be reported again with this one.
    m_killed.clear();
    m_hitAnyone = false;
    Transform().SetRotation(Quaternion::Identity());
    m_targetRotation = Quaternion::Euler(0.0f, 0.0f, static_cast<float>(RNGUtils::Range(-MostRoll, MostRoll)));
    m_rotationTimer = m_rotationDelay;
}

void SlicerComponent::OnLateUpdate()
{
    Roll();
    if (Transform().Position().y <= 0.0f)
        m_projectile->Detonate();
    else
        Sweep();
}

void SlicerComponent::Roll()
{
    // The timer is read before it is advanced, so the roll starts the frame after it runs out. At
    // 450 degrees a second and 60 frames a second a step is 7.5 degrees, and a roll of 60 takes 8
    // frames.
    if (m_rotationDelay > 0.0f && !Utils::IsTimerRunning(m_rotationTimer))
        Transform().SetRotation(engine::RotateTowards(Transform().Rotation(), m_targetRotation,
                                                      m_rotationDegreesSec * engine::Time::Delta()));
    Utils::UpdateTimer(m_rotationTimer, engine::Time::Delta());
}

void SlicerComponent::Sweep()
{
    std::array<engine::PhysicsHit, 32> hits;
    const int count = engine::Physics::CastBox(hits, Transform().Position(), m_targetFindingRadius, Vector3::Forward(),
                                               Transform().Rotation(), m_hitDetectionDistance, m_sliceLayer);
    bool fliesOn = true;
    // The loop goes on after a contact that stops the blade, so the others found in this cast are
    // struck too. The array limits one cast to 32 hits.
    for (const engine::PhysicsHit& hit : std::span(hits).first(static_cast<size_t>(count)))
        if (SceneObject* contact = hit.Object(); contact && !Hit(*contact))
            fliesOn = false;
    if (!fliesOn) // once, or its kills would be counted again
        m_projectile->Detonate();
}

bool SlicerComponent::Hit(SceneObject& contact)
{
    auto* zombie = contact.GetComponent<ZombieBehaviour>();
    if (zombie && zombie->CanInteractWith())
    {
        // A survivor stops the blade here if there is a shatter effect to play; without one, the
        // layer test below decides.
        if (!Cut(*zombie) && SharedShatters())
            return false;
    }
    else if (const auto* prop = contact.GetComponentInParents<DestructibleProp>())
        Damage(*prop->GetObject());
    return !ExtensionMethods::ContainsLayer(m_detonateLayers, contact.Layer());
}

bool SlicerComponent::Cut(ZombieBehaviour& zombie)
{
    // The effect takes the height of the cut from y: a blade at 1.4 over a zombie standing at 0.1
    // cuts at 1.3. One that is getting up is given 0.5 whatever the blade's height.
    const Vector3 offset = zombie.State() == ZombieState::GETTING_UP
                               ? Vector3(0.0f, 0.5f, 0.0f)
                               : Transform().Position() - zombie.Transform().Position();
    m_hitAnyone = true;
    bool died = false;
    // The damage is dealt inside GatherKills, which sets died on the way. Kills are kept even when
    // this zombie survives, so the loop must come before the early return.
    for (const PlayerAttack::ZombieKillData& kill :
         GameContext::Instance()->PlayerAttack->GatherKills([&] { died = Damage(*zombie.GetObject()); }))
        m_killed.push_back(kill.m_zombie); // told of where the blade ends
    if (!died)
        return false;
    m_slicerEffect.HandleContact(*zombie.GetObject(), offset, Transform().Up());
    return true;
}

bool SlicerComponent::Damage(SceneObject& target) const
{
    const WeaponBehaviour* weapon = m_projectile->Owner();
    auto* damage = weapon ? weapon->GetComponent<DamageTargetComponent>() : nullptr;
    // Without an owner or its damage component this is false, and Cut then treats the zombie as a
    // survivor.
    return damage && damage->DamageZombie(&target, 0, m_projectile);
}

void SlicerComponent::ProjectileDetonated()
{
    if (WeaponBehaviour* weapon = m_projectile->Owner())
        weapon->PlayerAttack->OnProjectileDetonated(weapon, m_killed, m_hitAnyone, {});
    // A blade that ended at ground level or below, as in OnLateUpdate, goes without effect or
    // sound.
    if (Transform().Position().y > 0.0f)
        Shatter();
}

ParticleEffectPool* SlicerComponent::SharedShatters()
{
    // The pool of whichever blade asks while there is no owner serves the others as well, so their
    // own pool settings have no say in what is played.
    if (!s_sharedPoolOwner)
    {
        s_sharedPoolOwner = this;
        m_shatteringEffectPool.Initialise(nullptr);
    }
    ParticleEffectPool& shatters = s_sharedPoolOwner->m_shatteringEffectPool;
    return shatters.HasData() ? &shatters : nullptr;
}

void SlicerComponent::Shatter()
{
    if (ParticleEffectPool* shatters = SharedShatters())
        shatters->PlayEffect(*GetObject(), ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
    if (const WeaponBehaviour* weapon = m_projectile->Owner(); weapon && !m_shatterAudioKey.empty())
        Audio::PlaySoundEvent(m_shatterAudioKey, weapon->WeaponModel.get());
}

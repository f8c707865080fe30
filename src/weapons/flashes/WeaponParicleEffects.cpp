/*
 * Plays one-off puffs and runs continuous streams of particles in step with the weapon. The base
 * class owns both lists and the pair StartEffects and EndEffects; the derived kinds decide when to
 * call them: at a shot, at a shot in one of two modes, or while a wind-up component is
 * incrementing. m_automaticFiring remembers that the streams run, so repeated starts reach the
 * puffs alone until EndEffects clears it.
 */
#include "weapons/flashes/WeaponParicleEffects.h"

#include "base/Errors.h"
#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/particles/ParticlePlayer.h"
#include "graphics/particles/ParticlePlayerAutomatic.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/abilities/DataSwapAbilityComponent.h"
#include "weapons/abilities/DataSwapForSpecialAbilityComponent.h"
#include "weapons/firing/WindUpComponent.h"

#include <utility>

void WeaponParicleEffects::Describe(engine::TypeBuilder<WeaponParicleEffects>& type)
{
    type.Field("m_oneOffParticles", &WeaponParicleEffects::m_oneOffParticles)
        .Field("m_automaticParticleSystems", &WeaponParicleEffects::m_automaticParticleSystems)
        .Field("m_attachParticlesToParent", &WeaponParicleEffects::m_attachParticlesToParent);
}

void WeaponParicleEffects::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    if (!m_attachParticlesToParent)
        return;
    // Without a weapon the puffs hang on this component's own object. With one, PlayerAttack is
    // expected to carry a ParticlePlayer.
    engine::SceneObject* parent =
        weapon ? weapon->PlayerAttack->GetComponent<ParticlePlayer>()->ParticleParent() : GetObject();
    for (const auto& puff : m_oneOffParticles)
    {
        puff->SetParticleParent(parent);
        puff->Init();
    }
}

void WeaponParicleEffects::StartEffects()
{
    for (const auto& puff : m_oneOffParticles)
        puff->PlayParticleEffect();
    // Three shots with the trigger held play the puffs three times but start the streams once.
    if (std::exchange(m_automaticFiring, true))
        return;
    for (const auto& stream : m_automaticParticleSystems)
        stream->fireAutomaticWeapon();
}

void WeaponParicleEffects::EndEffects()
{
    m_automaticFiring = false;
    for (const auto& stream : m_automaticParticleSystems)
        stream->ceaseFireAutomaticWeapon();
}

void WeaponParicleEffects::OnDestroy()
{
    // The lists are emptied before their contents are destroyed, so whatever the destruction sets
    // off finds no entries in them.
    for (const auto& puff : std::exchange(m_oneOffParticles, {}))
        engine::Destroy(puff.get());
    for (const auto& stream : std::exchange(m_automaticParticleSystems, {}))
        engine::Destroy(stream.get());
}

void OnModeFireParticleComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Either ability will do, and the plain one is asked for first. A weapon with neither has no
    // modes to tell apart, so Init throws rather than leave the effects without a rule.
    m_dataSwapAbility = GetComponent<DataSwapAbilityComponent>();
    if (!m_dataSwapAbility)
        m_dataSwapAbility = GetComponent<DataSwapForSpecialAbilityComponent>();
    if (!m_dataSwapAbility)
        throw base::InvalidOperationError(StringUtils::Format(
            "Weapon {0} With {1} Component Invalid Without {2} or {3} Component, Use {4} Instead.", Name(),
            GetType().Name(), DataSwapAbilityComponent::StaticType().Name(),
            DataSwapForSpecialAbilityComponent::StaticType().Name(), OnFireParticleComponent::StaticType().Name()));
}

bool OnModeFireParticleComponent::IsSwapped() const
{
    if (!m_dataSwapAbility)
        throw base::NullReferenceError(
            StringUtils::Format("Weapon {0} lacks any Data Swap Ability, Required for GetType().", m_weapon->Name()));
    return m_dataSwapAbility->Swapped();
}

void OnModeFireParticleComponent::WeaponAction(bool triggerHeld)
{
    // The mode decides about starting alone. Release and unequip pass in both modes, so streams
    // still end when the weapon swaps modes while the trigger is held.
    if (IsValidMode())
        Super::WeaponAction(triggerHeld);
}

void OnWindUpParticleComponent::Describe(engine::TypeBuilder<OnWindUpParticleComponent>& type)
{
    type.Field("m_windUpComponent", &OnWindUpParticleComponent::m_windUpComponent);
}

void OnWindUpParticleComponent::OnUpdate()
{
    const bool winding = m_windUpComponent->Incrementing();
    // Stores the new state and compares it with the old one, so the effects start or end in the
    // frame of the change and are left alone in between.
    if (std::exchange(m_active, winding) == winding)
        return;
    if (winding)
        StartEffects();
    else
        EndEffects();
}

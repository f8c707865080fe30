/*
 * Plays one of two sounds when the activation event is raised, the first for true and the second
 * for false. OnStart connects the handler and the end of the run takes it off, so an effect that
 * ends later stays silent.
 */
#include "weapons/sound/CustomSecondaryFireAudioComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"

void CustomSecondaryFireAudioComponent::Describe(engine::TypeBuilder<CustomSecondaryFireAudioComponent>& type)
{
    type.Field("m_activateEffectKey", &CustomSecondaryFireAudioComponent::m_activateEffectKey)
        .Field("m_deactivateEffectKey", &CustomSecondaryFireAudioComponent::m_deactivateEffectKey);
}

void CustomSecondaryFireAudioComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Without a game mode manager the handler is not taken off at the end of a run.
    if (const auto& run = GameContext::Instance()->GameModeManager)
        run->OnRunCompleted.Add(this, &CustomSecondaryFireAudioComponent::OnRunEnded);
}

void CustomSecondaryFireAudioComponent::OnStart()
{
    OnTriggerActivationAudio.Add(this, &CustomSecondaryFireAudioComponent::TriggerWeaponActivationAudio);
}

void CustomSecondaryFireAudioComponent::OnRunEnded()
{
    OnTriggerActivationAudio.Remove(this, &CustomSecondaryFireAudioComponent::TriggerWeaponActivationAudio);
}

void CustomSecondaryFireAudioComponent::TriggerWeaponActivationAudio(bool activate)
{
    m_currentAudio = activate ? m_activateEffectKey : m_deactivateEffectKey;
    TriggerAudio(m_currentAudio);
}

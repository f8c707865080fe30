/*
 * Gives the continuous heat glow an overheated state, along with a halo, an animation layer,
 * particles, sound and a HUD display that follow the heat. ManageOverheat is the step for one
 * frame: the base class moves the heat, the extras show it, and crossing the threshold from Init
 * goes through EnableOverheat, which switches the hit components and the sound. In the hand
 * OnUpdate drives that step; once the weapon is put away, a routine on PlayerAttack does so until
 * the heat is gone, unless the competitive mode clears it at once.
 */
#include "weapons/glows/HeatingGlowContinuousComponentWithExtras.h"

#include "engine/animation/Animator.h"
#include "engine/maths/Numbers.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/camera/GhostGlow.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/abilities/DataSwapForSpecialAbilityComponent.h"
#include "weapons/damage/PerforatorComponent.h"
#include "weapons/impacts/ShotImpactComponent.h"
#include "weapons/sound/CustomSecondaryFireAudioComponent.h"

void HeatingGlowContinuousComponentWithExtras::Describe(
    engine::TypeBuilder<HeatingGlowContinuousComponentWithExtras>& type)
{
    using Self = HeatingGlowContinuousComponentWithExtras;
    type.Field("m_ghostGlow", &Self::m_ghostGlow)
        .Field("m_dataSwapForSpecialAbilityComponent", &Self::m_dataSwapForSpecialAbilityComponent)
        .Field("m_animator", &Self::m_animator)
        .Field("m_animatorLayer", &Self::m_animatorLayer)
        .Field("m_particleEmitter", &Self::m_particleEmitter)
        .Field("m_maxParticleEmissionRate", &Self::m_maxParticleEmissionRate)
        .Field("m_maxLevelThreshold", &Self::m_maxLevelThreshold)
        .Field("m_minLevelThreshold", &Self::m_minLevelThreshold)
        .Field("m_shotImpactComponent", &Self::m_shotImpactComponent)
        .Field("m_perforatorComponent", &Self::m_perforatorComponent)
        .Field("m_secondaryFireAudioComponent", &Self::m_secondaryFireAudioComponent);
}

void HeatingGlowContinuousComponentWithExtras::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Both hit components start switched off, whatever their own state was, and wait for the
    // weapon to overheat.
    EnableHits(false);
    // On the model itself it would also sound at every shot, and the weapon has a voice for that.
    if (m_secondaryFireAudioComponent && m_secondaryFireAudioComponent->GetObject() != GetObject())
        m_secondaryFireAudioComponent->Init(weapon, nullptr);
    m_weaponSlotIndex = weapon->WeaponSlotIndex();
    const auto levels = static_cast<float>(weapon->Definition().NumWeaponLevels());
    // The threshold moves with the weapon's level: from 0.4 to 0.8, level 2 of 4 gives 0.6. It is
    // worked out here once, so a change of level takes effect at the next Init.
    m_threshold =
        engine::Lerp(m_minLevelThreshold, m_maxLevelThreshold, static_cast<float>(weapon->WeaponLevel()) / levels);
}

// Each frame

void HeatingGlowContinuousComponentWithExtras::OnUpdate()
{
    if (m_weapon)
        ManageOverheat();
}

void HeatingGlowContinuousComponentWithExtras::ManageOverheat()
{
    // The heat has to move first, since everything below reads this frame's value.
    Super::OnUpdate();
    ShowExtras();
    const bool hot = m_currentHeating > m_threshold;
    // Acts on a change alone. Overheating needs ammunition, while its end does not; a hot weapon
    // with none left stays in the normal state and is asked again each frame.
    if (hot != m_overHeated && (!hot || m_weapon->AmmoCount() > 0))
        EnableOverheat(hot);
    ShowOnHUD();
}

void HeatingGlowContinuousComponentWithExtras::ShowExtras() const
{
    constexpr float LeastHeatWithAColour = 0.01f; // black would lose the hue
    const float glow = m_maxGlowValue * m_currentHeating;
    if (m_ghostGlow && m_currentHeating > LeastHeatWithAColour)
    {
        float hue = 0.0f, saturation = 0.0f, value = 0.0f;
        // Hue and saturation are read back from the halo itself and just the brightness is
        // replaced, so the halo keeps whatever tint it was given. At or below the least heat it
        // stays at its last dim colour.
        m_ghostGlow->Colour().ToHsv(hue, saturation, value);
        m_ghostGlow->SetColour(engine::Colour::FromHsv(hue, saturation, glow));
    }
    // The layer drops to zero as soon as firing stops, while the particles fade along with the
    // heat.
    if (m_animator)
        m_animator->SetLayerWeight(m_animatorLayer, m_weaponActive ? glow : 0.0f);
    if (m_particleEmitter)
    {
        m_particleEmitter->SetStartColour({1.0f, 1.0f, 1.0f, glow});
        m_particleEmitter->SetEmissionRate(m_maxParticleEmissionRate * glow);
    }
}

void HeatingGlowContinuousComponentWithExtras::ShowOnHUD() const
{
    // The slot index goes along because a weapon that cools while put away reports here too.
    if (UIHUD* hud = m_weapon->PlayerAttack->HUD())
        hud->SetOverheatGunSpriteUI(m_currentHeating, m_overHeated, m_weaponSlotIndex);
}

// Past the threshold

void HeatingGlowContinuousComponentWithExtras::EnableOverheat(bool on)
{
    // This may run from the cooling routine with the weapon put away. The state and the hits then
    // change in silence, as OnUnequip has already made its announcement.
    const bool inHand = GetObject()->ActiveInHierarchy();
    if (on && inHand && m_dataSwapForSpecialAbilityComponent)
        m_dataSwapForSpecialAbilityComponent->TriggerSecondaryFire();
    m_overHeated = on;
    EnableHits(on);
    if (inHand)
        Announce(on);
    PlayLoop(on && inHand);
}

void HeatingGlowContinuousComponentWithExtras::EnableHits(bool on) const
{
    if (m_perforatorComponent)
        m_perforatorComponent->SetValidToActivate(on);
    if (m_shotImpactComponent)
        m_shotImpactComponent->SetValidToActivate(on);
}

void HeatingGlowContinuousComponentWithExtras::Announce(bool on) const
{
    if (m_secondaryFireAudioComponent)
        m_secondaryFireAudioComponent->OnTriggerActivationAudio.Raise(on);
}

void HeatingGlowContinuousComponentWithExtras::PlayLoop(bool on) const
{
    constexpr const char* Loop = "LoopOverheat";
    if (!m_secondaryFireAudioComponent)
        return;
    if (on)
        m_secondaryFireAudioComponent->TriggerAudio(Loop);
    else
        m_secondaryFireAudioComponent->StopTriggeredAudio(Loop);
}

// In and out of the hand

void HeatingGlowContinuousComponentWithExtras::OnEquip()
{
    if (m_overHeated)
        Announce(true);
    // OnUnequip stopped the loop, so a weapon that comes back still overheated has to start it
    // again; one that has cooled meanwhile just has it stopped.
    PlayLoop(m_overHeated);
}

// The base version is not called because it would drop the heat to zero, and outside the
// competitive mode the weapon must keep it and cool with time. The firing flag it would have
// cleared is therefore cleared here.
void HeatingGlowContinuousComponentWithExtras::OnUnequip()
{
    PlayLoop(false);
    if (m_overHeated)
        Announce(false);
    m_weaponActive = false;
    if (CompetitiveEndgameModeManager::IsEnabled())
    {
        // The announcement and the loop were dealt with above, so the state is reset directly and
        // the HUD is told by hand, without waiting for another update.
        m_currentHeating = 0.0f;
        m_overHeated = false;
        EnableHits(false);
        ShowOnHUD();
    }
    else if (!m_cooling.Running())
        m_cooling = m_weapon->PlayerAttack->StartRoutine(CoolWhileHolstered(this));
}

// Runs on PlayerAttack so that it can go on while the weapon's own object is inactive. The weapon
// may disappear between two frames, which is why the reference is tested again after each wait.
engine::Routine HeatingGlowContinuousComponentWithExtras::CoolWhileHolstered(
    engine::Ref<HeatingGlowContinuousComponentWithExtras> self)
{
    // Unequipping can come while the object is still active; without this wait the loop below
    // would end before it had cooled anything.
    while (self && self->GetObject()->ActiveInHierarchy())
        co_await engine::NextFrame();
    // Ends when the weapon is cold, gone or active again. In the last case OnUpdate takes over,
    // and two drivers would cool it twice a frame.
    while (self && !self->GetObject()->ActiveInHierarchy() && self->m_currentHeating > 0.0f)
    {
        self->ManageOverheat();
        co_await engine::NextFrame();
    }
}

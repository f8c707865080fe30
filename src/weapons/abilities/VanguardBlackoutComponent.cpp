/*
 * Runs a spell of slow motion as one routine, from the flare to the return of normal time.
 * TriggerSecondaryFire spends a charge, notes the overlay's intensity and starts SlowDown, which
 * slows the world through the WorldSlowDownComponent, swaps the light behind a flash, counts real
 * seconds and then undoes it all. The routine belongs to the game context, not to this component,
 * so OnRunComplete and OnDestroy have to stop it themselves and give back time and light through
 * EndSlowMo.
 */
#include "weapons/abilities/VanguardBlackoutComponent.h"

#include "engine/maths/Numbers.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Texture.h"
#include "engine/picture/effects/ScreenOverlay.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "player/sight/PlayerCamera.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/abilities/LLDOverrideComponent.h"
#include "weapons/abilities/WorldSlowDownComponent.h"
#include "weapons/sound/BlackoutTimeChangeAudio.h"

#include <algorithm>
#include <utility>

void OverlayTweenSettings::Describe(engine::TypeBuilder<OverlayTweenSettings>& type)
{
    type.Field("Time", &OverlayTweenSettings::Time)
        .Field("CrossOverPercent", &OverlayTweenSettings::CrossOverPercent)
        .Field("Curve", &OverlayTweenSettings::Curve)
        .Field("Intensity", &OverlayTweenSettings::Intensity);
}

void VanguardBlackoutComponent::Describe(engine::TypeBuilder<VanguardBlackoutComponent>& type)
{
    using Self = VanguardBlackoutComponent;
    type.Field("m_maxAmmoCount", &Self::m_maxAmmoCount)
        .Field("m_worldSlowDownComponent", &Self::m_worldSlowDownComponent)
        .Field("m_flareDelay", &Self::m_flareDelay)
        .Field("m_minEffectDuration", &Self::m_minEffectDuration)
        .Field("m_maxEffectDuration", &Self::m_maxEffectDuration)
        .Field("m_useAnimEffect", &Self::m_useAnimEffect)
        .Field("m_animationCount", &Self::m_animationCount)
        .Field("m_useParticle", &Self::m_useParticle)
        .Field("m_particleSystem", &Self::m_particleSystem)
        .Field("m_overrideLLD", &Self::m_overrideLLD)
        .Field("m_LLDOverrideComponent", &Self::m_LLDOverrideComponent)
        .Field("m_blackoutTimeChangeAudio", &Self::m_blackoutTimeChangeAudio)
        .Field("m_enterFlashSettings", &Self::m_enterFlashSettings)
        .Field("m_exitFlashSettings", &Self::m_exitFlashSettings)
        .Method("SetNightVisionOn", &Self::SetNightVisionOn);
}

void VanguardBlackoutComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    const bool isFirst = !m_weapon;
    Super::Init(weapon, data);
    m_currentAmmoCount = m_maxAmmoCount;
    // At least 1, so that a weapon with a single level does not divide by zero below.
    const int steps = std::max(weapon->Definition().NumWeaponLevels() - 1, 1);
    // With five levels steps is 4, so a WeaponLevel() of 3 gives a share of 2/4, and between 2 and
    // 6 seconds that makes 4.
    m_effectDuration = engine::Lerp(m_minEffectDuration, m_maxEffectDuration,
                                    static_cast<float>(weapon->WeaponLevel() - 1) / static_cast<float>(steps));
    // A further Init refills the charges and works out the duration anew, but must not add the
    // handlers below a second time, or each event would call them twice.
    if (!isFirst)
        return;
    if (LLDOverrideComponent* lighting = Lighting())
        lighting->Setup();
    if (const engine::Camera* camera = engine::Camera::Main())
        m_screenOverlay = camera->GetComponent<engine::ScreenOverlay>();
    if (const auto& run = GameContext::Instance()->GameModeManager)
        run->OnRunCompleted.Add(this, &VanguardBlackoutComponent::OnRunComplete);
    if (UIHUD* display = HUD())
        display->OnPauseMenuShown.Add(this, &VanguardBlackoutComponent::OnPause);
}

void VanguardBlackoutComponent::SetNightVisionOn(bool on)
{
    GameContext::Instance()->PlayerCamera->SetNightVisionOn(on);
}

void VanguardBlackoutComponent::OnEquip()
{
    Super::OnEquip();
    // The effect may still be running from before the weapon was put away; the button then stays
    // hidden until EndSlowMo shows it again.
    if (m_isSlowedDown)
        HideIcon();
}

void VanguardBlackoutComponent::OnAmmoCollected()
{
    // Fills up and looks at the old count in one step: with 1 of 2 left, 1 >= 2 is false and the
    // pickup is animated; with 2 of 2 it is not.
    const bool wasFull = std::exchange(m_currentAmmoCount, m_maxAmmoCount) >= m_maxAmmoCount;
    Super::OnAmmoCollected();
    if (!wasFull)
        AnimatePickup();
    if (m_isSlowedDown && IsInHand())
        HideIcon();
}

// The effect

void VanguardBlackoutComponent::TriggerSecondaryFire()
{
    // The handle also covers the closing flash and TidyUp, when m_isSlowedDown is already false. A
    // second start during a flash would take a half-blended overlay for the normal one.
    if (m_sequence.Running() || m_currentAmmoCount < 1)
        return;
    --m_currentAmmoCount;
    ShowAvailability();
    if (m_useAnimEffect)
    {
        m_variants.ChooseForArms(m_animationCount);
        PlaySpecialAttack();
    }
    if (m_useParticle && m_particleSystem)
        m_particleSystem->Play();
    // Each flash starts from this value and returns to it, so it is read before the routine can
    // touch the overlay.
    if (m_screenOverlay)
        m_prevScreenOverlayIntensity = m_screenOverlay->Intensity();
    m_sequence = GameContext::Instance()->StartRoutine(SlowDown());
    m_weapon->CheckWeaponFinished();
}

engine::Routine VanguardBlackoutComponent::SlowDown()
{
    m_isSlowedDown = true;
    m_blackoutTimeChangeAudio->PlayFlareExplodeAudioKey();
    co_await engine::Seconds(m_flareDelay);
    m_blackoutTimeChangeAudio->PlayTimeStartAudioKey();
    m_worldSlowDownComponent->ChangeTimeScale(true, true);
    // Waits for the whole flash, so the effect's duration starts to count only after it, though
    // the world is already slowing. Without a light to change there is no opening flash.
    if (Lighting())
        co_await DoTransitionFlash(m_enterFlashSettings, [this] { Lighting()->OverrideLLD(); });

    // Counted in unscaled time, since the game's own clock is slow here, and not while the pause
    // menu is open. UpdateTimeScale is called on each frame to bring the scale down again should
    // something have raised it.
    for (m_effectTimer = 0.0f; m_effectTimer < m_effectDuration;)
    {
        if (const UIHUD* display = HUD(); !display || !display->IsPaused())
            m_effectTimer += engine::Time::UnscaledDelta();
        m_worldSlowDownComponent->UpdateTimeScale();
        co_await engine::NextFrame();
    }

    // Cleared before time is given back: OnPause looks at it, and would otherwise slow the world
    // again if the menu closed during the closing flash.
    m_isSlowedDown = false;
    m_worldSlowDownComponent->ChangeTimeScale(false, true);
    co_await FlashOut();
    // EndSlowMo sets the time scale outright, which would set time going under a pause that is
    // holding it.
    while (WorldSlowDownComponent::IsTimeHeldByPause())
        co_await engine::NextFrame();
    EndSlowMo();
}

engine::Routine VanguardBlackoutComponent::FlashOut()
{
    m_blackoutTimeChangeAudio->PlayTimeEndAudioKey();
    co_await DoTransitionFlash(m_exitFlashSettings, [this] { RestoreLighting(); });
}

engine::Routine VanguardBlackoutComponent::DoTransitionFlash(OverlayTweenSettings settings,
                                                             std::function<void()> change)
{
    // Runs on real seconds, so slow motion does not stretch the flash. With a Time of 0 the loop
    // is skipped and the change is not made.
    for (float timer = 0.0f; timer < settings.Time; timer += engine::Time::UnscaledDelta())
    {
        const float share = settings.Curve.Evaluate(timer / settings.Time);
        // From an intensity of 1 towards a setting of 5, a share of 0.5 gives 3.
        SetOverlay(engine::Lerp(m_prevScreenOverlayIntensity, settings.Intensity, share));
        // The mark is compared with the curve's value, so 0.5 means halfway up, not half the time.
        // Taking the function out of change leaves it empty, so later frames do not call it again.
        if (change && share > settings.CrossOverPercent)
            std::exchange(change, nullptr)();
        co_await engine::NextFrame();
    }
    // The curve may end at 1, which would leave the picture at full flash.
    SetOverlay(m_prevScreenOverlayIntensity);
}

void VanguardBlackoutComponent::SetOverlay(float intensity) const
{
    if (m_screenOverlay)
        m_screenOverlay->SetIntensity(intensity);
}

LLDOverrideComponent* VanguardBlackoutComponent::Lighting() const
{
    return m_overrideLLD ? m_LLDOverrideComponent.get() : nullptr;
}

void VanguardBlackoutComponent::OnPause(bool paused)
{
    // Leaving the menu brings slow time back in one step. ChangeTimeScale does not stop a running
    // tween for this call, so one that was held by the pause carries on.
    if (!paused && m_isSlowedDown)
        m_worldSlowDownComponent->ChangeTimeScale(true, false);
}

// Its end

void VanguardBlackoutComponent::EndSlowMo()
{
    m_isSlowedDown = false;
    if (m_worldSlowDownComponent) // gone already, it has given time back by itself
        m_worldSlowDownComponent->ChangeTimeScale(false, false);
    // FlashOut may have done this already, but only if its curve passed the crossover mark.
    RestoreLighting();
    if (m_weapon && m_weapon->PlayerAttack && IsInHand()) // else the button is another weapon's
        ShowAvailability();
}

void VanguardBlackoutComponent::RestoreLighting() const
{
    if (LLDOverrideComponent* lighting = Lighting())
        lighting->RestoreLLD();
}

void VanguardBlackoutComponent::OnRunComplete()
{
    if (!m_sequence.Running())
        return;
    const auto game = GameContext::Instance();
    game->StopRoutine(m_sequence);
    // Kept in the same handle, so TriggerSecondaryFire still refuses a press and OnDestroy still
    // stops the routine while it tidies up.
    m_sequence = game->StartRoutine(TidyUp());
}

engine::Routine VanguardBlackoutComponent::TidyUp()
{
    // The other way round from SlowDown: time and light return first, and the flash follows at
    // normal speed.
    EndSlowMo();
    co_await FlashOut();
}

void VanguardBlackoutComponent::OnDestroy()
{
    const auto game = GameContext::Instance();
    if (!game || !m_sequence.Running())
        return;
    game->StopRoutine(m_sequence);
    // A flash stopped halfway would leave its intensity on the screen.
    SetOverlay(m_prevScreenOverlayIntensity);
    m_weapon = nullptr; // it may be gone in part, and so may the HUD
    EndSlowMo();
}

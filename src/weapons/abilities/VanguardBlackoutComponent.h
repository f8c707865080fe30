#pragma once

#include "engine/maths/Curve.h"
#include "weapons/abilities/SecondaryFireComponent.h"
#include "weapons/abilities/SpecialAttackVariants.h"

#include <functional>

namespace engine
{
class ParticleSystem;
class ScreenOverlay;
} // namespace engine
class BlackoutTimeChangeAudio;
class LLDOverrideComponent;
class WorldSlowDownComponent;

/// A flash over the whole picture, behind which something changes.
struct OverlayTweenSettings
{
    ENGINE_RECORD(OverlayTweenSettings)

    float Time = 0.0f;             // real seconds
    float CrossOverPercent = 0.0f; // the change comes when the curve passes this
    engine::Curve Curve;           // from 0 to 1
    float Intensity = 0.0f;        // where the curve is 1
};

/// A flare goes up, and for some seconds the world is slow, perhaps in another light. That goes on when the weapon is
/// put away. Ammunition brings all charges back.
class VanguardBlackoutComponent : public SecondaryFireComponent
{
    ENGINE_TYPE(VanguardBlackoutComponent, SecondaryFireComponent)

public:
    void SetNightVisionOn(bool on);

    bool SecondaryFireAvailable() override { return m_currentAmmoCount > 0; }
    void TriggerSecondaryFire() override;
    using Super::RefreshHUD;
    void RefreshHUD(bool active) override { RefreshIcon(active); }

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    void OnAmmoCollected() override;

protected:
    void OnDestroy() override;

private:
    engine::Routine SlowDown();
    engine::Routine TidyUp();
    engine::Routine FlashOut();
    engine::Routine DoTransitionFlash(OverlayTweenSettings settings, std::function<void()> change);
    void EndSlowMo();
    void RestoreLighting() const;
    void SetOverlay(float intensity) const;
    LLDOverrideComponent* Lighting() const; // none: the light stays
    void OnPause(bool paused);
    void OnRunComplete();

    int m_maxAmmoCount = 2;
    engine::Ref<WorldSlowDownComponent> m_worldSlowDownComponent;
    float m_flareDelay = 1.0f;        // seconds until the world slows down
    float m_minEffectDuration = 2.0f; // real seconds, at the weapon's first two levels
    float m_maxEffectDuration = 6.0f; // at the level after its last
    bool m_useAnimEffect = true;
    int m_animationCount = 3;
    bool m_useParticle = true;
    engine::Ref<engine::ParticleSystem> m_particleSystem;
    bool m_overrideLLD = false;
    engine::Ref<LLDOverrideComponent> m_LLDOverrideComponent;
    engine::Ref<BlackoutTimeChangeAudio> m_blackoutTimeChangeAudio;
    OverlayTweenSettings m_enterFlashSettings;
    OverlayTweenSettings m_exitFlashSettings;

    SpecialAttackVariants m_variants;
    float m_effectDuration = 2.0f; // real seconds
    int m_currentAmmoCount = 0;
    engine::RoutineHandle m_sequence; // of the game context
    engine::Ref<engine::ScreenOverlay> m_screenOverlay;
    float m_prevScreenOverlayIntensity = 1.0f;
    bool m_isSlowedDown = false; // from the flare on
    float m_effectTimer = 0.0f;  // real seconds
};

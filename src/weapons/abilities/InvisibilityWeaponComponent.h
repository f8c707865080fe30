#pragma once

#include "engine/maths/Curve.h"
#include "weapons/abilities/SecondaryFireComponent.h"

class CustomSecondaryFireAudioComponent;
class HudOverrideComponent;
class InvisibilityMeshIndetifier;

/// For a while zombies neither notice the player nor can hurt them; running into one cuts that short. The weapon's
/// picture on the HUD fills as the time runs out. A moment of grace follows, also when the weapon was put away.
class InvisibilityWeaponComponent : public SecondaryFireComponent
{
    ENGINE_TYPE(InvisibilityWeaponComponent, SecondaryFireComponent)

public:
    bool IsInvisible() const { return m_active; }

    void TriggerSecondaryFire() override;
    using Super::RefreshHUD;
    void RefreshHUD(bool active) override { RefreshIcon(active); }

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    bool FinishedWithWeapon() override { return !SecondaryFireAvailable() && !m_active; }
    void OnUnequip() override;
    void OnAmmoCollected() override;

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    engine::Routine BeInvisible();
    engine::Routine ApplyFeedbackForAlmostEnd(float seconds, bool touchedZombie);
    engine::Routine RecoverVulnerability();
    /// Not while the weapon leaves the hand: something else is coming into it already.
    void ShotDownInvisibility(bool mayPutWeaponAway = true);
    void OnZombieCollisionEvent();
    void OnRunEnded();

    void SetOnMeshes(const std::string& property, float value) const;
    void ShowProgress(float share) const;
    void PlayActivationAudio(bool activate) const;

    float m_invisibleDuration = 0.0f;  // seconds
    engine::Curve m_ditheringBehavior; // over the share of them
    int m_maxAmmoCount = 1;
    int m_initialAmmo = 1;
    float m_percentageOfTimeLeftToApplyExit = 0.0f;         // of the duration: it flickers for so long before its end
    float m_invisibilityTimeAfterZombieCollision = 0.0f;    // seconds
    float m_recoverVulnerabilityTimeAfterEffectOver = 0.0f; // seconds
    engine::Curve m_ditheringSpeedExit;                     // over the share of the flickering
    float m_ditherRangeExit = 0.0f;
    engine::Ref<HudOverrideComponent> m_overrideEffect;
    engine::Ref<CustomSecondaryFireAudioComponent> m_secondaryFireAudioComponent;
    // Of the flickering, until its end is heard
    float m_percentageDelayForExitAudioDuringAlmostEnd = 0.0f;
    float m_percentageDelayForZombieCollisionAudio = 0.0f;
    engine::Ref<InvisibilityMeshIndetifier> m_meshIdentifier; // none: the nearest above

    engine::RoutineHandle m_sequence;
    engine::RoutineHandle m_grace;       // of the game context
    float m_completionPercentage = 1.0f; // 0 to 1
    int m_weaponSlotIdx = -1;
    int m_currentAmmoCount = 0;
    bool m_active = false;
};

/*
 * Declares a sound component that switches between the base class's sounds and three secondary
 * events by the weapon's firing mode.
 */
#pragma once

#include "weapons/sound/AudioComponent.h"

#include <string>

/// For a weapon whose other mode is a steady current.
class StunGunAudioComponent : public AudioComponent
{
    ENGINE_TYPE(StunGunAudioComponent, AudioComponent)

public:
    bool IsOnAltFire() const;

    void WeaponAction(bool triggerHeld) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;
    void OnPutAwayWeapon() override;
    void ActionReleased() override;
    void OnUnequip() override;

private:
    // These are suffixes and not full event names, since TriggerAudio puts the weapon's prefix
    // before them.
    std::string m_shotSecondary = "ShotSecondary";
    std::string m_shotSecondaryLoop = "ShotSecondaryLoop";
    std::string m_hitSecondary = "HitSecondary";
};

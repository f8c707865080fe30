#pragma once

#include "weapons/WeaponComponent.h"
#include "weapons/sound/AudioData.h"

#include <map>
#include <string>
#include <string_view>

namespace engine
{
class Animator;
}

/// Makes a weapon heard. Its events are named "SFX/Weapon/<name>/<what happens>"; content has those that it needs.
class AudioComponent : public WeaponComponent
{
    ENGINE_TYPE(AudioComponent, WeaponComponent)

public:
    // The weapon's own events, by what stands after its name. They are silent in cutscenes and while a level loads.

    void TriggerAudio(std::string triggerID);
    void StopTriggeredAudio(std::string triggerID);
    /// Chooses the variant of an event that plays.
    void TriggerAudioIndexed(std::string_view event, int index);
    std::string GetFormattedAudio(std::string_view postFix) const;

    const AudioData& GetData() const;
    bool HasImpactEffect() const { return m_hasImpactEffect; }
    bool HasCriticalImpactEffect() const { return m_hasCriticalImpactEffect; }
    bool AvoidAllZombieInpactEffects() const { return m_avoidAllZombieInpactEffects; }

    /// The first sound of a run. Only then are weapons heard that are taken in hand.
    void PlayInitialEquipSound();

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void WeaponAction(bool triggerHeld) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;
    void OnEquip() override;
    void ReloadFinished() override;
    void OnPutAwayWeapon() override;
    void ActionReleased() override;
    void OnUnequip() override;
    void OnCantTrigger(bool wasAttacking) override;
    void OnAimStart() override;

protected:
    static bool IsRunCompleted();
    bool LoopsShots() const; // an automatic weapon whose shots are one sound
    void PlayAudio(std::string_view event);
    void StopAudio(std::string_view event);
    /// Begins or goes on with the sound of automatic fire.
    void PlayAutomaticShot(bool triggerHeld);

    std::string m_shotEvent;
    bool m_firing = false; // since the trigger was last released

private:
    const engine::SceneObject* Source() const;
    void PlayEngine(std::string_view postFix);
    void StopEngine();
    void PlayAmmoSound();
    void OnReloadInterrupt(WeaponBehaviour* equippedWeapon);

    bool m_hasImpactEffect = false; // of the weapon's own
    bool m_hasCriticalImpactEffect = false;
    bool m_avoidAllZombieInpactEffects = false;

    std::string m_eventPrefix;
    std::string m_shotEndEvent;
    bool m_isEngineMelee = false;                              // a motor runs in it
    std::string m_lastMeleeEvent;                              // of the motor
    std::map<std::string, std::string> m_ammoEventStringCache; // by the name of the ammunition
    engine::Ref<engine::Animator> m_animator;

    static inline bool s_initialEquipPlayed = false;
};

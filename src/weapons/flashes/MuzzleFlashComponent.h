#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponent.h"
#include "weapons/ammo/AmmoOverride.h"

#include <cstdint>

class ParticlePlayer;

/// The flash at the muzzle. Special ammunition may bring another one.
class MuzzleFlashComponent : public WeaponComponent
{
    ENGINE_TYPE(MuzzleFlashComponent, WeaponComponent)

public:
    enum class TriggerEvent : int32_t
    {
        OnWeaponAction,
        OnFireAnimEvent,
    };
    ENUM_NAMES_IN_CLASS(TriggerEvent, OnWeaponAction, OnFireAnimEvent)

    engine::SceneObject* MuzzleFlashPrefab() const { return m_muzzleFlashPrefab.get(); }
    void SetMuzzleFlashPrefab(engine::SceneObject* prefab) { m_muzzleFlashPrefab = prefab; }
    AmmoOverride AmmoOverrideOptions() const { return m_ammoOverrideOptions; }
    void SetAmmoOverrideOptions(AmmoOverride options) { m_ammoOverrideOptions = options; }

    /// For those who need it before Init.
    void FindLocator(const WeaponBehaviour& weapon);
    virtual engine::SceneObject* MuzzleFlashLocator() const { return m_muzzleFlashLocator.get(); }
    /// Makes the flash ready that the present ammunition gives.
    virtual void LoadMuzzleEffect();
    virtual void TriggerMuzzleFlash();

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void WeaponAction(bool triggerHeld) override;
    void OnEquip() override { LoadMuzzleEffect(); }

protected:
    void OnUpdate() override;
    engine::SceneObject* GetMuzzleflashPrefab() const;
    ParticlePlayer* ParticlePlayerOfAttack() const;
    static void Load(ParticlePlayer& player, engine::SceneObject* playPoint, engine::SceneObject* prefab);
    /// Unless the last flash was just now.
    void Play(ParticlePlayer* player);

    engine::Ref<engine::SceneObject> m_muzzleFlashLocator; // none: the node with that tag
    engine::Ref<ParticlePlayer> m_particlePlayer;          // none: the player's

private:
    engine::Ref<engine::SceneObject> m_muzzleFlashPrefab;
    TriggerEvent m_triggerEvent = TriggerEvent::OnWeaponAction;
    AmmoOverride m_ammoOverrideOptions = AmmoOverride::All;
    float m_minTimeBetweenEffects = -1.0f;     // seconds; −1: any
    float m_currentTime = -1.0f;               // until the next one may come
    bool m_followPlayerModelsRotation = false; // while the player aims freely
};

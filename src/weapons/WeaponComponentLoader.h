#pragma once

#include "content/weapons/WeaponKinds.h"
#include "engine/objects/Ref.h"
#include "weapons/abilities/WhipAbilityData.h"
#include "weapons/ammo/AmmoData.h"
#include "weapons/ammo/AmmoRechargeData.h"
#include "weapons/ammo/AmmoRecoverData.h"
#include "weapons/damage/DamageData.h"
#include "weapons/damage/DamageTargetData.h"
#include "weapons/damage/DismemberData.h"
#include "weapons/firing/FiringData.h"
#include "weapons/flashes/TracerData.h"
#include "weapons/projectiles/ExplosiveProjectileData.h"
#include "weapons/sound/AudioData.h"
#include "weapons/targeting/FreeAimData.h"
#include "weapons/targeting/PenetratingShotData.h"
#include "weapons/targeting/SplashData.h"
#include "weapons/targeting/TargeterData.h"

#include <string>
#include <string_view>
#include <vector>

class WeaponBehaviour;
class WeaponComponent;

/// What a weapon is made of at one of its levels: a record for each component that it may have. Builds the components
/// of a weapon in a fixed order, in which they are then told what happens.
class WeaponComponentLoader
{
    ENGINE_RECORD(WeaponComponentLoader)

public:
    /// The whole build.
    void InitComponents(WeaponBehaviour& weapon) const;

    // Its steps, which other firing modes go through again.

    /// What the model brings along.
    void SetupInitialComponents(WeaponBehaviour& weapon) const;
    void CreateFireTypeComponent(WeaponBehaviour& weapon, WeaponFireType fireType) const;
    void CreateDataComponents(WeaponBehaviour& weapon) const;
    void AddSkinComponents(WeaponBehaviour& weapon) const;
    /// What all weapons get.
    void LoadComponentModifiers(WeaponBehaviour& weapon) const;
    void InitialiseAllComponents(WeaponBehaviour& weapon, const std::vector<WeaponComponent*>& exclude = {}) const;

    /// From now on records get components of their own, beside those that the model has already.
    void PreventComponentReplacing() { m_preventComponentReplacing = true; }

    /// Tells whether the record asks for a component.
    bool AddComponent(WeaponBehaviour& weapon, const WeaponComponentData& record) const;
    /// Components that a template carries, by its name.
    void AddExternalComponent(WeaponBehaviour& weapon, std::string_view setName) const;
    void AddExternalComponent(WeaponBehaviour& weapon, const std::vector<std::string>& setNames) const;

    // Fire type
    BurstData m_burstData;
    SingleShotData m_singleShotData;

    // The rest, in the order of the build
    IntervalTiggerData m_intervalTriggerData;
    AmmoData m_ammoData;
    TargeterData m_targetingData;
    DamageTargetData m_targetDamageData;
    SplashData m_splashData;
    PointBlankDamageData m_pointBlankData;
    DismemberData m_dismemberData;
    CriticalHitData m_critHitData;
    FocusingCriticalHitData m_focusingCritHitData; // takes the place of the one before
    AmmoRecoverData m_ammoRecoveryComponent;
    KnockBackData m_knockbackData;
    OverheatingData m_overheatingData;
    TracerData m_tracerData;
    PenetratingShotData m_penetratingShotData;
    ExplosiveProjectileData m_ExplosiveProjectiletData;
    WindUpData m_windUpComponent;
    FreeAimData m_freeAimData;
    AudioData m_weaponAudioData;
    DelayShotData m_delayData;
    AmmoRechargeData m_ammoRechargeData;
    WhipAbilityData m_whipAbilityData;
    ChainedStrikeData m_electricArcChainedData;
    FlamethrowerConeData m_flamethrowerConeData;
    ProximityGibbingData m_proximityGibbingData;

private:
    void LoadExternalComponents(WeaponBehaviour& weapon) const;

    /// What the latest model brought along; kept for the next weapon on it.
    mutable std::vector<engine::Ref<WeaponComponent>> m_initialComponents;
    bool m_preventComponentReplacing = false;
};

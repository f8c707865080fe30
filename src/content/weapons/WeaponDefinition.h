#pragma once

#include "content/progression/ProgressionConditionData.h"
#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"
#include "graphics/models/ZombieMaterialData.h"
#include "weapons/damage/WoundSettingsData.h"

#include <string>
#include <vector>

class WeaponAdditionalDetails;
class WeaponLevelDefinition;
class WeaponSkinData;
class WeaponSkinsDefinition;

/// One of the player's weapons, with all its levels.
class WeaponDefinition : public engine::DataAsset
{
    ENGINE_TYPE(WeaponDefinition, engine::DataAsset)

public:
    WeaponDefinition();
    ~WeaponDefinition() override;

    /// Levels beyond either end give the first or last.
    const WeaponLevelDefinition& GetWeaponLevel(int level) const;
    const WeaponLevelDefinition& GetWeaponMaxLevel() const;
    int NumWeaponLevels() const;
    /// What kind of progress unlocks the weapon itself.
    ProgressionConditionData::ProgressType UnlockCondition() const;
    /// Fixed in place while it is used.
    bool IsMounted() const;

    /// The skin that the player has put on this weapon, if any.
    WeaponSkinData* CurrentSkin() const;
    /// The special ammunition that comes with the skin. The daily mode allows none, but in its endgame variant may.
    AmmoType GetSkinAmmoBoost() const;
    /// How zombies die that this weapon kills, at the level that the player has.
    std::string GetZombieDeathAnimation() const;

    std::string PrefabPath() const;
    std::string UIPrefabPath() const;
    std::string UIStaticPrefabPath() const;
    /// "Parts of the …", in the player's language.
    std::string GetTranslatedPartsString() const { return GetTranslatedPartsString(m_weaponIndex); }
    static std::string GetTranslatedPartsString(int weaponIndex);
    // Text keys.
    static std::string GetClassString(WeaponClass weaponClass);
    static std::string GetPluralisedClassString(WeaponClass weaponClass);

    void OnCreate() override;

    int m_weaponIndex = 0; // unique; names everything that the profile keeps about the weapon
    int m_armourySortOrder = 0;
    int m_weaponSet = 0;              // above 0: part of a set
    int m_weaponPowerLevelOffset = 0; // added to the level, gives the power that players see
    std::string m_prefabName;
    std::string m_uiPrefabName;
    std::string m_bulletBarName = "BulletBarPistol"; // of the display that shows the clip
    bool m_equippable = true;
    bool m_canEquipWithOthersOfClass = false;
    bool m_visibleInWeaponry = true;
    WeaponInitialOwnState m_initialOwnState = WeaponInitialOwnState::LOCKED;
    WeaponClass m_class = WeaponClass::ASSAULT_RIFLE;
    WeaponSpecialClass m_specialClass = WeaponSpecialClass::NOT_APPLICABLE;
    WeaponWeight m_weight = WeaponWeight::NORMAL;
    WeaponFireType m_firingType = WeaponFireType::SINGLE;
    WeaponFireCondition m_triggerCondition = WeaponFireCondition::OnInput;
    bool m_dailyCarnageOnly = false;
    ContentSource m_weaponSource = ContentSource::Chapter;
    bool m_canThrowGrenade = true; // while it is held
    std::vector<std::string> m_soundsToStopOnReloadInterrupt;
    int m_ammoFlashAmount = 1;                            // at so many rounds the count begins to flash
    AmmoType m_permanentSpecialAmmo = AmmoType::STANDARD; // always loaded
    bool m_excludeExternalComponents = false;             // levels add nothing to it
    engine::Ref<WeaponSkinsDefinition> m_skinsDefinition;
    engine::Ref<WeaponAdditionalDetails> m_additionalDetails;
    std::vector<WoundSettingsData> m_woundSettings;
    bool m_excludeFromZQ1ELoaning = false;
    std::vector<WeaponLevelDefinition> m_weaponLevels; // at least one
    bool m_canPurchaseWithGold = false;                // parts, even while the weapon is locked
    int m_initialUnlockCost = -1;
    int m_goldPerPart = 50;
    ZombieMaterialData m_materialData;
    std::string m_additionalAnimationPath; // of a CustomAnimationSet for zombies
};

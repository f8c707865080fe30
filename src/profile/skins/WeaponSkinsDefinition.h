#pragma once

#include "base/Enum.h"
#include "content/weapons/AmmoType.h"
#include "engine/assets/Asset.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"
#include "profile/skins/WeaponSkinUnlockCondition.h"
#include "profile/skins/WeaponUIOffsets.h"
#include "weapons/ComponentModification.h"
#include "weapons/ammo/AmmoOverride.h"
#include "weapons/damage/WoundSettingsData.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Sprite;
}

enum class WeaponSkinRarity : int32_t
{
    Common,
    Rare,
    Epic,
    Legendary,
};
ENUM_NAMES(WeaponSkinRarity, Common, Rare, Epic, Legendary)

/// Another look for a weapon, and what else comes with it. What is empty leaves the weapon's own.
class WeaponSkinData
{
    ENGINE_RECORD(WeaponSkinData)

public:
    struct MuzzleFlashOverrideData
    {
        ENGINE_RECORD(MuzzleFlashOverrideData)

        engine::Vector3 m_muzzleFlashOffset{0.0f, 0.0f, 0.0f};
        engine::Ref<engine::SceneObject> m_muzzleFlashObject;
        AmmoOverride m_ammoOverrideCondition = AmmoOverride::All;
    };

    /// A text key.
    std::string_view GetRarityKey() const;
    /// In MasterColourList.
    std::string GetRarityColorId() const { return base::EnumToText(m_rarity); }
    /// For developers.
    std::string Description() const;
    void UnloadMods();

    int m_id = -1; // within the weapon; the profile stores it
    std::string m_name;
    std::string m_version; // of the game that brought it; empty: always there
    WeaponSkinRarity m_rarity = WeaponSkinRarity::Common;
    int m_cost = 0; // only shown
    WeaponSkinUnlockCondition m_unlockCondition;
    engine::Ref<engine::Sprite> m_skinIcon;
    bool m_requiresGhostGlow = false;
    std::vector<std::string> m_triggers; // events for the weapon's model
    std::string m_audioPath;             // name of a template with sounds
    MuzzleFlashOverrideData m_muzzleFlashOverrideData;
    std::vector<WoundSettingsData> m_woundSettingsOverride;
    std::string m_projectilePath; // name of a template
    WeaponUIOffsets m_uiOffset;
    AmmoType m_ammoType = AmmoType::STANDARD; // always loaded
    std::vector<ComponentModification> m_modificationElement;
    std::vector<PrefabResource> m_modificationPrefabResources; // with modifications that depend on conditions
};

/// The skins of one weapon.
class WeaponSkinsDefinition : public engine::DataAsset
{
    ENGINE_TYPE(WeaponSkinsDefinition, engine::DataAsset)

public:
    /// None when there is no such skin, or more than one.
    WeaponSkinData* GetSkinById(int id);

    std::vector<WeaponSkinData> m_skins;
    std::vector<ComponentModification> m_noSkinModificationElement; // while no skin is on
};

/*
 * Answers questions about one weapon from its own fields, its list of levels and the player's
 * profile. Facts about the weapon as such are read from the first level, while the death animation
 * comes from the level that the player has reached. The skin is looked up in the running game's
 * context on each call, so its answers can change during play. The remaining methods build asset
 * paths and text keys, and OnCreate must have run before the unlock criteria of the levels know
 * their weapon.
 */
#include "content/weapons/WeaponDefinition.h"

#include "base/Text.h"
#include "content/weapons/WeaponAdditionalDetails.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "profile/PlayerProfile.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "text/Localisation.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

using engine::TypeBuilder;

void WeaponDefinition::Describe(TypeBuilder<WeaponDefinition>& type)
{
    type.Field("m_weaponIndex", &WeaponDefinition::m_weaponIndex)
        .Field("m_armourySortOrder", &WeaponDefinition::m_armourySortOrder)
        .Field("m_weaponSet", &WeaponDefinition::m_weaponSet)
        .Field("m_weaponPowerLevelOffset", &WeaponDefinition::m_weaponPowerLevelOffset)
        .Field("m_prefabName", &WeaponDefinition::m_prefabName)
        .Field("m_uiPrefabName", &WeaponDefinition::m_uiPrefabName)
        .Field("m_bulletBarName", &WeaponDefinition::m_bulletBarName)
        .Field("m_equippable", &WeaponDefinition::m_equippable)
        .Field("m_canEquipWithOthersOfClass", &WeaponDefinition::m_canEquipWithOthersOfClass)
        .Field("m_visibleInWeaponry", &WeaponDefinition::m_visibleInWeaponry)
        .Field("m_initialOwnState", &WeaponDefinition::m_initialOwnState)
        .Field("m_class", &WeaponDefinition::m_class)
        .Field("m_specialClass", &WeaponDefinition::m_specialClass)
        .Field("m_weight", &WeaponDefinition::m_weight)
        .Field("m_firingType", &WeaponDefinition::m_firingType)
        .Field("m_triggerCondition", &WeaponDefinition::m_triggerCondition)
        .Field("m_dailyCarnageOnly", &WeaponDefinition::m_dailyCarnageOnly)
        .Field("m_weaponSource", &WeaponDefinition::m_weaponSource)
        .Field("m_canThrowGrenade", &WeaponDefinition::m_canThrowGrenade)
        .Field("m_soundsToStopOnReloadInterrupt", &WeaponDefinition::m_soundsToStopOnReloadInterrupt)
        .Field("m_ammoFlashAmount", &WeaponDefinition::m_ammoFlashAmount)
        .Field("m_permanentSpecialAmmo", &WeaponDefinition::m_permanentSpecialAmmo)
        .Field("m_excludeExternalComponents", &WeaponDefinition::m_excludeExternalComponents)
        .Field("m_skinsDefinition", &WeaponDefinition::m_skinsDefinition)
        .Field("m_additionalDetails", &WeaponDefinition::m_additionalDetails)
        .Field("m_woundSettings", &WeaponDefinition::m_woundSettings)
        .Field("m_excludeFromZQ1ELoaning", &WeaponDefinition::m_excludeFromZQ1ELoaning)
        .Field("m_weaponLevels", &WeaponDefinition::m_weaponLevels)
        .Field("m_canPurchaseWithGold", &WeaponDefinition::m_canPurchaseWithGold)
        .Field("m_initialUnlockCost", &WeaponDefinition::m_initialUnlockCost)
        .Field("m_goldPerPart", &WeaponDefinition::m_goldPerPart)
        .Field("m_materialData", &WeaponDefinition::m_materialData)
        .Field("m_additionalAnimationPath", &WeaponDefinition::m_additionalAnimationPath);
}

// Constructor and destructor are defined here because the header only declares
// WeaponLevelDefinition, and the vector of levels needs the complete type to build and destroy its
// elements.
WeaponDefinition::WeaponDefinition() = default;
WeaponDefinition::~WeaponDefinition() = default;

const WeaponLevelDefinition& WeaponDefinition::GetWeaponLevel(int level) const
{
    // With 10 levels, −1 gives index 0 and 12 gives index 9. The list must not be empty, since the
    // upper bound would then be −1, below the lower one, which std::clamp does not allow.
    return m_weaponLevels[static_cast<size_t>(std::clamp(level, 0, NumWeaponLevels() - 1))];
}

const WeaponLevelDefinition& WeaponDefinition::GetWeaponMaxLevel() const
{
    return m_weaponLevels.back();
}

int WeaponDefinition::NumWeaponLevels() const
{
    return static_cast<int>(m_weaponLevels.size());
}

ProgressionConditionData::ProgressType WeaponDefinition::UnlockCondition() const
{
    // The first level stands for the weapon itself, so what unlocks it is what unlocks that level.
    return m_weaponLevels.front().ProgressType();
}

bool WeaponDefinition::IsMounted() const
{
    // Both flags must be set on the first level; what later levels say about free aim has no
    // influence here.
    const FreeAimData& freeAim = m_weaponLevels.front().m_componentLoader.m_freeAimData;
    return freeAim.m_active && freeAim.m_disableMovement;
}

WeaponSkinData* WeaponDefinition::CurrentSkin() const
{
    // Without a skins definition, a game context or a skins manager there is no skin to report.
    // Exists has to come before Instance, as the later tests go through the instance.
    if (!m_skinsDefinition || !GameContext::Exists() || !GameContext::Instance()->WeaponSkinsManager)
        return nullptr;
    const int equipped = GameContext::Instance()->WeaponSkinsManager->GetEquippedWeaponSkin(*this);
    auto& skins = m_skinsDefinition->m_skins;
    // The manager gives an id and not a position, so the skin is searched for. An id that matches
    // no entry yields null; a match is returned as a pointer to the entry itself, not to a copy.
    const auto found = std::ranges::find(skins, equipped, &WeaponSkinData::m_id);
    return found != skins.end() ? &*found : nullptr;
}

AmmoType WeaponDefinition::GetSkinAmmoBoost() const
{
    const WeaponSkinData* skin = CurrentSkin();
    // STANDARD stands for no boost, whether the weapon has no skin on or skins have no effect at
    // the moment.
    return skin && CompetitiveEndgameModeManager::SkinsHaveEffects() ? skin->m_ammoType : AmmoType::STANDARD;
}

std::string WeaponDefinition::GetZombieDeathAnimation() const
{
    const WeaponLevelDefinition& level = Utils::GetWeaponAtCurrentLevel(*this, false);
    const std::string& animation = level.m_componentLoader.m_targetDamageData.m_zombieDeathAnim;
    // An empty name becomes "Default", the set that AddWeaponClips loads in any case.
    return animation.empty() ? "Default" : animation;
}

std::string WeaponDefinition::PrefabPath() const
{
    return StringUtils::Format("level_weapons:Weapons/Prefabs/{0}", m_prefabName);
}

std::string WeaponDefinition::UIPrefabPath() const
{
    return StringUtils::Format("menu_weapons:UI/ArmoryDetailsWeapons/{0}", m_uiPrefabName);
}

std::string WeaponDefinition::UIStaticPrefabPath() const
{
    // Built from the weapon's index and not from a prefab name as the two paths above, so changing
    // the index also changes which asset is looked for.
    return StringUtils::Format("menu_weapons:UI/Weapons/UI_weapon_model_{0, 2:00}", m_weaponIndex);
}

std::string WeaponDefinition::GetTranslatedPartsString(int weaponIndex)
{
    const std::string title = Utils::GetWeaponTitle(weaponIndex);
    // The title replaces a placeholder inside the translated text, so each language can put it
    // where its grammar wants it.
    return base::Replace(Localisation::Translate("WEAPON_NAME_PARTS"), "[weapon_name]", title);
}

std::string WeaponDefinition::GetClassString(WeaponClass weaponClass)
{
    // The key is made from the enumerator's text, so renaming an enumerator also changes the key.
    return "WEAPON_CLASS_" + base::EnumToText(weaponClass);
}

std::string WeaponDefinition::GetPluralisedClassString(WeaponClass weaponClass)
{
    // The numbers in these keys do not follow the enum's values: PISTOL has the value 2 but the
    // key 01, and ASSAULT_RIFLE has 1 but 03. A cast could therefore not replace the switch.
    switch (weaponClass)
    {
    case WeaponClass::PISTOL:
        return "WEAPON_CLASS_01";
    case WeaponClass::SHOTGUN:
        return "WEAPON_CLASS_02";
    case WeaponClass::ASSAULT_RIFLE:
        return "WEAPON_CLASS_03";
    case WeaponClass::SMG:
        return "WEAPON_CLASS_04";
    case WeaponClass::RIFLE:
        return "WEAPON_CLASS_05";
    case WeaponClass::SPECIAL:
        return "WEAPON_CLASS_06";
    case WeaponClass::BOW:
        return "WEAPON_CLASS_08";
    case WeaponClass::WRAITHBANE:
        return "WEAPON_CLASS_09";
    default:
        // MOUNTED and MOTORIZED share this key, as does NONE.
        return "WEAPON_CLASS_07";
    }
}

void WeaponDefinition::OnCreate()
{
    // Removes the mark of a copy, so that the name reads the same as without it.
    SetName(base::Replace(Name(), "(Clone)", ""));
    // Not every level has a criterion. Those that do are told the weapon's index, which must be
    // set by now.
    for (const WeaponLevelDefinition& level : m_weaponLevels)
        if (ProgressionCondition* criteria = level.UnlockCriteria())
            criteria->SetContext(m_weaponIndex);
}

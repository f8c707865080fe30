#include "profile/skins/WeaponSkinsDefinition.h"

#include "core/text/StringUtils.h"
#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"
#include "text/TextKeys.h"

#include <algorithm>

using engine::TypeBuilder;

void WeaponSkinData::MuzzleFlashOverrideData::Describe(TypeBuilder<MuzzleFlashOverrideData>& type)
{
    type.Field("m_muzzleFlashOffset", &MuzzleFlashOverrideData::m_muzzleFlashOffset)
        .Field("m_muzzleFlashObject", &MuzzleFlashOverrideData::m_muzzleFlashObject)
        .Field("m_ammoOverrideCondition", &MuzzleFlashOverrideData::m_ammoOverrideCondition);
}

void WeaponSkinData::Describe(TypeBuilder<WeaponSkinData>& type)
{
    type.Field("m_id", &WeaponSkinData::m_id)
        .Field("m_name", &WeaponSkinData::m_name)
        .Field("m_version", &WeaponSkinData::m_version)
        .Field("m_rarity", &WeaponSkinData::m_rarity)
        .Field("m_cost", &WeaponSkinData::m_cost)
        .Field("m_unlockCondition", &WeaponSkinData::m_unlockCondition)
        .Field("m_skinIcon", &WeaponSkinData::m_skinIcon)
        .Field("m_requiresGhostGlow", &WeaponSkinData::m_requiresGhostGlow)
        .Field("m_triggers", &WeaponSkinData::m_triggers)
        .Field("m_audioPath", &WeaponSkinData::m_audioPath)
        .Field("m_muzzleFlashOverrideData", &WeaponSkinData::m_muzzleFlashOverrideData)
        .Field("m_woundSettingsOverride", &WeaponSkinData::m_woundSettingsOverride)
        .Field("m_projectilePath", &WeaponSkinData::m_projectilePath)
        .Field("m_uiOffset", &WeaponSkinData::m_uiOffset)
        .Field("m_ammoType", &WeaponSkinData::m_ammoType)
        .Field("m_modificationElement", &WeaponSkinData::m_modificationElement)
        .Field("m_modificationPrefabResources", &WeaponSkinData::m_modificationPrefabResources);
}

void WeaponSkinsDefinition::Describe(TypeBuilder<WeaponSkinsDefinition>& type)
{
    type.Field("m_skins", &WeaponSkinsDefinition::m_skins)
        .Field("m_noSkinModificationElement", &WeaponSkinsDefinition::m_noSkinModificationElement);
}

std::string_view WeaponSkinData::GetRarityKey() const
{
    switch (m_rarity)
    {
    case WeaponSkinRarity::Common:
        return Constants::SkinRarityCommonKey;
    case WeaponSkinRarity::Rare:
        return Constants::SkinRarityRareKey;
    case WeaponSkinRarity::Epic:
        return Constants::SkinRarityEpicKey;
    case WeaponSkinRarity::Legendary:
        return Constants::SkinRarityLegendaryKey;
    }
    return "Impossible, undefined rarity!";
}

std::string WeaponSkinData::Description() const
{
    return StringUtils::Format("ID {0} \"{1}\" SkinDefinition ({2})", m_id, m_name, base::EnumToText(m_rarity));
}

void WeaponSkinData::UnloadMods()
{
    for (ComponentModification& modification : m_modificationElement)
        modification.Unload();
}

WeaponSkinData* WeaponSkinsDefinition::GetSkinById(int id)
{
    const auto hasId = [id](const WeaponSkinData& skin) { return skin.m_id == id; };
    return std::ranges::count_if(m_skins, hasId) == 1 ? &*std::ranges::find_if(m_skins, hasId) : nullptr;
}

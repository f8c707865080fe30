#pragma once

#include "content/GachaItem.h"
#include "content/progression/ProgressionConditionData.h"
#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "utils/random/WeightedOption.h"

#include <string>

/// Special ammunition for one class of weapons, as crates give it and players unlock it.
class GachaAmmoDefinition : public WeightedOption
{
    ENGINE_RECORD(GachaAmmoDefinition, WeightedOption)

public:
    ProgressionConditionData::ProgressType ProgressType() const { return m_unlockData.ProgressionType; }
    ProgressionCondition* UnlockCriteria() const { return m_unlockData.Criteria(); }
    /// In the player's language; with the postfix it is one text of its own for class and ammunition.
    std::string GetName(bool includePostfix) const;

    AmmoType m_ammoType = AmmoType::STANDARD;
    WeaponClass m_weaponClass = WeaponClass::PISTOL;
    ProgressionConditionData m_unlockData;
    GachaItem m_rarity = GachaItem::SPECIAL_AMMO;
};

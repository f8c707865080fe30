#pragma once

#include "content/economy/GachaAmmoDefinition.h"
#include "content/economy/GachaBox.h"
#include "content/economy/LootBags.h"
#include "engine/assets/Asset.h"

#include <string_view>
#include <vector>

/// Prize crates and all that belongs to them.
class GachaDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(GachaDefinitions, engine::DataAsset)

public:
    /// By name, else by its place in the list; none when there is no such crate.
    const GachaBox* FindGachaBox(std::string_view boxName) const;
    const GachaDefinition* FindGachaDefinition(std::string_view name) const; // none when unknown

    void OnAfterLoad() override;

    std::vector<GachaDefinition> m_definitions;
    std::vector<GachaBox> m_boxDefinitions;
    std::vector<GachaAmmoDefinition> m_AmmoDefinitions; // prizes and pictures name them by their place here
    std::vector<LootBagSet> m_lootBagSets;
    std::vector<LootBagDrawOrder> m_lootBagDrawOrders;
    std::vector<float> m_storyProgressSoftCurrencyMultipliers; // by the number of complete chapters
    std::vector<float> m_storyProgressWeaponPartMultipliers;
    float m_partsToSilverConversionRate = 10.0f; // soft currency for a companion part
};

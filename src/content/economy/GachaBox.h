#pragma once

#include "content/economy/GachaDefinition.h"
#include "profile/GameMode.h"

#include <array>
#include <deque>

/// A prize crate: how often it draws from which tables.
class GachaBox
{
    ENGINE_RECORD(GachaBox)

public:
    /// More draws than this are nobody's good fortune, but a mistake of whoever wrote the crate.
    static constexpr int MostDraws = 1000;

    struct Slot
    {
        ENGINE_RECORD(Slot)

        std::string gacha = std::string(GachaDefinition::None); // name of a table
        int quantity = -1;                                      // draws; −1: the slot is not used
    };

    void LoadFromDictionary(std::string name, const Brenzo::Core::JsonMap& box);
    /// Finds the tables of all slots, remote ones first.
    void ProcessLoadedData(const std::vector<GachaDefinition>& shipped, const std::deque<GachaDefinition>& remote = {});

    /// For each slot its table; none where it names none.
    const std::array<const GachaDefinition*, 5>& Gachas() const { return m_gachas; }
    int TotalStacks() const;
    /// One of the tables; the more often the crate draws from it, the likelier.
    const GachaDefinition* GetWeightedOption() const;
    /// Items that the crate gives at least; `partsMultiplier` is that of the player's progress.
    int GetMinRewardCount(float partsMultiplier) const;

    std::string m_gachaBoxName = "GachaBox";
    bool m_useSoftCurrencyMultiplier = true; // gives more the further the story has come
    bool m_usePartsMultiplier = true;
    std::string m_boxPrefabName = "Lockbox_Parts";
    std::string m_spriteName = "Lockbox_Weapon_Large";
    GameMode m_backgroundType = GameMode::Story;
    std::string m_itemStringID;
    std::string m_doubleUpProduct = "None";
    std::array<Slot, 5> m_slots;

private:
    std::array<const GachaDefinition*, 5> m_gachas{};
};

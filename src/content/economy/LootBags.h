#pragma once

#include "engine/types/Type.h"

#include <array>
#include <string>

/// A crate whose content is offered as loot bags.
struct LootBagSet
{
    ENGINE_RECORD(LootBagSet)

    int m_lootBagSetIndex = 0; // unique
    std::string m_gachaBoxName;
    int m_numShuffleBagEntries = 1; // how often it comes
};

/// Which item each opened bag turns out to hold: the first, second or third that was drawn.
class LootBagDrawOrder
{
    ENGINE_RECORD(LootBagDrawOrder)

public:
    /// Whether each of 1, 2 and 3 comes once; else the log says what is wrong.
    bool CheckValidIndices() const;
    /// Falls back to 3, 2, 1.
    void OnAfterLoad();

    std::array<int, 3> m_drawOrder{1, 2, 3};
    int m_numShuffleBagEntries = 1; // how often it comes
};

#pragma once

#include "profile/prizes/GachaManager.h"

#include <string>
#include <string_view>
#include <vector>

/// Prize crates that the player was given and has not opened yet, as the profile keeps them: a game that ends in
/// between still owes them. So it does the free bag after a won run, which gives one thing of its crate.
namespace UnopenedCrates
{

inline constexpr std::string_view Key = "UnopenedCrates";             // JSON
inline constexpr std::string_view PrizeGold = "UnopenedCratesPrizes"; // in prizes that come without a crate

struct Crate
{
    std::string name;
    IncrementContext source = IncrementContext::ItemsLockboxFree;
    bool wasPaidFor = false;
    GachaBoxRules rules; // but for the model, which is not kept

    bool IsLootBag() const { return source == IncrementContext::Results; }
    bool operator==(const Crate&) const = default;
};

// Neither flushes the profile: whoever gives or opens a crate does, together with what else that changes.
void Add(const Crate& crate);
/// Many have the same name, and differ in their rules. Where none has just these, the first of that name goes.
void Remove(Crate crate);

std::vector<Crate> All();      // but for the bags
std::vector<Crate> LootBags(); // the latest last

} // namespace UnopenedCrates

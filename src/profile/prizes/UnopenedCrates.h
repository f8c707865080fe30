#pragma once

#include "profile/prizes/GachaManager.h"

#include <string>
#include <string_view>
#include <vector>

/// Prize crates that the player was given and has not opened yet, as the profile keeps them: a game that ends in
/// between still owes them.
namespace UnopenedCrates
{

inline constexpr std::string_view Key = "UnopenedCrates";             // JSON
inline constexpr std::string_view PrizeGold = "UnopenedCratesPrizes"; // in prizes that come without a crate

struct Crate
{
    std::string name;
    IncrementContext source = IncrementContext::ItemsLockboxFree;
    bool wasPaidFor = false;
    GachaBoxRules rules;
};

// Neither flushes the profile: whoever gives or opens a crate does, together with what else that changes.
void Add(const Crate& crate);
void Remove(std::string_view name);

std::vector<Crate> All();

} // namespace UnopenedCrates

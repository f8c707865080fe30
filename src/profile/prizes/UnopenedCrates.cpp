#include "profile/prizes/UnopenedCrates.h"

#include "content/economy/JsonReads.h"
#include "core/json/JSON.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"

#include <algorithm>
#include <optional>
#include <utility>

using Brenzo::Core::JsonList;
using Brenzo::Core::JsonMap;
using Brenzo::Core::JsonValue;

namespace
{

JsonList Stored()
{
    const std::string text = GameContext::Instance()->PlayerProfile->GetValue(UnopenedCrates::Key);
    const JsonValue value = text.empty() ? JsonValue() : ReadJson(text);
    const JsonList* list = value.As<JsonList>();
    return list ? *list : JsonList();
}

void Store(const JsonList& crates)
{
    GameContext::Instance()->PlayerProfile->SetValue(UnopenedCrates::Key,
                                                     crates.empty() ? "" : Brenzo::Core::JSON::Serialise(crates));
}

std::vector<int> ReadIndices(const JsonMap& map, std::string_view key)
{
    std::vector<int> indices;
    for (const JsonValue& index : ReadList(map, key))
        indices.push_back(ToInteger(index, -1));
    return indices;
}

std::optional<UnopenedCrates::Crate> Read(const JsonValue& stored)
{
    const auto* entry = stored.As<JsonMap>();
    if (!entry)
        return std::nullopt;
    return UnopenedCrates::Crate{.name = ReadText(*entry, "Name", {}),
                                 .source = ReadEnum(*entry, "Source", IncrementContext::ItemsLockboxFree),
                                 .wasPaidFor = ReadBool(*entry, "PaidFor", false),
                                 .rules = {.m_availableWeapons = ReadIndices(*entry, "Weapons"),
                                           .m_availableCompanions = ReadIndices(*entry, "Companions"),
                                           .m_numGachaDraws = ReadInteger(*entry, "Draws", -1),
                                           .m_numItems = ReadInteger(*entry, "Items", -1),
                                           .m_percentageOfParts = ReadFloat(*entry, "Parts", 1.0f)}};
}

std::vector<UnopenedCrates::Crate> ReadAll(bool areLootBags)
{
    std::vector<UnopenedCrates::Crate> crates;
    for (const JsonValue& stored : Stored())
        if (std::optional<UnopenedCrates::Crate> crate = Read(stored); crate && crate->IsLootBag() == areLootBags)
            crates.push_back(std::move(*crate));
    return crates;
}

} // namespace

void UnopenedCrates::Add(const Crate& crate)
{
    JsonMap entry;
    entry.Set("Name", crate.name);
    entry.Set("Source", crate.source);
    entry.Set("PaidFor", crate.wasPaidFor);
    entry.Set("Weapons", crate.rules.m_availableWeapons);
    entry.Set("Companions", crate.rules.m_availableCompanions);
    entry.Set("Draws", crate.rules.m_numGachaDraws);
    entry.Set("Items", crate.rules.m_numItems);
    entry.Set("Parts", crate.rules.m_percentageOfParts);
    JsonList crates = Stored();
    crates.emplace_back(std::move(entry));
    Store(crates);
}

void UnopenedCrates::Remove(Crate crate)
{
    crate.rules.m_boxPrefab.clear();
    JsonList crates = Stored();
    auto found = std::ranges::find(crates, std::optional(crate), Read);
    if (found == crates.end())
        found = std::ranges::find_if(crates, [&crate](const JsonValue& stored) {
            const std::optional<Crate> other = Read(stored);
            return other && other->name == crate.name;
        });
    if (found == crates.end())
        return;
    crates.erase(found);
    Store(crates);
}

std::vector<UnopenedCrates::Crate> UnopenedCrates::All()
{
    return ReadAll(false);
}

std::vector<UnopenedCrates::Crate> UnopenedCrates::LootBags()
{
    return ReadAll(true);
}

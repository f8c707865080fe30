#pragma once

#include "content/spawning/ProxyZombiesType.h"
#include "engine/assets/Asset.h"

#include <string>
#include <string_view>
#include <vector>

/// Which casts of different families stand for each other: those at the same place of their lists.
class ProxyZombiesTable : public engine::DataAsset
{
    ENGINE_TYPE(ProxyZombiesTable, engine::DataAsset)

public:
    struct ProxyZombiesTableEntry
    {
        ENGINE_RECORD(ProxyZombiesTableEntry)

        ProxyZombiesType m_proxyZombiesType = ProxyZombiesType::Zombies;
        std::vector<std::string> m_resources; // names
    };

    enum class EquivalentPZRResult : int32_t
    {
        SameFound,
        EquivalentFound,
        TypeNotFound,
        NameNotFound,
        EquivalentNotFound,
    };

    /// The path of the cast that stands for `name` in a family. Where there is none it is that of `name` itself, or
    /// empty for a name that no family knows.
    EquivalentPZRResult GetEquivalentPZR(std::string_view name, ProxyZombiesType type, std::string& path) const;
    const ProxyZombiesTableEntry* GetEntryForType(ProxyZombiesType type) const;
    /// −1 when the family has no such cast.
    static int IndexOfResource(std::string_view name, const ProxyZombiesTableEntry& entry);

    std::vector<ProxyZombiesTableEntry> m_entries;
};

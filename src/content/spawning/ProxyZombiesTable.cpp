/*
 * Swaps the name of a cast for the one at the same index in another family's list, and turns the
 * result into a resource path. The lists therefore run in parallel: a name inserted in one of them
 * shifts every later partner. GetEquivalentPZR first finds the wanted family, then the entry that
 * holds the name, and writes the path on every outcome.
 */
#include "content/spawning/ProxyZombiesTable.h"

#include "content/AssetNames.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void ProxyZombiesTable::ProxyZombiesTableEntry::Describe(TypeBuilder<ProxyZombiesTableEntry>& type)
{
    type.Field("m_proxyZombiesType", &ProxyZombiesTableEntry::m_proxyZombiesType)
        .Field("m_resources", &ProxyZombiesTableEntry::m_resources);
}

void ProxyZombiesTable::Describe(TypeBuilder<ProxyZombiesTable>& type)
{
    type.Field("m_entries", &ProxyZombiesTable::m_entries);
}

using Result = ProxyZombiesTable::EquivalentPZRResult;

namespace
{

std::string PathOf(std::string_view name)
{
    return StringUtils::Format(Constants::ProxyZombiesResourceFilePath, name);
}

} // namespace

Result ProxyZombiesTable::GetEquivalentPZR(std::string_view name, ProxyZombiesType type, std::string& path) const
{
    const ProxyZombiesTableEntry* wanted = GetEntryForType(type);
    if (!wanted)
    {
        engine::Log::Error(StringUtils::Format(
            "No PZRs for proxy zombies type {0} were defined in ProxyZombiesTable resource.", type));
        path = PathOf(name);
        return Result::TypeNotFound;
    }
    for (const ProxyZombiesTableEntry& entry : m_entries)
    {
        // Entries are tried in table order and the first that holds the name decides. If a name
        // stands in two families, the later one is not looked at, even when it is the wanted one.
        const int index = IndexOfResource(name, entry);
        if (index < 0)
            continue;
        // Set before the outcome is known, so that the name's own cast remains as the fallback
        // when no partner is found.
        path = PathOf(name);
        if (entry.m_proxyZombiesType == type)
            return Result::SameFound;
        // Lists may differ in length, and an empty name marks a gap. For index 3, a wanted list of
        // only three names and one whose fourth name is empty both end in EquivalentNotFound.
        if (index < static_cast<int>(wanted->m_resources.size()) && !wanted->m_resources[size_t(index)].empty())
        {
            path = PathOf(wanted->m_resources[size_t(index)]);
            return Result::EquivalentFound;
        }
        engine::Log::Error(StringUtils::Format(
            "No PZR for proxy zombies type {0} was defined for index {1} in ProxyZombiesTable resource.", type, index));
        return Result::EquivalentNotFound;
    }
    engine::Log::Error(
        StringUtils::Format("No PZRs with name {0} could be found in ProxyZombiesTable resource.", name));
    path.clear();
    return Result::NameNotFound;
}

const ProxyZombiesTable::ProxyZombiesTableEntry* ProxyZombiesTable::GetEntryForType(ProxyZombiesType type) const
{
    const auto found = std::ranges::find(m_entries, type, &ProxyZombiesTableEntry::m_proxyZombiesType);
    return found != m_entries.end() ? &*found : nullptr;
}

int ProxyZombiesTable::IndexOfResource(std::string_view name, const ProxyZombiesTableEntry& entry)
{
    const auto found = std::ranges::find(entry.m_resources, name);
    return found != entry.m_resources.end() ? static_cast<int>(found - entry.m_resources.begin()) : -1;
}

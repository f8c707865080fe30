// Prize crates that come from the web.

#include "content/economy/GachaDefinitions.h"
#include "content/economy/JsonReads.h"
#include "core/log/Log2.h"
#include "profile/prizes/GachaManager.h"

#include <algorithm>

using Brenzo::Core::JsonMap;

void GachaManager::LoadFromRemoteConfig(const Brenzo::Orbalt::Services::RemoteConfigResources& resources)
{
    // Tables first: crates look for them.
    if (const auto* gachas = resources.Find("GachaDefinitions"))
        for (const auto& [name, json] : (*gachas)->ResourceData())
            LoadGachaDefinitionJSON(name, json);
    if (const auto* boxes = resources.Find("GachaBoxes"))
        for (const auto& [name, json] : (*boxes)->ResourceData())
            LoadGachaBoxJSON(name, json);
}

namespace
{

/// The one of this name, else a new one.
template <typename List>
auto& FindOrAdd(List& list, const std::string& name, std::string List::value_type::* nameOf)
{
    const auto found = std::ranges::find(list, name, nameOf);
    return found != list.end() ? *found : list.emplace_back();
}

} // namespace

void GachaManager::LoadGachaDefinitionJSON(const std::string& name, std::string_view json)
{
    const auto value = ReadJson(json);
    if (const JsonMap* gacha = value.As<JsonMap>())
        FindOrAdd(m_remoteDefinitions, name, &GachaDefinition::m_gachaName).LoadFromDictionary(name, *gacha);
    else
        Log2::Log(LogLevel::Warning, Log2::Store, "Unable to convert gacha definition");
}

void GachaManager::LoadGachaBoxJSON(const std::string& name, std::string_view json)
{
    const auto value = ReadJson(json);
    const JsonMap* dictionary = value.As<JsonMap>();
    if (!dictionary)
    {
        Log2::Log(LogLevel::Warning, Log2::Store, "Unable to convert gacha box definition");
        return;
    }
    GachaBox& box = FindOrAdd(m_remoteBoxes, name, &GachaBox::m_gachaBoxName);
    box.LoadFromDictionary(name, *dictionary);
    box.ProcessLoadedData(m_gachaDefinitions->m_definitions, m_remoteDefinitions);
}

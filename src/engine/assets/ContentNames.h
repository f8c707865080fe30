#pragma once

#include "base/OrderedMap.h"
#include "engine/assets/Asset.h"

#include <string>
#include <vector>

namespace engine
{

/// The tags and layers that content may name: "Names.asset.json" of the built-in resources. Layers get their names when
/// it is loaded, at the engine's start.
class ContentNames final : public DataAsset
{
    ENGINE_TYPE(ContentNames, DataAsset)

public:
    static constexpr const char* File = "Names";

    const std::vector<std::string>& Tags() const { return m_tags; }
    void OnAfterLoad() override;

private:
    std::vector<std::string> m_tags;
    base::OrderedMap<int, std::string> m_layers; // by number, 0 to 31
};

} // namespace engine

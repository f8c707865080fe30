#pragma once

#include "engine/assets/Asset.h"

#include <string>
#include <string_view>
#include <vector>

/// The order in which days of the daily mode come, by the names of their stages.
class DailyModeRotationDefinition : public engine::DataAsset
{
    ENGINE_TYPE(DailyModeRotationDefinition, engine::DataAsset)

public:
    /// Takes the order from a JSON list; any other text changes nothing.
    void Import(std::string_view text);

    std::vector<std::string> m_dailyModeOrder;
};

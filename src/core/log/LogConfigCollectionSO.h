#pragma once

#include "core/log/KrellLogConfig.h"
#include "engine/assets/Asset.h"

#include <vector>

namespace Brenzo::Core::Logging
{

/// The log categories as designers configured them.
class LogConfigCollectionSO : public engine::DataAsset
{
    ENGINE_TYPE(LogConfigCollectionSO, engine::DataAsset)

public:
    const std::vector<KrellLogConfig>& AllConfigs() const { return m_allConfigs; }

private:
    std::vector<KrellLogConfig> m_allConfigs;
};

} // namespace Brenzo::Core::Logging

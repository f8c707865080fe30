#include "core/log/AutoKrellLogInitializer.h"

#include "base/Errors.h"
#include "core/log/KrellLogger.h"
#include "core/log/Log2.h"
#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core::Logging
{

void AutoKrellLogInitializer::Describe(engine::TypeBuilder<AutoKrellLogInitializer>& type)
{
    type.ExecutionOrder(-31999).Field("m_releaseConfig", &AutoKrellLogInitializer::m_releaseConfig);
}

void AutoKrellLogInitializer::OnCreate()
{
    s_instance = this;
    Log2::ConfigMap map;
    for (const KrellLogConfig& config : m_releaseConfig->AllConfigs())
    {
        m_installed.push_back(std::make_shared<KrellLogConfig>(config));
        const int32_t category = Log::CreateOrGetCategoryWithLogger<KrellLogger>(m_installed.back());
        if (!map.emplace(config.CategoryName(), category).second)
            throw base::DuplicateKeyError("The log category '" + config.CategoryName() + "' is configured twice.");
    }
    Log2::SetConfigMap(std::move(map));
}

/// Categories live as long as the process, in which another game may start: its lines are written once all the same.
void AutoKrellLogInitializer::OnDestroy()
{
    for (const auto& config : m_installed)
        config->GiveWay();
}

} // namespace Brenzo::Core::Logging

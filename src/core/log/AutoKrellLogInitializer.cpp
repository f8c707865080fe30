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
        const int32_t category =
            Log::CreateOrGetCategoryWithLogger<KrellLogger>(std::make_shared<KrellLogConfig>(config));
        if (!map.emplace(config.CategoryName(), category).second)
            throw base::DuplicateKeyError("The log category '" + config.CategoryName() + "' is configured twice.");
    }
    Log2::SetConfigMap(std::move(map));
}

} // namespace Brenzo::Core::Logging

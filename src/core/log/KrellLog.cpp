/*
 * Registers a category made in code as a timestamped placeholder, which yields to an installed
 * configuration of the same name.
 */
#include "core/log/KrellLog.h"

#include "core/log/KrellLogger.h"
#include "core/log/Log.h"

namespace Brenzo::Core::Logging
{

int32_t KrellLog::CreateCategory(std::string name, const engine::Colour& colour, LogLevel logLevel)
{
    return Log::CreateOrGetCategoryWithLogger<KrellLogger>(
        std::make_shared<KrellLogConfig>(std::move(name), true, logLevel, colour, true));
}

} // namespace Brenzo::Core::Logging

/*
 * Keeps one table from category names to numbers and one from numbers to loggers, and passes each
 * message to the loggers that accept its level. Registration fills both: a new name takes the next
 * number, and a logger of the same class is kept or reconfigured before another is made. Writing
 * only reads.
 */
#include "core/log/Log.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

namespace Brenzo::Core::Logging
{

namespace
{

using Loggers = std::vector<std::unique_ptr<ILogger>>;

struct Registry
{
    std::unordered_map<int32_t, Loggers> loggers;
    std::unordered_map<std::string, int32_t> categories;
    int32_t lastCategory = 0;
};

/// Categories are registered while other statics are being made.
Registry& TheRegistry()
{
    static Registry registry;
    return registry;
}

const Loggers& LoggersOf(int32_t category)
{
    static const Loggers nobody;
    // Uses find rather than [], so that asking for an unknown category does not create it.
    const auto found = TheRegistry().loggers.find(category);
    return found == TheRegistry().loggers.end() ? nobody : found->second;
}

bool IsExactly(const ILogger& logger, const std::type_info& type)
{
    // A class derived from the wanted one does not count.
    return typeid(logger) == type;
}

} // namespace

bool Log::CanLog(LogLevel level, int32_t category)
{
    return std::ranges::any_of(LoggersOf(category), [level](const auto& logger) { return logger->CanLog(level); });
}

void Log::Write(LogLevel level, int32_t category, std::string_view message)
{
    for (const auto& logger : LoggersOf(category))
        if (logger->CanLog(level))
            logger->Log(level, message);
}

void Log::Write(LogLevel level, int32_t category, std::string_view format,
                std::span<const base::FormatArgument> arguments)
{
    for (const auto& logger : LoggersOf(category))
        if (logger->CanLog(level))
            logger->Log(level, format, arguments);
}

void Log::AddLogger(std::unique_ptr<ILogger> logger, std::shared_ptr<const ILogConfig> config, int32_t category)
{
    // Comes first, so that a logger whose configuration is refused with an exception is never
    // added.
    logger->Initialize(std::move(config));
    TheRegistry().loggers[category].push_back(std::move(logger));
}

int32_t Log::CreateOrGetCategory(std::shared_ptr<const ILogConfig> config, const std::type_info& loggerType,
                                 std::unique_ptr<ILogger> (*makeLogger)())
{
    Registry& registry = TheRegistry();
    // With lastCategory at 7, a new name gets 8, while a known one keeps its number and the
    // counter stays.
    const auto [known, isNew] = registry.categories.try_emplace(config->CategoryName(), registry.lastCategory + 1);
    const int32_t category = known->second;
    if (isNew)
        registry.lastCategory = category;

    bool isServed = false;
    for (const auto& logger : registry.loggers[category])
    {
        if (!IsExactly(*logger, loggerType))
            continue;
        if (config->PlaceHolder())
            isServed = true;
        else if (logger->IsPlaceHolder())
        {
            // The logger stays in place under the same number, so numbers handed out earlier now
            // write with the new configuration.
            logger->Initialize(config);
            isServed = true;
        }
    }
    // Also reached when an installed configuration meets only installed loggers: the category then
    // gets one more, and each writes its own line.
    if (!isServed)
        AddLogger(makeLogger(), std::move(config), category);
    return category;
}

} // namespace Brenzo::Core::Logging

/*
 * Stores a logger's configuration as its own class, so that derived loggers read it without a
 * cast. CanLog and Config need an Initialize with a configuration first.
 */
#pragma once

#include "base/Errors.h"
#include "core/log/ILogger.h"

namespace Brenzo::Core::Logging
{

/// Base of loggers with a configuration class of their own.
template <typename T>
class TLogger : public ILogger
{
public:
    void Initialize(std::shared_ptr<const ILogConfig> config) override
    {
        auto own = std::dynamic_pointer_cast<const T>(config);
        // Null passes and clears the configuration; after a throw the earlier one stays.
        if (config && !own)
            throw base::InvalidCastError("The configuration of '" + config->CategoryName() +
                                         "' was made for another kind of logger.");
        m_config = std::move(own);
    }
    bool CanLog(LogLevel level) const final { return Overlap(level, m_config->EnabledLogLevels()); }
    const T& Config() const { return *m_config; }

protected:
    std::shared_ptr<const T> m_config;
};

} // namespace Brenzo::Core::Logging

/*
 * Forwards messages to the core log under one category shared by all callers.
 */
#pragma once

#include "core/log/KrellLog.h"
#include "core/log/Log.h"

/// Where bundles, and whatever comes out of them, tell of their loads.
class BundleLog
{
public:
    template <typename... Arguments>
    static void Info(std::string_view message, const Arguments&... arguments)
    {
        Brenzo::Core::Logging::Log::Info(Category(), message, arguments...);
    }
    template <typename... Arguments>
    static void Error(std::string_view message, const Arguments&... arguments)
    {
        Brenzo::Core::Logging::Log::Error(Category(), message, arguments...);
    }

    static int32_t Category()
    {
        // Created at the first message and kept, so that later ones reuse the same number instead
        // of creating a category each time.
        static const int32_t category = Brenzo::Core::Logging::KrellLog::CreateCategory("AssetBundleManager");
        return category;
    }
};

#pragma once

#include <filesystem>
#include <string_view>

namespace engine
{

/// Bundles that came from the web, by name and version.
class BundleCache
{
public:
    static bool Has(std::string_view name, std::string_view version);
    static void RemoveOtherVersions(std::string_view name, std::string_view version);
    static void Clear();

    /// Where a version lies, or would.
    static std::filesystem::path File(std::string_view name, std::string_view version);
};

} // namespace engine

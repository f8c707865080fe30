#include "engine/assets/BundleCache.h"

#include "engine/assets/Folders.h"
#include "engine/web/Web.h"

namespace engine
{

namespace
{

std::filesystem::path Folder()
{
    return CacheFolder() / "bundles";
}

/// One step of a path, whatever the name holds: it may come from a server.
std::string FileName(std::string_view name)
{
    return "_" + Web::Escape(name);
}

} // namespace

std::filesystem::path BundleCache::File(std::string_view name, std::string_view version)
{
    return Folder() / FileName(name) / FileName(version);
}

bool BundleCache::Has(std::string_view name, std::string_view version)
{
    std::error_code unreadable;
    return std::filesystem::exists(File(name, version), unreadable);
}

void BundleCache::RemoveOtherVersions(std::string_view name, std::string_view version)
{
    std::error_code ignored; // what cannot be removed costs space, no more
    for (const auto& file : std::filesystem::directory_iterator(Folder() / FileName(name), ignored))
        if (file.path() != File(name, version))
            std::filesystem::remove(file.path(), ignored);
}

void BundleCache::Clear()
{
    std::error_code ignored;
    std::filesystem::remove_all(Folder(), ignored);
}

} // namespace engine

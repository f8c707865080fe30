#include "platform/StorageFolders.h"

#include <cstdlib>
#include <filesystem>
#include <optional>
#include <utility>

namespace platform
{

namespace
{

constexpr const char* GameFolder = "cold-mile";

std::optional<StorageFolders> s_given;

std::filesystem::path UserDataFolder()
{
    // A relative path in the variable is invalid and must be ignored, says the desktops' base directory rule.
    const char* dataHome = std::getenv("XDG_DATA_HOME");
    if (dataHome && std::filesystem::path(dataHome).is_absolute())
        return dataHome;
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local" / "share";
}

} // namespace

const StorageFolders& StorageFolders::Current()
{
    if (!s_given)
        s_given = StorageFolders{.persistentData = UserDataFolder() / GameFolder, .internal = {}, .external = {}};
    return *s_given;
}

void StorageFolders::SetCurrent(StorageFolders folders)
{
    s_given = std::move(folders);
}

} // namespace platform

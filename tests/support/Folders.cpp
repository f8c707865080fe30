#include "support/Folders.h"

#include <unistd.h>

#include <cstdlib>
#include <string>

std::filesystem::path SourceRoot()
{
    return SOURCE_ROOT;
}

std::filesystem::path BuildRoot()
{
    return BUILD_ROOT;
}

std::filesystem::path ScratchFolder()
{
    struct Folder
    {
        std::filesystem::path path =
            std::filesystem::temp_directory_path() / ("cold-mile-test-" + std::to_string(getpid()));
        Folder()
        {
            std::filesystem::remove_all(path); // a test that was killed may have had the same process number
            std::filesystem::create_directories(path);
        }
        ~Folder()
        {
            std::error_code ignored;
            std::filesystem::remove_all(path, ignored);
        }
    };
    static const Folder folder;
    return folder.path;
}

namespace
{

// Programs that run side by side would write over each other's preferences, and leave them in the user's home.
[[maybe_unused]] const int OwnDataFolder = setenv("XDG_DATA_HOME", (ScratchFolder() / "user").c_str(), 1);
[[maybe_unused]] const int OwnCacheFolder = setenv("XDG_CACHE_HOME", (ScratchFolder() / "cache").c_str(), 1);

} // namespace

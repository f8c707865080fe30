#include "support/Folders.h"

#include <unistd.h>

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
        Folder() { std::filesystem::create_directories(path); }
        ~Folder()
        {
            std::error_code ignored;
            std::filesystem::remove_all(path, ignored);
        }
    };
    static const Folder folder;
    return folder.path;
}

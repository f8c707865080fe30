#include "engine/assets/Folders.h"

#include "base/Errors.h"
#include "engine/Engine.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <fstream>

namespace engine
{

namespace
{

std::filesystem::path Program()
{
    std::error_code missing;
    return std::filesystem::read_symlink("/proc/self/exe", missing);
}

/// Never a folder that others share, or one that depends on where the game was started.
std::filesystem::path Home()
{
    if (const char* home = std::getenv("HOME"); home && *home == '/')
        return home;
    if (const passwd* account = getpwuid(getuid()); account && account->pw_dir && *account->pw_dir == '/')
        return account->pw_dir;
    throw base::Error("this account has no home folder to keep the save in; set HOME");
}

/// A folder of this user by XDG, below it one with the program's name.
std::filesystem::path UserFolder(const char* variable, const char* otherwise)
{
    // The rule has relative paths ignored.
    const char* given = std::getenv(variable);
    if (given && std::filesystem::path(given).is_absolute())
        return std::filesystem::path(given) / Program().filename();
    return Home() / otherwise / Program().filename();
}

/// Beside the program where it was built, and in share/ where it was installed.
std::filesystem::path PackedContent()
{
    const std::filesystem::path program = Program();
    const std::filesystem::path built = program.parent_path() / "content";
    std::error_code unreadable;
    return std::filesystem::exists(built, unreadable)
               ? built
               : program.parent_path().parent_path() / "share" / program.filename() / "content";
}

std::filesystem::path Made(std::filesystem::path folder)
{
    std::error_code ignored; // writing into it will tell
    std::filesystem::create_directories(folder, ignored);
    return folder;
}

const std::string& GivenDataFolder()
{
    static const std::string none;
    return Engine::Exists() ? Engine::Instance().Settings().dataFolder : none;
}

} // namespace

std::filesystem::path ContentFolder()
{
    const bool isGiven = Engine::Exists() && !Engine::Instance().Settings().contentFolder.empty();
    return isGiven ? std::filesystem::path(Engine::Instance().Settings().contentFolder) : PackedContent();
}

std::filesystem::path DataFolder()
{
    const std::string& given = GivenDataFolder();
    return Made(given.empty() ? UserFolder("XDG_DATA_HOME", ".local/share") : std::filesystem::path(given));
}

std::filesystem::path CacheFolder()
{
    const std::string& given = GivenDataFolder();
    return Made(given.empty() ? UserFolder("XDG_CACHE_HOME", ".cache") : std::filesystem::path(given) / "cache");
}

std::optional<std::string> ReadWholeFile(const std::filesystem::path& path)
{
    std::error_code noFile; // but a folder, or nothing
    const uintmax_t size = std::filesystem::file_size(path, noFile);
    std::string bytes(noFile ? 0 : size, '\0');
    std::ifstream stream(path, std::ios::binary);
    if (noFile || !stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size())))
        return std::nullopt;
    return bytes;
}

bool WriteWholeFile(const std::filesystem::path& path, std::span<const std::byte> bytes)
{
    std::filesystem::path temporary = path;
    temporary += ".new";
    FILE* file = std::fopen(temporary.c_str(), "wb");
    if (!file)
        return false;
    // Only what has reached the disk may take the old file's place.
    const bool written = std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size() && std::fflush(file) == 0 &&
                         fsync(fileno(file)) == 0;
    const bool isWhole = std::fclose(file) == 0 && written;
    if (isWhole && std::rename(temporary.c_str(), path.c_str()) == 0)
        return true;
    std::remove(temporary.c_str());
    return false;
}

} // namespace engine

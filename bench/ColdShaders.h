#pragma once

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>

/// As on a device that never ran the game: the driver finds no shaders of earlier starts, and forgets those of this
/// one.
class ColdShaders
{
public:
    ColdShaders() : m_folder((std::filesystem::temp_directory_path() / "cold-shaders-XXXXXX").string())
    {
        if (mkdtemp(m_folder.data()))
            setenv("MESA_SHADER_CACHE_DIR", m_folder.c_str(), 1);
    }
    ~ColdShaders() { std::filesystem::remove_all(m_folder); }

private:
    std::string m_folder;
};

/// As on a device that ran the game before: the driver finds the shaders of earlier benchmarks. True on the first.
inline bool KeepShaders()
{
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "cold-mile-shaders";
    setenv("MESA_SHADER_CACHE_DIR", folder.c_str(), 1);
    return std::filesystem::create_directories(folder);
}

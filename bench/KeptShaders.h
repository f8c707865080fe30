#pragma once

#include "support/Folders.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>
#include <vector>

/// As on a device that ran the game before: the driver finds the shaders of earlier benchmarks. True on the first since
/// a shader changed, which has to compile what it shows.
inline bool KeepShaders()
{
    std::vector<std::filesystem::path> sources;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SourceRoot() / "assets/resources/Shaders"))
        if (entry.is_regular_file())
            sources.push_back(entry.path());
    std::ranges::sort(sources);
    std::stringstream texts;
    for (const std::filesystem::path& source : sources)
        texts << std::ifstream(source).rdbuf();
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "cold-mile-shaders" /
                                         std::to_string(std::hash<std::string>()(texts.str()));
    setenv("MESA_SHADER_CACHE_DIR", folder.c_str(), 1);
    return std::filesystem::create_directories(folder);
}

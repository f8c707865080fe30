/*
 * Gives tests access to the shipped assets by paths relative to their folder; what AssetsEnding
 * lists can be passed straight to ReadAsset.
 */
#pragma once

#include "pack/meshes/MeshBuilder.h"
#include "support/Folders.h"

#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>
#include <vector>

namespace pack
{

/// The content that ships.
inline std::filesystem::path AssetFolder()
{
    return SourceRoot() / "assets";
}

inline std::string ReadAsset(const std::string& path)
{
    // A missing file throws, so a wrong path is not mistaken for an empty asset.
    std::ifstream file(AssetFolder() / path);
    if (!file)
        throw std::runtime_error("there is no file " + path);
    std::stringstream text;
    text << file.rdbuf();
    return text.str();
}

inline std::vector<std::string> AssetsEnding(const std::string& ending)
{
    std::vector<std::string> paths;
    // Paths are given forward slashes on every platform, so an ending may contain a folder. Their
    // order is whatever the file system yields.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(AssetFolder()))
        if (const std::string path = entry.path().lexically_relative(AssetFolder()).generic_string();
            path.ends_with(ending))
            paths.push_back(path);
    return paths;
}

} // namespace pack

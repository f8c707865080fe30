#pragma once

#include "support/Folders.h"

#include "engine/picture/ShaderCompilers.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>

/// As on a device that never ran the game: the driver finds no shaders of earlier starts, and forgets those of this
/// one. To be made before the picture.
class ColdShaders
{
public:
    ColdShaders() : m_folder((std::filesystem::temp_directory_path() / "cold-shaders-XXXXXX").string())
    {
        if (mkdtemp(m_folder.data()))
            setenv("MESA_SHADER_CACHE_DIR", m_folder.c_str(), 1);
        engine::ShaderCompilers::SetProgram(BuildRoot() / "cold-mile");
    }
    ~ColdShaders() { std::filesystem::remove_all(m_folder); }

    /// Where the driver keeps what it compiles.
    const std::string& Folder() const { return m_folder; }

private:
    std::string m_folder;
};

/*
 * Packs the shader sources on disk into a bundle in memory and loads it under the built-in
 * bundle's name, so that picture tests can find the engine's shaders without a built asset file.
 * Constructing an object makes them available and destroying it unloads them, so it has to outlive
 * whatever draws with them.
 */
#pragma once

#include "engine/assets/AssetBundle.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/ZipBundle.h"
#include "engine/picture/Shader.h"
#include "support/Folders.h"

#include <filesystem>
#include <fstream>
#include <iterator>

namespace engine::test
{

/// The engine's shaders as the sources have them, loaded while this lives.
class BuiltInShaders
{
public:
    BuiltInShaders()
    {
        // The kind has to be known before the bundle is loaded, or the glsl files could not become
        // shaders.
        AssetKinds::Add("glsl", Shader::StaticType());
        BundleWriter writer(std::string(AssetBundle::BuiltIn), {});
        const std::filesystem::path folder = SourceRoot() / "assets/resources";
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder / "Shaders"))
        {
            if (!file.is_regular_file())
                continue;
            // Binary, so that the bytes go in as they are on disk, without changed line ends.
            std::ifstream stream(file.path(), std::ios::binary);
            const std::string text((std::istreambuf_iterator<char>(stream)), {});
            const auto* bytes = reinterpret_cast<const std::byte*>(text.data());
            // Names are relative to the resources folder and so begin with Shaders, the folder
            // that is walked.
            writer.Add(file.path().lexically_relative(folder).string(), {bytes, bytes + text.size()});
        }
        m_bundle = AssetBundle::LoadFromMemory(writer.Finish());
    }
    ~BuiltInShaders()
    {
        // The reference may be empty by now, if something else has already unloaded the bundle.
        if (AssetBundle* bundle = m_bundle.get())
            bundle->Unload(true);
        Graveyard::Sweep(); // no engine's frame ends here
    }

private:
    Ref<AssetBundle> m_bundle;
};

} // namespace engine::test

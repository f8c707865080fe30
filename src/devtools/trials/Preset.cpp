/*
 * Reads a JSON file that maps shader names to pairs of file names, and answers lookups from that
 * map. Load replaces what an earlier call read; the getters fall back to the default files for a
 * name that is not in the map, so they also work before the first Load.
 */
#include "devtools/trials/Preset.h"

#include "base/Errors.h"
#include "core/json/JSON.h"
#include "core/storage/File.h"

using Brenzo::Core::JsonMap;
using Brenzo::Core::Storage::File;

namespace
{

// The reference points into the map that was passed, so it is valid only as long as the parsed
// document lives.
const Brenzo::Core::JsonValue& Member(const JsonMap& map, std::string_view key)
{
    if (const Brenzo::Core::JsonValue* value = map.Find(key))
        return *value;
    throw base::FormatError("A shader preset lacks its \"" + std::string(key) + '"');
}

const JsonMap& MapIn(const Brenzo::Core::JsonValue& value)
{
    if (const auto* map = value.As<JsonMap>())
        return *map;
    throw base::FormatError("A shader preset has something else where an object belongs");
}

} // namespace

void Preset::Load(const std::string& path)
{
    File file = File::OpenToRead(path);
    std::string text(file.Size(), '\0');
    file.Read({reinterpret_cast<uint8_t*>(text.data()), text.size()});
    const Brenzo::Core::JsonValue preset = Brenzo::Core::Json::Deserialize(text);

    // Cleared only after the file was read: one that cannot be opened leaves the earlier presets
    // in place.
    shaderMap.clear();
    for (const auto& [name, shader] : MapIn(Member(MapIn(preset), "ShaderMap")))
    {
        const JsonMap& files = MapIn(Member(MapIn(shader), "shaders"));
        shaderMap[name] = {Member(files, "vertexShader").ToString(), Member(files, "fragmentShader").ToString()};
    }
}

std::string Preset::GetVertexShader(std::string_view shader) const
{
    const auto found = shaderMap.find(shader);
    return found == shaderMap.end() ? std::string(DEFAULT_VERTEX_SHADER) : found->second.vertexShader;
}

std::string Preset::GetFragmentShader(std::string_view shader) const
{
    const auto found = shaderMap.find(shader);
    return found == shaderMap.end() ? std::string(DEFAULT_FRAGMENT_SHADER) : found->second.fragmentShader;
}

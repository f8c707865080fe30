#include "engine/assets/AssetBundle.h"
#include "engine/assets/ZipBundle.h"
#include "engine/picture/Mesh.h"

#include "Quiet.h"

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    using namespace engine;
    static Engine& engine = fuzz::QuietEngine();
    const auto bytes = std::as_bytes(std::span(data, size));
    if (AssetBundle* bundle = AssetBundle::LoadFromMemory({bytes.begin(), bytes.end()}))
        fuzz::UseAll(engine, *bundle);
    // The checksums of the archive keep most damage from what lies inside.
    try
    {
        ReadMesh(bytes);
    }
    catch (const std::exception&)
    {}
    return 0;
}

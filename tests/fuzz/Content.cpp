#include "engine/Engine.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BulkAsset.h"
#include "engine/assets/BundleFile.h"
#include "engine/data/Binary.h"
#include "engine/data/Json.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"

#include "Quiet.h"

namespace
{

using namespace engine;

/// One text or packed value in the role of everything that a bundle can hold.
class AnyContent final : public BundleFile
{
public:
    explicit AnyContent(std::span<const std::byte> bytes) : m_bytes(bytes.begin(), bytes.end())
    {
        m_name = "any";
        const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
        m_data = text.starts_with("CMD1") ? ParseBinary(bytes) : ParseJson(text, "any");
        for (const char* file : {"Thing.template", "Thing.asset", "Thing.scene", "Thing.mesh", "Thing.mixer",
                                 "Thing.sound", "Thing.input", "Thing.terrain", "Thing.clip", "Thing.controller"})
            AddEntry(file, std::string_view(file).ends_with(".asset") ? m_data["type"].Text() : std::string());
    }
    std::vector<std::byte> ReadBytes(size_t) const override { return m_bytes; }
    DataNode ReadData(size_t) const override { return m_data; }

private:
    std::vector<std::byte> m_bytes;
    DataNode m_data;
};

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Engine& engine = fuzz::QuietEngine();
    std::shared_ptr<const BundleFile> file;
    try
    {
        file = std::make_shared<AnyContent>(std::as_bytes(std::span(data, size)));
    }
    catch (const std::exception&)
    {
        return -1;
    }
    fuzz::UseAll(engine, *AssetBundle::Load(file));
    return 0;
}

/*
 * Carries the fields that a Type describes to JSON and back, by way of a DataNode tree; faults
 * found while reading fields are logged as warnings.
 */
#include "engine/data/ObjectJson.h"

#include "engine/assets/ContentReader.h"
#include "engine/log/Log.h"

namespace engine
{

namespace
{

/// Text from outside may be older or newer than the game.
class JsonReader final : public ContentReader
{
public:
    JsonReader(AssetLoader& loader, const Type& type) : ContentReader(loader, nullptr, type.Name()), m_type(type) {}

    void Fault(const DataNode& at, std::string_view what) override
    {
        Log::Warning(at.Place() + ": " + m_type.Name() + ": " + std::string(what));
    }

private:
    const Type& m_type;
};

} // namespace

std::string ObjectToJson(const Type& type, const void* object, JsonLayout layout)
{
    // Starts as a map, so that an object that writes no fields gives {} and not null.
    DataNode data{DataNode::Map()};
    type.WriteFields(object, data);
    return ToJson(data, layout);
}

void OverwriteObjectFromJson(std::string_view json, const Type& type, void* object)
{
    const DataNode data = ParseJson(json, "JSON");
    AssetLoader loader;
    JsonReader reader(loader, type);
    type.ReadFields(object, data, reader);
    // The reader uses this loader, so it is finished only after the fields are read.
    loader.Finish();
}

} // namespace engine

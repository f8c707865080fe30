/*
 * Keeps the preferences as one tree in memory and as JSON on disk. Values reads the file on first
 * use, the getters look in the tree, and each change alters the tree and then has Save write all
 * of it.
 */
#include "engine/assets/Preferences.h"

#include "engine/assets/Folders.h"
#include "engine/data/Json.h"
#include "engine/log/Log.h"

#include <fstream>
#include <sstream>
#include <utility>

namespace engine
{

namespace
{

std::filesystem::path File()
{
    return DataFolder() / "preferences.json";
}

DataNode Read()
{
    std::ifstream stream(File(), std::ios::binary);
    // No file yet means no preferences, which is no error.
    if (!stream)
        return {};
    std::ostringstream text;
    text << stream.rdbuf();
    try
    {
        return ParseJson(text.str(), File().string());
    }
    catch (...)
    {
        // A file that cannot be parsed is logged and counts as empty, so getters return their
        // fallback.
        Log::CurrentException("Preferences");
        return {};
    }
}

struct Stored
{
    std::filesystem::path file; // another data folder has other preferences
    DataNode values;
};

DataNode& Values()
{
    static Stored stored;
    // Checked at each access. At first the stored path is empty and differs, which causes the
    // first read.
    if (stored.file != File())
        stored = {File(), Read()};
    return stored.values;
}

void Save()
{
    const std::string text = ToJson(Values(), JsonLayout::Indented);
    if (!WriteWholeFile(File(), std::as_bytes(std::span(text))))
        Log::Error("The preferences cannot be written to " + File().string());
}

void Set(std::string_view name, DataNode value)
{
    Values().Set(name, std::move(value));
    Save();
}

} // namespace

int Preferences::GetInt(std::string_view name, int otherwise)
{
    const std::optional<int64_t> value = Values()[name].AsInteger();
    // A number too large for int gives the fallback instead of a cut value: 3000000000 does not
    // fit.
    return value && std::in_range<int>(*value) ? static_cast<int>(*value) : otherwise;
}

float Preferences::GetFloat(std::string_view name, float otherwise)
{
    return static_cast<float>(Values()[name].AsNumber().value_or(otherwise));
}

std::string Preferences::GetText(std::string_view name, std::string_view otherwise)
{
    const DataNode& value = Values()[name];
    // A number under this name is not converted to text; the fallback is returned.
    return value.IsText() ? value.Text() : std::string(otherwise);
}

void Preferences::SetInt(std::string_view name, int value)
{
    Set(name, value);
}

void Preferences::SetFloat(std::string_view name, float value)
{
    Set(name, value);
}

void Preferences::SetText(std::string_view name, std::string value)
{
    Set(name, std::move(value));
}

bool Preferences::Has(std::string_view name)
{
    // True whatever the value's kind, so GetInt may still return its fallback.
    return Values().Find(name) != nullptr;
}

void Preferences::Delete(std::string_view name)
{
    Values().Remove(name);
    Save();
}

void Preferences::DeleteAll()
{
    Values() = DataNode(DataNode::Map());
    Save();
}

} // namespace engine

/*
 * Keeps the entries of a bundle in memory, each as a data tree or as bytes, and converts on
 * reading when the other form is asked for. Both ways of adding call AddEntry and then append to
 * m_files, so that one number finds an entry in either list; Write relies on this when it pairs
 * paths with contents.
 */
#include "pack/SourceBundle.h"

#include "base/Errors.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Binary.h"

namespace pack
{

namespace
{

std::vector<std::byte> Bytes(const std::string& text)
{
    const auto bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

// Gives null both for a missing file and for one that is no proper bundle, so that a damaged
// earlier bundle does not stop the new one from being written. Other exceptions pass through.
std::shared_ptr<const engine::ZipBundle> OpenIfSound(const std::filesystem::path& file)
{
    try
    {
        return std::filesystem::exists(file) ? engine::ZipBundle::Open(file) : nullptr;
    }
    catch (const base::FormatError&)
    {
        return nullptr;
    }
}

} // namespace

void SourceBundle::Add(const std::string& file, engine::DataNode data)
{
    const bool isTyped = file.ends_with("." + std::string(engine::AssetKinds::Data));
    // The type has to be read before the next line moves the data away.
    AddEntry(file, isTyped ? data["type"].Text() : std::string());
    m_files.emplace_back(std::move(data));
}

void SourceBundle::Add(const std::string& file, std::string bytes)
{
    AddEntry(file, {});
    m_files.emplace_back(std::move(bytes));
}

std::vector<std::byte> SourceBundle::ReadBytes(size_t entry) const
{
    // at() checks the number here, which is why the line below can do without.
    const std::string* bytes = std::get_if<std::string>(&m_files.at(entry));
    return bytes ? Bytes(*bytes) : engine::ToBinary(std::get<engine::DataNode>(m_files[entry]));
}

engine::DataNode SourceBundle::ReadData(size_t entry) const
{
    const engine::DataNode* data = std::get_if<engine::DataNode>(&m_files.at(entry));
    return data ? *data : engine::ParseBinary(Bytes(std::get<std::string>(m_files[entry])));
}

SourceBundle::Written SourceBundle::Write(const std::set<std::string>& dependencies,
                                          const std::filesystem::path& earlier) const
{
    engine::BundleWriter writer(m_name, {dependencies.begin(), dependencies.end()});
    writer.TakeFrom(OpenIfSound(earlier));
    for (size_t entry = 0; entry < m_files.size(); ++entry)
    {
        const std::string file = Entries()[entry].path + '.' + Entries()[entry].ending;
        if (const engine::DataNode* data = std::get_if<engine::DataNode>(&m_files[entry]))
            writer.Add(file, *data);
        else
            writer.Add(file, ReadBytes(entry));
    }
    std::vector<std::byte> bytes = writer.Finish();
    return {std::move(bytes), writer.ContentHash()};
}

} // namespace pack

#pragma once

#include "engine/assets/BundleFile.h"

#include <filesystem>
#include <set>
#include <variant>

namespace pack
{

/// A bundle before it is written. The game's own loader reads it, so whatever would go wrong in the game goes wrong
/// here, with the place in the author's file.
class SourceBundle final : public engine::BundleFile
{
public:
    explicit SourceBundle(std::string name) { m_name = std::move(name); }

    void Add(const std::string& file, engine::DataNode data);
    void Add(const std::string& file, std::string bytes);

    /// Whether it was added as data, not as bytes.
    bool IsData(size_t entry) const { return std::holds_alternative<engine::DataNode>(m_files.at(entry)); }
    std::vector<std::byte> ReadBytes(size_t entry) const override;
    engine::DataNode ReadData(size_t entry) const override;

    struct Written
    {
        std::vector<std::byte> bytes;
        std::string contentHash;
    };
    /// Its files as a bundle for the game. `earlier` is the file that it will replace, if there is one.
    Written Write(const std::set<std::string>& dependencies, const std::filesystem::path& earlier) const;

private:
    std::vector<std::variant<engine::DataNode, std::string>> m_files; // by entry
};

} // namespace pack

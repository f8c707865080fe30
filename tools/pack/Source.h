#pragma once

#include "engine/data/DataNode.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace pack
{

/// A file of content: assets/<bundle>/<path>.<ending>.
struct Source
{
    std::string bundle; // "level_weapons"
    std::string path;   // "Weapons/Prefabs/Pistol01"
    std::string ending; // "template.json"

    std::string File() const { return bundle + '/' + path + '.' + ending; }
    std::string_view Name() const { return std::string_view(path).substr(path.rfind('/') + 1); }
};

/// The content as its authors wrote it, by bundle, then path. A file called "{name}" stands for one of each of its
/// "names", with the name in its text as well; a file that is there wins.
class SourceTree
{
public:
    explicit SourceTree(std::filesystem::path assets);

    const std::vector<Source>& Files() const { return m_files; }
    /// All folders, also those that nothing lies in yet.
    const std::set<std::string>& Bundles() const { return m_bundles; }
    bool Has(const std::string& file) const { return m_names.contains(file); }
    /// A file below assets/ by its path; a missing one is a FormatError. May be called from any thread.
    std::string Read(const std::string& file) const;
    /// Faults name the file that its author wrote.
    engine::DataNode ReadJson(const std::string& file) const;

private:
    struct StandIn
    {
        std::string file;
        std::string name;
    };

    void AddNamed(const Source& pattern);

    std::filesystem::path m_assets;
    std::vector<Source> m_files;
    std::set<std::string> m_bundles;
    std::set<std::string> m_names;
    std::map<std::string, StandIn> m_standIns; // by the file that each stands for
};

} // namespace pack

#include "pack/Source.h"

#include "base/Errors.h"
#include "base/Text.h"
#include "engine/assets/Folders.h"
#include "engine/data/Json.h"
#include "pack/Lists.h"
#include "pack/Rules.h"

#include <algorithm>

namespace pack
{

namespace
{

constexpr std::string_view NamePlace = "{name}";

} // namespace

SourceTree::SourceTree(std::filesystem::path assets) : m_assets(std::move(assets))
{
    for (const auto& entry : std::filesystem::recursive_directory_iterator(m_assets))
    {
        const std::string file = entry.path().lexically_relative(m_assets).generic_string();
        const std::string name = entry.path().filename().string();
        const size_t slash = file.find('/');
        if (entry.is_directory() && slash == std::string::npos)
            m_bundles.insert(file);
        if (!entry.is_regular_file() || name.front() == '.' || slash == std::string::npos)
            continue;
        // "Walker.01.template.json" ends at its second last dot, "Skull.svg" at its last.
        size_t dot = file.rfind('.');
        // "Skull.json" has no second dot, so rfind gives npos, which is greater than the place of
        // any slash; hence the check for npos as well. A dot in the name of a folder does not
        // count.
        if (file.ends_with(".json") && file.rfind('.', dot - 1) > file.rfind('/') &&
            file.rfind('.', dot - 1) != std::string::npos)
            dot = file.rfind('.', dot - 1);
        if (dot != std::string::npos && dot > file.rfind('/'))
            m_files.push_back({file.substr(0, slash), file.substr(slash + 1, dot - slash - 1), file.substr(dot + 1)});
    }
    std::ranges::sort(m_files, {}, &Source::File);
    std::vector<Source> patterns;
    std::erase_if(m_files, [&](const Source& source) {
        const bool standsForSeveral = source.path.find(NamePlace) != std::string::npos;
        if (standsForSeveral)
            patterns.push_back(source);
        return standsForSeveral;
    });
    for (const Source& source : m_files)
        m_names.insert(source.File());
    for (const Source& pattern : patterns)
        AddNamed(pattern);
    std::ranges::sort(m_files, {}, &Source::File);
}

void SourceTree::AddNamed(const Source& pattern)
{
    if (FindRule(pattern.ending))
        throw base::FormatError(pattern.File() + ": only objects, data and pictures of models can stand for several");
    const engine::DataNode data = engine::ParseJson(Read(pattern.File()), pattern.File());
    for (const std::string& name : GatherNames(data["names"], pattern.bundle, *this))
    {
        const Source named{pattern.bundle, base::Replace(pattern.path, NamePlace, name), pattern.ending};
        // The insertion fails for a file on disk and for one that an earlier pattern already
        // stands for, so the first one stays.
        if (m_names.insert(named.File()).second)
        {
            m_standIns[named.File()] = {pattern.File(), name};
            m_files.push_back(named);
        }
    }
}

engine::DataNode SourceTree::ReadJson(const std::string& file) const
{
    const auto standIn = m_standIns.find(file);
    engine::DataNode data = engine::ParseJson(Read(file), standIn == m_standIns.end() ? file : standIn->second.file);
    // The list has done its work in AddNamed and is no part of the asset.
    if (standIn != m_standIns.end())
        data.Remove("names");
    return data;
}

std::string SourceTree::Read(const std::string& file) const
{
    if (const auto standIn = m_standIns.find(file); standIn != m_standIns.end())
        return base::Replace(Read(standIn->second.file), NamePlace, standIn->second.name);
    std::optional<std::string> text = engine::ReadWholeFile(m_assets / file);
    if (!text)
        throw base::FormatError(file + ": there is no such file");
    return *std::move(text);
}

} // namespace pack

/*
 * Indexes a bundle's entries by path and by bare name. AddEntry fills both indexes with positions
 * in the entry list, and Find brings a request into the stored form with PlainAssetPath before it
 * looks.
 */
#include "engine/assets/BundleFile.h"

#include "base/Text.h"
#include "engine/assets/AssetKinds.h"
#include "engine/data/Binary.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace engine
{

namespace
{

/// Whether a name may end so, though bundles store it without.
bool IsOptionalEnding(std::string_view ending)
{
    static constexpr std::string_view endings[] = {"prefab", "asset", "png", "txt"};
    return std::any_of(std::begin(endings), std::end(endings),
                       [ending](std::string_view known) { return base::EqualsIgnoreCase(known, ending); });
}

} // namespace

std::string PlainAssetPath(std::string_view path)
{
    std::string plain(path);
    // Comes first, since the folders below are compared with forward slashes:
    // "Assets\Resources\Icons\Skull.PNG" ends as "Icons/Skull".
    std::replace(plain.begin(), plain.end(), '\\', '/');
    for (const std::string_view folder : {"Assets/NotResources/", "Assets/Resources/"})
        if (plain.starts_with(folder))
            plain.erase(0, folder.size());
    const size_t dot = plain.rfind('.');
    // Other endings stay, and so does a dot in a folder: "v1.2/Arm" yields "2/Arm", which is no
    // ending.
    if (dot != std::string::npos && IsOptionalEnding(std::string_view(plain).substr(dot + 1)))
        plain.resize(dot);
    while (plain.ends_with('/'))
        plain.pop_back();
    return plain;
}

const std::vector<size_t>& BundleFile::Find(std::string_view pathOrName) const
{
    // Static, because a reference to it is returned.
    static const std::vector<size_t> none;
    const std::string plain = PlainAssetPath(pathOrName);
    const auto byPath = m_byPath.find(plain);
    if (byPath != m_byPath.end())
        return byPath->second;
    const auto byName = m_byName.find(plain);
    return byName != m_byName.end() ? byName->second : none;
}

DataNode BundleFile::ReadData(size_t entry) const
{
    return ParseBinary(ReadBytes(entry));
}

void BundleFile::AddEntry(std::string_view file, std::string_view typeName, uint64_t size)
{
    // Without a dot both cuts stop at the end: "Pistol01" gives 8, so the path is whole and the
    // ending empty.
    const size_t dot = std::min(file.rfind('.'), file.size());
    Entry entry;
    entry.path = file.substr(0, dot);
    entry.ending = file.substr(std::min(dot + 1, file.size()));
    entry.type = typeName.empty() ? AssetKinds::Find(entry.ending) : TypeRegistry::Find(typeName);
    entry.size = size;
    // The size before push_back is the new entry's position. Entries that differ only in their
    // ending share one list.
    m_byPath[entry.path].push_back(m_entries.size());
    m_byName[std::string(entry.Name())].push_back(m_entries.size());
    m_entries.push_back(std::move(entry));
}

} // namespace engine

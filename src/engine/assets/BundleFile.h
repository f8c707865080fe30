#pragma once

#include "base/OrderedMap.h"
#include "engine/data/DataNode.h"

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine
{

class Type;

/// What a bundle holds, by path and ending, before anything is made of it. All of it may be used from any thread.
class BundleFile
{
public:
    struct Entry
    {
        std::string path;   // "Weapons/Prefabs/Pistol01"
        std::string ending; // see AssetKinds
        const Type* type;   // of the asset; none for templates, scenes and what nobody knows
        uint64_t size;      // in bytes, unpacked; 0 when nobody counted

        std::string_view Name() const { return std::string_view(path).substr(path.rfind('/') + 1); }
    };

    virtual ~BundleFile() = default;

    const std::string& Name() const { return m_name; }
    const std::vector<std::string>& Dependencies() const { return m_dependencies; }
    const std::string& ContentHash() const { return m_contentHash; }

    const std::vector<Entry>& Entries() const { return m_entries; }
    /// Entries with this path; without one, those whose name it is. See PlainAssetPath.
    const std::vector<size_t>& Find(std::string_view pathOrName) const;

    /// Both are a FormatError when the entry is damaged.
    virtual std::vector<std::byte> ReadBytes(size_t entry) const = 0;
    virtual DataNode ReadData(size_t entry) const;

protected:
    /// "Weapons/Prefabs/Pistol01.template"; a data asset comes with its type's name.
    void AddEntry(std::string_view file, std::string_view typeName, uint64_t size = 0);

    std::string m_name;
    std::vector<std::string> m_dependencies;
    std::string m_contentHash;

private:
    std::vector<Entry> m_entries;
    std::unordered_map<std::string, std::vector<size_t>, base::TextHash, std::equal_to<>> m_byPath;
    std::unordered_map<std::string, std::vector<size_t>, base::TextHash, std::equal_to<>> m_byName;
};

/// A path as bundles store it: "Assets/NotResources/Prefabs/Arm.prefab" and "Prefabs\Arm" are "Prefabs/Arm".
std::string PlainAssetPath(std::string_view path);

} // namespace engine

#pragma once

#include "engine/assets/Asset.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/AssetName.h"

#include <concepts>

namespace engine
{

/// Assets of all loaded bundles, and what is kept in memory of them.
class Assets
{
public:
    /// From a loaded bundle, by "bundle:path". Missing gives none and a log line.
    template <typename T>
    static T* Load(std::string_view name)
    {
        const AssetName asset(name);
        return Load<T>(asset.bundle, asset.path);
    }
    /// The same for what need not be there.
    template <typename T>
    static T* Find(std::string_view name)
    {
        const AssetName asset(name);
        AssetBundle* bundle = AssetBundle::Find(asset.bundle);
        return bundle && bundle->Contains(asset.path) ? bundle->Load<T>(asset.path) : nullptr;
    }
    template <typename T>
    static T* Load(std::string_view bundle, std::string_view path)
    {
        return static_cast<T*>(Load(bundle, path, T::StaticType()));
    }
    static Object* Load(std::string_view bundle, std::string_view path, const Type& type);

    /// A copy of a data asset, made from its described fields and named "<name>(Clone)". Nobody else gets to see it.
    template <typename T>
        requires std::derived_from<T, DataAsset>
    static T* Clone(const T& original)
    {
        return static_cast<T*>(CloneAsset(original));
    }

    /// Ends a clone: references to it read as empty.
    static void Destroy(DataAsset* clone);

    /// Frees what the asset holds and can read again. A data asset is forgotten: who holds it keeps it, who loads it
    /// next gets the values its author gave it.
    static void Unload(Asset* asset);
    /// The same for all whose bulk nobody needed since the last call. Data assets and templates stay.
    static std::shared_ptr<Operation> UnloadUnused();
    /// Hands freed memory back to the system. Else the heap keeps the holes that one level left, and the next adds its
    /// own. It takes a while, and so does getting the memory again: not for a change of screen.
    static void ReturnMemory();

private:
    static DataAsset* CloneAsset(const DataAsset& original);
};

/// Content that is always there, by path.
class Resources
{
public:
    template <typename T>
    static T* Load(std::string_view path)
    {
        return static_cast<T*>(Load(path, T::StaticType()));
    }
    static Object* Load(std::string_view path, const Type& type);
    template <typename T>
    static std::vector<T*> LoadAll(std::string_view folder)
    {
        std::vector<T*> found;
        for (Object* object : LoadAll(folder, T::StaticType()))
            found.push_back(static_cast<T*>(object));
        return found;
    }
    static std::vector<Object*> LoadAll(std::string_view folder, const Type& type);
    static std::shared_ptr<AssetOperation> LoadAsync(std::string_view path, const Type& type);
};

} // namespace engine

#pragma once

#include "engine/assets/AssetOperation.h"
#include "engine/objects/SceneObject.h"

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class Asset;
class AssetLoader;
class BundleFile;

/// A file of packed content. Assets are made when they are first asked for, and each is one object for all who ask.
///
/// Names are paths like "Weapons/Prefabs/Pistol01", with either slash, with or without the ending and the folder
/// "Assets/NotResources/" of older content, or the bare last part. The type asked for tells apart assets of one name: a
/// component type gives that component of the template found.
class AssetBundle final : public Object
{
    ENGINE_TYPE_PLAIN(AssetBundle, Object)

public:
    /// The name of the bundle whose content is always there; see Resources.
    static constexpr std::string_view BuiltIn = "resources";

    /// None, and a log line, when the file is missing, damaged, or loaded already. A checksum (CRC-32 of the file)
    /// other than 0 must match.
    static AssetBundle* LoadFromFile(const std::filesystem::path& file, uint32_t checksum = 0);
    static AssetBundle* LoadFromMemory(std::vector<std::byte> bytes, uint32_t checksum = 0);
    static std::shared_ptr<BundleOperation> LoadFromFileAsync(const std::filesystem::path& file, uint32_t checksum = 0);
    static std::shared_ptr<BundleOperation> LoadFromMemoryAsync(std::vector<std::byte> bytes, uint32_t checksum = 0);
    /// From files that are not packed yet, or lie elsewhere.
    static AssetBundle* Load(std::shared_ptr<const BundleFile> file);
    /// From the cache when it holds this version undamaged, else from the web; see BundleCache.
    static std::shared_ptr<BundleOperation> Fetch(const std::string& address, const std::string& name,
                                                  const std::string& version, uint32_t checksum = 0);

    /// A loaded bundle; none when no such one is.
    static AssetBundle* Find(std::string_view name);
    static std::span<AssetBundle* const> All();

    const std::string& Name() const override { return m_name; }
    void SetName(std::string name) override { m_name = std::move(name); }
    /// The bundles that its assets refer to, directly or through others.
    const std::vector<std::string>& Dependencies() const;
    /// 32 hexadecimal digits that change with the content.
    const std::string& ContentHash() const;
    bool Contains(std::string_view path) const;

    /// Missing gives none and a log line.
    template <typename T>
    T* Load(std::string_view path)
    {
        return static_cast<T*>(Load(path, T::StaticType()));
    }
    Object* Load(std::string_view path, const Type& type);
    /// The asset itself, if it fits, then those inside it.
    template <typename T>
    std::vector<T*> LoadWithSubAssets(std::string_view path)
    {
        return Cast<T>(LoadWithSubAssets(path, T::StaticType()));
    }
    std::vector<Object*> LoadWithSubAssets(std::string_view path, const Type& type);
    template <typename T>
    std::vector<T*> LoadAll()
    {
        return Cast<T>(LoadAll(T::StaticType()));
    }
    /// In the order of their paths; below one folder only, when given.
    std::vector<Object*> LoadAll(const Type& type, std::string_view folder = {});

    std::shared_ptr<AssetOperation> LoadAsync(std::string_view path, const Type& type);
    std::shared_ptr<AssetOperation> LoadWithSubAssetsAsync(std::string_view path, const Type& type);

    /// Closes the bundle, at once. With its assets every reference to them reads as empty; without, they live on for
    /// who holds them, and a bundle loaded again makes new ones.
    void Unload(bool withAssets);

    bool HasScene(std::string_view nameOrPath) const { return SceneEntry(nameOrPath).has_value(); }
    /// The templates of its root objects, in order. They stay until the bundle is unloaded or unused content is.
    std::vector<const SceneObject*> LoadScene(std::string_view nameOrPath);

private:
    friend class AssetLoader;
    friend class Assets;
    friend class AsyncLoad;
    friend class BundleFetch;
    template <typename T>
    static std::vector<T*> Cast(const std::vector<Object*>& objects)
    {
        std::vector<T*> cast;
        for (Object* object : objects)
            cast.push_back(static_cast<T*>(object));
        return cast;
    }
    using Opener = std::function<std::shared_ptr<const BundleFile>()>;
    /// What cannot be opened ends the operation with an error, unless there is something to do `otherwise`.
    static void OpenAsync(const std::shared_ptr<BundleOperation>& operation, std::string what, Opener open,
                          std::function<void()> otherwise = {});
    std::shared_ptr<AssetOperation> LoadAsync(std::string_view path, const Type& type, bool withSubAssets);
    void AppendFitting(size_t entry, const Type& type, AssetLoader& loader, std::vector<Object*>& found);
    void LogMissing(std::string_view path, const Type& type) const;
    /// "bundle:path"
    std::string SourceOf(size_t entry) const;
    std::optional<size_t> SceneEntry(std::string_view nameOrPath) const;
    void Forget(const Asset& asset);
    void DropScenes();
    static void End(Object& asset);

    std::string m_name;
    std::shared_ptr<const BundleFile> m_file;
    /// By entry of the file; the asset first, then its sub-assets.
    std::vector<std::vector<Ref<Object>>> m_loaded;
    std::vector<Ref<Object>> m_forgotten; // still held by somebody; they end with the others
};

} // namespace engine

#pragma once

#include "content/bundles/SharedAsset.h"
#include "engine/assets/AssetName.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

#include <memory>
#include <string>

/// Names an asset of a bundle and loads it on demand; content writes "bundle:path". All that name the same asset share
/// it: the last to release it unloads it.
class BundledObject
{
    ENGINE_RECORD(BundledObject)

public:
    bool IsValid() const { return !m_assetPath.empty() && !m_bundle.empty(); }
    bool IsLoaded() const { return m_refCount && m_refCount->LoadedAsset; }
    bool operator==(const BundledObject& other) const;

    std::string GetSharedReferenceKey() const;
    /// From its first use on, a reference shares with the same others.
    SharedAsset& GetRefCount();
    /// Gives one reference back, or by force all of them. Templates stay loaded.
    void Unload(bool force = false);
    /// Later references begin anew; those in use go on sharing what they have.
    static void ClearReferences();

    template <typename Resource>
    static Resource CreateFromPath(std::string bundle, std::string assetPath, std::string assetName = {})
    {
        Resource resource;
        resource.m_bundle = std::move(bundle);
        resource.m_assetPath = std::move(assetPath);
        resource.m_assetName = std::move(assetName);
        resource.GetRefCount();
        return resource;
    }
    /// By "bundle:path".
    template <typename Resource>
    static Resource CreateFromPath(std::string_view name)
    {
        const engine::AssetName asset(name);
        return CreateFromPath<Resource>(std::string(asset.bundle), std::string(asset.path));
    }

    std::string m_assetPath;
    std::string m_bundle;
    std::string m_assetName; // of an asset inside that one

protected:
    void ReadContent(const engine::DataNode& data, engine::ReadContext& context);
    engine::Object* LoadAsset(bool retain, const engine::Type& type);
    engine::Routine LoadAssetAsync(const engine::Type& type);

private:
    std::shared_ptr<SharedAsset> m_refCount;
};

/// One that names a T. For a component it is the template that carries it.
template <typename T>
class BundledObjectOf : public BundledObject
{
    ENGINE_RECORD(BundledObjectOf, BundledObject)

public:
    T* LoadedAsset() { return As(GetRefCount().LoadedAsset.get()); }
    /// What is retained has to be unloaded again.
    T* Load(bool retain) { return As(LoadAsset(retain, LoadedType())); }
    /// Retains it.
    engine::Routine LoadAsync() { return LoadAssetAsync(LoadedType()); }

private:
    static constexpr bool IsComponent = std::is_base_of_v<engine::Component, T>;

    static const engine::Type& LoadedType()
    {
        if constexpr (IsComponent)
            return engine::SceneObject::StaticType();
        else
            return T::StaticType();
    }
    static T* As(engine::Object* object)
    {
        if (!object || !object->GetType().IsOrDerivesFrom(LoadedType()))
            return nullptr;
        if constexpr (IsComponent)
            return static_cast<engine::SceneObject*>(object)->template GetComponent<T>();
        else
            return static_cast<T*>(object);
    }
};

using PrefabResource = BundledObjectOf<engine::SceneObject>;

template <typename T>
void BundledObjectOf<T>::Describe(engine::TypeBuilder<BundledObjectOf>&)
{}

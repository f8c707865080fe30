#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Routine.h"
#include "engine/types/TypeBuilder.h"

#include <memory>
#include <string>
#include <string_view>

/// Names an asset of a bundle and loads it on demand. All that name the same asset share it: it is loaded for the first
/// and given back by the last.
class BundledObject
{
    ENGINE_RECORD(BundledObject)

public:
    /// What is shared.
    struct AssetRefCount
    {
        /// Gives one reference back; the last one lets go of the asset. Object trees and components stay loaded.
        void RemoveRef();
        void ClearRef();

        std::string Key;
        engine::Ref<engine::Object> LoadedAsset; // empty, too, once its bundle took it away
        bool IsLoading = false;
        int Count = 0;
    };

    bool IsValid() const { return !m_assetPath.empty() && !m_bundle.empty(); }
    bool IsLoaded() const { return m_refCount && m_refCount->LoadedAsset; }
    bool operator==(const BundledObject& other) const;

    std::string GetSharedReferenceKey() const;
    /// From its first use on, a reference stays with the same entry.
    AssetRefCount& GetRefCount();
    /// By force: whoever else still holds the asset.
    void Unload(bool force = false);
    /// Later references to the same assets begin anew; those in use keep what they have.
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

    std::string m_assetPath;
    std::string m_bundle;
    std::string m_assetName; // of an asset inside that one

protected:
    engine::Object* LoadShared(const engine::Type& type);
    engine::Object* LoadPlain(const engine::Type& type) const;
    /// Waits for whoever loads the same asset already.
    static engine::Routine LoadSharedAsync(std::shared_ptr<AssetRefCount> entry, std::string bundle,
                                           std::string assetPath, std::string assetName, const engine::Type* type);

    std::shared_ptr<AssetRefCount> m_refCount;
};

/// One that names a T. For a component it is the template that carries it.
template <typename T>
class BundledObjectOf : public BundledObject
{
    ENGINE_RECORD(BundledObjectOf, BundledObject)

public:
    static const engine::Type& ResourceType() { return T::StaticType(); }

    T* LoadedAsset() { return As(GetRefCount().LoadedAsset.get()); }
    /// What is retained has to be unloaded again.
    T* Load(bool retain) { return As(retain ? LoadShared(LoadedType()) : LoadPlain(LoadedType())); }
    engine::Routine LoadAsync()
    {
        if (m_assetPath.empty())
            return {};
        GetRefCount();
        return LoadSharedAsync(m_refCount, m_bundle, m_assetPath, m_assetName, &LoadedType());
    }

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

template <typename T>
void BundledObjectOf<T>::Describe(engine::TypeBuilder<BundledObjectOf>&)
{}

#pragma once

#include "content/bundles/SharedAsset.h"
#include "engine/types/TypeBuilder.h"

#include <memory>
#include <string>

namespace engine
{
class Material;
class SceneObject;
class Sprite;
class Texture;
} // namespace engine

/// Names an asset that is in memory as long as a field asks for it. Fields that name the same asset share it. The last
/// one to let go only forgets it: the next sweep of unused assets frees it.
class BundleResourceField
{
    ENGINE_RECORD(BundleResourceField)

public:
    virtual ~BundleResourceField() = default;

    bool IsValid() const { return !m_assetBundle.empty(); }
    int ReferenceCount() const { return Shared()->Count; }
    void Load() const;
    engine::Routine LoadAsync() const;
    void Unload() const;
    std::string ToString() const; // for the log
    bool operator==(const BundleResourceField& other) const;

    std::string m_assetBundle;
    std::string m_assetName;
    std::string m_subAssetName; // of an asset inside that one

protected:
    virtual const engine::Type& ResourceType() const { return engine::Object::StaticType(); }
    const std::shared_ptr<SharedAsset>& Shared() const;

private:
    std::string NameForErrors() const;
};

template <typename T>
class BundleResourceFieldOf : public BundleResourceField
{
    ENGINE_RECORD(BundleResourceFieldOf, BundleResourceField)

public:
    /// None until it is loaded.
    T* Resource() const { return static_cast<T*>(Shared()->LoadedAsset.get()); }

protected:
    const engine::Type& ResourceType() const override { return T::StaticType(); }
};

using SpriteResourceField = BundleResourceFieldOf<engine::Sprite>;
using TextureResourceField = BundleResourceFieldOf<engine::Texture>;
using PrefabResourceField = BundleResourceFieldOf<engine::SceneObject>;
using MaterialResourceField = BundleResourceFieldOf<engine::Material>;

template <typename T>
void BundleResourceFieldOf<T>::Describe(engine::TypeBuilder<BundleResourceFieldOf>&)
{}

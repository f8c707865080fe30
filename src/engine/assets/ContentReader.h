#pragma once

#include "engine/assets/AssetLoader.h"
#include "engine/types/ReadContext.h"

namespace engine
{

/// Reads the values of one asset and finds what its references name:
///
/// - "@": the component's own object; "@../Door": from there through parents and children
/// - "@Arm/Hand": the nearest object above (or the own one) that has such a child, or bears the first name itself
/// - "@Arm:Collider#2": of its components the second Collider, where the field's type alone would not tell
/// - "Models/Arm", "level_weapons:Models/Arm", "Icons/All#Skull": an asset of this bundle or the built-in resources, of
///   another bundle, and a sub-asset
class ContentReader : public ReadContext
{
public:
    ContentReader(AssetLoader& loader, AssetBundle* bundle, std::string path);

    /// Where "@" begins; none for assets that are no objects.
    void SetOwner(SceneObject* owner) { m_owner = owner; }

    /// Any other key is a fault.
    void CheckKeys(const DataNode& data, std::initializer_list<std::string_view> known);

    void Fault(const DataNode& at, std::string_view what) override;
    Object* FindReference(const DataNode& reference, const ReferenceTarget& target) override;

private:
    Object* FindInTree(std::string_view path, const ReferenceTarget& target) const;
    Object* FindAsset(std::string_view path, const ReferenceTarget& target);

    AssetLoader& m_loader;
    AssetBundle* m_bundle;
    std::string m_path;
    SceneObject* m_owner = nullptr;
    int m_faults = 0;
};

/// The object itself, else the first of its components that fits.
Object* FirstMatch(Object& object, const ReferenceTarget& target);

} // namespace engine

#pragma once

#include <string>
#include <string_view>

namespace engine
{

class Type;

/// What the ending of a packed file says about the asset in it. Each part of the engine registers its own in
/// RegisterEngineTypes.
///
/// A type that derives from BulkAsset gets the file's bytes. Any other is filled by its described fields, and content
/// writes it as `<name>.<ending>.json`: Add("material", Material::StaticType()) makes "Steel.material.json" a Material.
class AssetKinds
{
public:
    static void Add(std::string ending, const Type& type);
    /// None when nobody knows the ending.
    static const Type* Find(std::string_view ending);

    // Built in: a data asset names its type itself, the other two are object trees.
    static constexpr std::string_view Data = "asset";
    static constexpr std::string_view Template = "template";
    static constexpr std::string_view Scene = "scene";
};

} // namespace engine

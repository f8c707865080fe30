#pragma once

#include <cstdint>
#include <string_view>

namespace engine
{
class SceneObject;
}

namespace ExtensionMethods
{

/// The first object of this name below the parent. At each step the direct children come before all that lies deeper,
/// where SceneObject::FindBelowByName searches one branch after the other.
engine::SceneObject* FindInChildren(const engine::SceneObject& parent, std::string_view nodeName);

/// Whether the mask, one bit for each layer, holds the layer.
constexpr bool ContainsLayer(uint32_t mask, int layer)
{
    return (mask >> (layer & 31) & 1u) != 0;
}

} // namespace ExtensionMethods

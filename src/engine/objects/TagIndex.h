#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine
{

class SceneObject;

/// The objects in scenes by their tag, so that searches by tag may run every frame.
class TagIndex
{
public:
    // With the number of its tag; see Tags. Untagged objects and templates are passed over.
    static void Add(SceneObject& object, uint16_t tag);
    static void Remove(SceneObject& object, uint16_t tag);
    /// Active ones, in scene order.
    static std::vector<SceneObject*> Find(std::string_view tag);
    static SceneObject* FindFirst(std::string_view tag);
};

} // namespace engine

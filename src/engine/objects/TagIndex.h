#pragma once

#include <string_view>
#include <vector>

namespace engine
{

class SceneObject;

/// The objects in scenes by their tag, so that searches by tag may run every frame.
class TagIndex
{
public:
    static void Add(SceneObject& object); // untagged objects and templates are passed over
    static void Remove(SceneObject& object);
    /// Active ones, in scene order.
    static std::vector<SceneObject*> Find(std::string_view tag);
    static SceneObject* FindFirst(std::string_view tag);
};

} // namespace engine

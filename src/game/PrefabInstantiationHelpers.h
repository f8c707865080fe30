#pragma once

#include <string_view>

namespace engine
{
class SceneObject;
}

/// Puts copies of templates under a parent.
class PrefabInstantiationHelpers
{
public:
    /// What a child gives up of its own placement; it keeps its place in the world otherwise.
    struct Reset
    {
        bool removePos = false;
        bool removeScale = false;
        bool removeRotation = false;
        bool multiplyScale = false; // the parent's scale counts on top of its own; wins over removeScale
    };

    /// Of a template in resources; none when there is no such one.
    static engine::SceneObject* CreatePrefab(std::string_view prefabName, engine::SceneObject* parent,
                                             bool removeTransforms)
    {
        return CreatePrefab(prefabName, parent, {removeTransforms, removeTransforms, removeTransforms, false});
    }
    static engine::SceneObject* CreatePrefab(std::string_view prefabName, engine::SceneObject* parent,
                                             const Reset& reset);
    static engine::SceneObject* CreatePrefab(const engine::SceneObject& prefabTemplate, engine::SceneObject* parent,
                                             const Reset& reset);
    static void SetObjectToParent(engine::SceneObject& childObject, engine::SceneObject* parent, const Reset& reset);
};

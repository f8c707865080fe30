#pragma once

#include "engine/objects/Component.h"

#include <span>

namespace engine
{

class Scene;

/// Brings components through their lives: creation, enabling, start, updates, the end. The engine and the objects call
/// it; game code never does.
class ObjectLife
{
public:
    /// Puts a new component on an object without calling it back yet.
    static void Attach(SceneObject& object, Component& component);

    /// Lists a new object tree below its parent or among the roots of its scene.
    static void Join(SceneObject& object);

    /// The roots of a loaded scene, under their own names; all come to life together.
    static void InstantiateRoots(const std::vector<const SceneObject*>& originals, Scene& scene);

    /// Works out anew whether this object and all below are active, and calls back those for whom it changed.
    static void UpdateActivity(SceneObject& object);
    /// The same for many roots at once: every creation comes before the first enabling.
    static void UpdateActivity(std::span<SceneObject* const> roots);
    /// Components of active objects that may not have been created or enabled yet.
    static void Activate(std::span<Component* const> components);
    /// After the component's own switch changed.
    static void UpdateEnabled(Component& component);

    // Steps of the frame.
    static void RunStarts();
    static void RunPhysicsSteps();
    static void RunUpdates();
    static void RunLateUpdates();
    static void RunDestruction();

    static void DestroyLater(SceneObject& object);
    static void DestroyLater(Component& component);
    static void DestroyNow(SceneObject& object);
    static void DestroyNow(Component& component);

    /// Every component of every scene whose class overrides the callback and whose object is active.
    static std::vector<Ref<Component>> Listeners(Callback callback);
    static void Clear();

private:
    /// By execution order, then age.
    static bool EarlierInStep(const Component* a, const Component* b);
    static void Deactivate(std::span<Component* const> components);
    static void SetUpdating(Component& component, bool updating);
    static void QueueStart(Component& component);
    static void CollectChanged(SceneObject& object, bool parentActive, std::vector<Component*>& on,
                               std::vector<Component*>& off);
    static void SendDestroy(Component& component);
    static void Unlink(Component& component);
    static void Bury(SceneObject& object);
};

} // namespace engine

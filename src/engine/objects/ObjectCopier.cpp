/*
 * Makes new scene objects out of existing ones, for single copies and for all roots of a scene.
 * CopyObject builds each tree from the top down and marks the originals, CopyTrees then fills in
 * the component fields, and the caller lists the copy with Join and wakes it with UpdateActivity.
 * That order matters: the life callbacks must find the tree complete, named, listed and in place.
 */
#include "base/Format.h"
#include "engine/objects/ObjectLife.h"
#include "engine/objects/Objects.h"
#include "engine/objects/TagIndex.h"
#include "engine/scenes/Scene.h"
#include "engine/types/ValueType.h"

namespace engine
{

/// Copies an object tree: first all objects and components, then their values, so that references inside the tree find
/// their copies; then the copy comes to life.
class ObjectCopier
{
public:
    // Takes the marks off the originals, also when copying throws. A mark left behind would still
    // name this copy when the same original is copied again.
    ~ObjectCopier()
    {
        for (Object* marked : m_marked)
            CopyContext::SetCopy(*marked, nullptr);
    }

    /// Several at once may refer to each other.
    std::vector<SceneObject*> CopyTrees(std::span<const SceneObject* const> originals, SceneObject* parent,
                                        Scene* scene)
    {
        std::vector<SceneObject*> copies;
        for (const SceneObject* original : originals)
            copies.push_back(CopyObject(*original, parent, scene));
        // Runs only when every tree is built, because a field of the first tree may refer to an
        // object in the last.
        for (const auto& [from, to] : m_components)
            from->GetType().CopyFields(to, from);
        return copies;
    }

private:
    SceneObject* CopyObject(const SceneObject& original, SceneObject* parent, Scene* scene)
    {
        auto* copy = new SceneObject(original.m_name, scene);
        copy->m_parent = parent;
        copy->m_tag = original.m_tag;
        copy->m_layer = original.m_layer;
        // Only the object's own switch is copied. m_activeInHierarchy depends on the new parent
        // and scene, so UpdateActivity works it out later.
        copy->m_activeSelf = original.m_activeSelf;
        copy->m_transform.m_position = original.m_transform.m_position;
        copy->m_transform.m_rotation = original.m_transform.m_rotation;
        copy->m_transform.m_scale = original.m_transform.m_scale;
        if (copy->m_tag != 0)
            TagIndex::Add(*copy, copy->m_tag);
        Mark(original, copy);
        copy->m_components.reserve(original.m_components.size());
        for (Component* from : original.m_components)
        {
            auto* to = static_cast<Component*>(static_cast<Object*>(from->GetType().Create()));
            to->m_enabled = from->m_enabled;
            // Attach appends, so the copy lists its components in the original's order, which
            // InstantiateComponent relies on. It also numbers them anew: with equal execution
            // order, a parent's components come before those of its children.
            ObjectLife::Attach(*copy, *to);
            Mark(*from, to);
            m_components.emplace_back(from, to);
        }
        copy->m_children.reserve(original.m_children.size());
        for (const SceneObject* child : original.m_children)
            copy->m_children.push_back(CopyObject(*child, copy, scene));
        return copy;
    }

    void Mark(const Object& original, Object* copy)
    {
        auto& marked = const_cast<Object&>(original);
        CopyContext::SetCopy(marked, copy);
        m_marked.push_back(&marked);
    }

    std::vector<std::pair<const Component*, Component*>> m_components;
    std::vector<Object*> m_marked;
};

namespace
{

struct Placement
{
    Vector3 position;
    Quaternion rotation;
};

SceneObject* Copy(const SceneObject& original, SceneObject* parent, const Placement* placement)
{
    if (original.IsDestroyed() || (parent && parent->IsDestroyed()))
        ThrowMissingReference();
    // Without a parent the copy becomes a root of the active scene.
    Scene* scene = parent ? parent->Scene() : &Scenes::Active();
    const SceneObject* originals[] = {&original};
    SceneObject* copy = ObjectCopier().CopyTrees(originals, parent, scene).front();
    copy->SetName(copy->Name() + "(Clone)");
    ObjectLife::Join(*copy);
    // Placed before UpdateActivity, so that creation callbacks already see the final position.
    // Without a placement the copied local values stay.
    if (placement)
        copy->Transform().SetPositionAndRotation(placement->position, placement->rotation);
    ObjectLife::UpdateActivity(*copy);
    return copy;
}

} // namespace

void ObjectLife::InstantiateRoots(const std::vector<const SceneObject*>& originals, Scene& scene)
{
    std::vector<SceneObject*> roots;
    // One copier serves all roots, so references from one root's tree into another's find their
    // copies too. Every root is listed before the first callback runs.
    for (SceneObject* copy : ObjectCopier().CopyTrees(originals, nullptr, &scene))
    {
        Join(*copy);
        roots.push_back(copy);
    }
    UpdateActivity(roots);
}

SceneObject* Instantiate(const SceneObject& original)
{
    return Copy(original, nullptr, nullptr);
}

SceneObject* Instantiate(const SceneObject& original, SceneObject* parent)
{
    return Copy(original, parent, nullptr);
}

SceneObject* Instantiate(const SceneObject& original, const Vector3& position, const Quaternion& rotation,
                         SceneObject* parent)
{
    const Placement placement{position, rotation};
    return Copy(original, parent, &placement);
}

Component* InstantiateComponent(const Component& original, SceneObject* parent)
{
    const auto components = original.GetObject()->Components();
    // The index links the two objects: the third component of the original has place 2, and so has
    // its copy. The original must still be listed on its object.
    const auto place = std::find(components.begin(), components.end(), &original) - components.begin();
    return Copy(*original.GetObject(), parent, nullptr)->Components()[static_cast<size_t>(place)];
}

} // namespace engine

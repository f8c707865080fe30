/*
 * Keeps the tree of scene objects: creation, names, tags, layers, activity, parents and searches.
 * Links run both ways: m_parent points up, and Siblings() gives the list the object stands in,
 * either the parent's children or the scene's roots, so a change to one needs a change to the
 * other. An object whose m_scene is null is a template; with no parent either, it stands in no
 * list at all. Watched objects that move or change layer collect in g_movedObjects until
 * TakeMovedObjects hands them out.
 */
#include "engine/objects/SceneObject.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "engine/objects/ObjectLife.h"
#include "engine/objects/TagIndex.h"
#include "engine/scenes/Scene.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

namespace
{

std::vector<Ref<SceneObject>> g_movedObjects;

} // namespace

std::vector<Ref<SceneObject>> TakeMovedObjects()
{
    return std::exchange(g_movedObjects, {});
}

const Type& SceneObject::StaticType()
{
    static const Type type({.name = "SceneObject",
                            .fullName = "engine::SceneObject",
                            .base = &Object::StaticType(),
                            .describe = [](Type& described) {
                                TypeBuilder<SceneObject> builder(described);
                                builder.Method("SetActive", &SceneObject::SetActive);
                                builder.Method("SetLayer", &SceneObject::SetLayer);
                                builder.Method("set_name", &SceneObject::SetName);
                            }});
    return type;
}

SceneObject::SceneObject(std::string name, engine::Scene* scene)
    : m_name(std::move(name)), m_scene(scene), m_transform(*this)
{}

SceneObject::~SceneObject()
{
    if (!m_parent || !IsDestroyed())
        return;
    if (m_parent->IsDestroyed())
        std::erase(m_parent->m_children, this);
    m_parent->Unpin();
}

SceneObject* SceneObject::Create(std::string name, SceneObject* parent)
{
    if (parent && parent->IsDestroyed())
        ThrowMissingReference();
    // Below a template the scene is null, so the new object becomes a template too and stays
    // inactive.
    engine::Scene* scene = parent ? parent->m_scene : &Scenes::Active();
    auto* object = new SceneObject(std::move(name), scene);
    object->m_parent = parent;
    // Siblings() chooses its list by m_parent, so the parent must be set before this line.
    object->Siblings().push_back(object);
    object->m_activeInHierarchy = scene && (!parent || parent->m_activeInHierarchy);
    return object;
}

SceneObject* SceneObject::CreateTemplate(std::string name, SceneObject* parent)
{
    auto* object = new SceneObject(std::move(name), nullptr);
    object->m_parent = parent;
    if (parent)
        parent->m_children.push_back(object);
    return object;
}

std::string SceneObject::Path() const
{
    return m_parent ? m_parent->Path() + "/" + m_name : m_name;
}

const std::string& SceneObject::Tag() const
{
    return Tags::Name(m_tag);
}

void SceneObject::SetTag(std::string_view tag)
{
    // The index is keyed by tag number, so the object must leave under the old number before m_tag
    // changes.
    TagIndex::Remove(*this, m_tag);
    m_tag = Tags::IndexOf(tag);
    TagIndex::Add(*this, m_tag);
}

void SceneObject::SetLayer(int layer)
{
    if (m_layer == layer)
        return;
    if (layer < 0 || layer > 31)
        throw base::OutOfRangeError(base::Format("\"{0}\" cannot be on layer {1}.", Path(), layer));
    m_layer = static_cast<uint8_t>(layer);
    if (m_watchMoves)
        ReportMove();
}

void SceneObject::SetLayerOfAll(int layer)
{
    SetLayer(layer);
    for (SceneObject* child : m_children)
        child->SetLayerOfAll(layer);
}

void SceneObject::SetActive(bool active)
{
    if (m_activeSelf == active)
        return;
    m_activeSelf = active;
    ObjectLife::UpdateActivity(*this);
}

bool SceneObject::IsDying() const
{
    for (const SceneObject* object = this; object; object = object->m_parent)
        if (object->m_dying)
            return true;
    return false;
}

SceneObject* SceneObject::Root()
{
    SceneObject* root = this;
    while (root->m_parent)
        root = root->m_parent;
    return root;
}

std::vector<SceneObject*>& SceneObject::Siblings()
{
    return m_parent ? m_parent->m_children : m_scene->m_roots;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep)
{
    if (IsDestroyed() || (parent && parent->IsDestroyed()))
        ThrowMissingReference();
    if (parent == m_parent)
        return;
    // IsBelow also answers true for the object itself, so this refuses an object as its own parent
    // as well as a loop; either would make the walks up the tree endless.
    if (parent && parent->IsBelow(this))
        throw base::ArgumentError(
            base::Format("\"{0}\" cannot become a child of \"{1}\", which lies below it.", Path(), parent->Path()));
    // World values have to be read while the old parent is still in place. Position() also brings
    // the matrix up to date and so clears the moved flag, which lets MarkMoved report the change
    // further down.
    const Vector3 position = m_transform.Position();
    const Quaternion rotation = m_transform.Rotation();
    const Vector3 scale = m_transform.WorldScale();

    if (m_parent || m_scene)
        std::erase(Siblings(), this);
    // Siblings() follows m_parent, so the object leaves its old list before this swap and enters
    // the new one after it.
    SceneObject* former = std::exchange(m_parent, parent);
    SetScene(parent ? parent->m_scene : m_scene);
    if (m_parent || m_scene)
        Siblings().push_back(this);

    if (keep == Keep::World)
    {
        // The local scale is the old world scale divided by that of the new parent: 6 below a
        // parent of 2 becomes 3. Where the parent's is 0, the world value is taken undivided.
        const Vector3 above = parent ? parent->m_transform.WorldScale() : Vector3::One();
        m_transform.m_scale = {above.x != 0.0f ? scale.x / above.x : scale.x,
                               above.y != 0.0f ? scale.y / above.y : scale.y,
                               above.z != 0.0f ? scale.z / above.z : scale.z};
        m_transform.SetPositionAndRotation(position, rotation);
    }
    m_transform.MarkMoved();
    TellTreeChanged(former, keep);
    ObjectLife::UpdateActivity(*this);
}

void SceneObject::TellTreeChanged(SceneObject* formerParent, Keep kept)
{
    // By index, with the size read anew each time, because a component may attach others from
    // within TreeChanged.
    for (size_t i = 0; i < m_components.size(); ++i)
        m_components[i]->TreeChanged(formerParent, kept);
}

void SceneObject::SetScene(engine::Scene* scene)
{
    if (m_scene == scene)
        return;
    // TagIndex passes over objects without a scene, so Remove must see the old scene and Add the
    // new one. With m_scene already null, Remove would leave a stale pointer in its list.
    TagIndex::Remove(*this, m_tag);
    m_scene = scene;
    TagIndex::Add(*this, m_tag);
    for (SceneObject* child : m_children)
        child->SetScene(scene);
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const
{
    for (const SceneObject* object = this; object; object = object->m_parent)
        if (object == ancestor)
            return true;
    return false;
}

SceneObject* SceneObject::Child(int index) const
{
    if (index < 0 || index >= ChildCount())
        throw base::OutOfRangeError(
            base::Format("\"{0}\" has {1} children; there is no child {2}.", Path(), ChildCount(), index));
    return m_children[static_cast<size_t>(index)];
}

int SceneObject::SiblingIndex() const
{
    if (!m_parent && !m_scene)
        return 0;
    const std::vector<SceneObject*>& siblings = const_cast<SceneObject*>(this)->Siblings();
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    if (!m_parent && !m_scene)
        return;
    std::vector<SceneObject*>& siblings = Siblings();
    std::erase(siblings, this);
    // The index counts places with the object already taken out, so it is the final position: A
    // moved to 2 in A, B, C, D gives B, C, A, D. Numbers beyond the end mean last, negative ones
    // first.
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
    TellTreeChanged(m_parent, Keep::World);
}

SceneObject* SceneObject::FindChild(std::string_view path) const
{
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (SceneObject* child : m_children)
        if (child->m_name == first)
        {
            if (slash == std::string_view::npos)
                return child;
            // A child whose name fits but lacks the rest does not end the search: with two
            // children named Arm, "Arm/Hand" may be found in the second.
            if (SceneObject* found = child->FindChild(path.substr(slash + 1)))
                return found;
        }
    return nullptr;
}

SceneObject* SceneObject::FindBelowByName(std::string_view name, Inactive inactive)
{
    SceneObject* found = nullptr;
    Visit(inactive, [&](SceneObject& object) {
        found = object.m_name == name ? &object : nullptr;
        return !found;
    });
    return found;
}

SceneObject* SceneObject::FindBelowByTag(std::string_view tag, Inactive inactive)
{
    const uint16_t wanted = Tags::IndexOf(tag);
    SceneObject* found = nullptr;
    Visit(inactive, [&](SceneObject& object) {
        found = object.m_tag == wanted ? &object : nullptr;
        return !found;
    });
    return found;
}

Component* SceneObject::AddComponent(const Type& type)
{
    if (!type.IsOrDerivesFrom(Component::StaticType()))
        throw base::ArgumentError(base::Format("{0} is no component.", type.FullName()));
    auto* component = static_cast<Component*>(static_cast<Object*>(type.Create()));
    ObjectLife::Attach(*this, *component);
    if (m_activeInHierarchy)
        ObjectLife::Activate({&component, 1});
    return component;
}

Component* SceneObject::GetComponent(const Type& type) const
{
    for (Component* component : m_components)
        if (component->GetType().IsOrDerivesFrom(type))
            return component;
    return nullptr;
}

void SceneObject::WatchMoves(bool watch)
{
    // Starting a watch reports the object once, so that its placement gets read. That clears the
    // moved flag; while it is set, MarkMoved returns early and later moves would go unreported.
    if (watch && !m_watchMoves)
        ReportMove();
    m_watchMoves = watch;
}

void SceneObject::ReportMove()
{
    g_movedObjects.emplace_back(this);
}

} // namespace engine

#pragma once

#include "engine/objects/Object.h"
#include "engine/objects/Transform.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class Component;
class Scene;

/// What to keep when an object gets another parent.
enum class Keep
{
    World,
    Local,
};

/// Whether a search sees objects that are switched off.
enum class Inactive
{
    Skip,
    Include,
};

/// A thing in a scene: a name, a tag, a layer, a place, children, and components that give it behaviour. Outside every
/// scene it is a template: readable, changeable, and silent. Searches go depth first, in child order, self first.
class SceneObject final : public Object
{
public:
    static const Type& StaticType();
    const Type& GetType() const override { return StaticType(); }

    /// A new active object in the parent's scene, else in the active scene.
    static SceneObject* Create(std::string name, SceneObject* parent = nullptr);
    /// A template: an object outside every scene. Its owner destroys it.
    static SceneObject* CreateTemplate(std::string name, SceneObject* parent = nullptr);
    ~SceneObject() override;

    const std::string& Name() const override { return m_name; }
    void SetName(std::string name) override { m_name = std::move(name); }
    std::string Path() const override;

    const std::string& Tag() const;
    void SetTag(std::string_view tag);
    bool HasTag(std::string_view tag) const { return Tag() == tag; }
    int Layer() const { return m_layer; } // 0 to 31
    void SetLayer(int layer);
    void SetLayerOfAll(int layer); // below as well

    /// The object's own flag; it is active when those of all its parents are set too.
    bool ActiveSelf() const { return m_activeSelf; }
    bool ActiveInHierarchy() const { return m_activeInHierarchy; }
    void SetActive(bool active);

    engine::Transform& Transform() { return m_transform; }
    const engine::Transform& Transform() const { return m_transform; }

    bool IsTemplate() const { return m_scene == nullptr; }
    engine::Scene* Scene() const { return m_scene; }
    SceneObject* Parent() const { return m_parent; }
    SceneObject* Root();
    void SetParent(SceneObject* parent, Keep keep = Keep::World);
    bool IsBelow(const SceneObject* ancestor) const; // or the same

    int ChildCount() const { return static_cast<int>(m_children.size()); }
    SceneObject* Child(int index) const; // out of range is an error
    std::span<SceneObject* const> Children() const { return m_children; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    /// A direct child by name, or further down by "Arm/Hand"; none when missing.
    SceneObject* FindChild(std::string_view path) const;
    SceneObject* FindBelowByName(std::string_view name, Inactive inactive = Inactive::Include);
    SceneObject* FindBelowByTag(std::string_view tag, Inactive inactive = Inactive::Include);

    Component* AddComponent(const Type& type);
    template <typename T>
    T* AddComponent()
    {
        return static_cast<T*>(AddComponent(T::StaticType()));
    }
    /// In order of attachment.
    std::span<Component* const> Components() const { return m_components; }

    // T may be a component class, a base of some, or a plain interface. The first match in search order wins.
    template <typename T>
    T* GetComponent() const;
    template <typename T>
    std::vector<T*> GetComponents() const;
    template <typename T>
    T* GetComponentInChildren(Inactive inactive = Inactive::Skip) const;
    template <typename T>
    std::vector<T*> GetComponentsInChildren(Inactive inactive = Inactive::Skip) const;
    template <typename T>
    T* GetComponentInParents(Inactive inactive = Inactive::Skip) const;
    template <typename T>
    std::vector<T*> GetComponentsInParents(Inactive inactive = Inactive::Skip) const;
    Component* GetComponent(const Type& type) const;
    template <typename T>
    T* GetOrAddComponent()
    {
        T* present = GetComponent<T>();
        return present ? present : AddComponent<T>();
    }

    /// Calls for this object and all below it, depth first; the visitor answers whether to go on.
    template <typename Visitor>
    bool Visit(Inactive inactive, Visitor&& visitor) const;

    /// Somebody wants to hear when this object's world placement or its layer changes (see TakeMovedObjects).
    void WatchMoves(bool watch);
    /// Destroyed at the end of this frame; until then it is listed and alive.
    bool IsDying() const;

private:
    friend class engine::Transform;
    friend class engine::Scene;
    friend class Component;
    friend class Scenes;
    friend class ObjectLife;
    friend class ObjectCopier;

    SceneObject(std::string name, engine::Scene* scene);
    /// Whether a search comes past this object. Templates are never active: their own flags count.
    bool IsSeenBy(Inactive inactive) const
    {
        return inactive == Inactive::Include || (IsTemplate() ? m_activeSelf : m_activeInHierarchy);
    }
    void ReportMove();
    void TellTreeChanged(SceneObject* formerParent, Keep kept);
    void SetScene(engine::Scene* scene); // for this object and all below
    std::vector<SceneObject*>& Siblings();
    template <typename T>
    void AppendComponents(std::vector<T*>& found) const;

    std::string m_name;
    uint16_t m_tag = 0; // see Tags
    uint8_t m_layer = 0;
    bool m_activeSelf = true;
    bool m_activeInHierarchy = false;
    bool m_dying = false; // destroyed at the end of this frame
    bool m_watchMoves = false;
    engine::Scene* m_scene = nullptr;
    SceneObject* m_parent = nullptr;
    std::vector<SceneObject*> m_children;
    std::vector<Component*> m_components;
    engine::Transform m_transform;
};

/// The objects watched by SceneObject::WatchMoves that moved since the last call. The caller reads the placement of
/// each.
std::vector<Ref<SceneObject>> TakeMovedObjects();

/// Tags and layers that content may name. Unknown tags are refused when content is built; code may add its own.
class Tags
{
public:
    static uint16_t IndexOf(std::string_view tag); // adds it when new
    static const std::string& Name(uint16_t index);
};

class Layers
{
public:
    static void SetName(int layer, std::string name);
    static const std::string& Name(int layer);
    static int IndexOf(std::string_view name); // -1 when no layer has the name
    static uint32_t Mask(std::initializer_list<std::string_view> names);
};

} // namespace engine

#include "engine/objects/SceneObject.inl"

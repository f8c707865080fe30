#pragma once

#include "base/Enum.h"
#include "content/bundles/BundledObject.h"

#include <cstdint>

class WeaponBehaviour;
class WeaponComponent;

/// Changes the components that a weapon is made of, with others from a template.
class ComponentModification
{
    ENGINE_RECORD(ComponentModification)

public:
    /// What becomes of a component that the weapon has already, and of one that it has not.
    enum class Modification : int32_t
    {
        Insert,
        InsertIfDoesntExist,
        Replace,
        ReplaceIfExist,
        Remove,
    };
    ENUM_NAMES_IN_CLASS(Modification, Insert, InsertIfDoesntExist, Replace, ReplaceIfExist, Remove)

    /// The template that carries the components, loaded when it is first needed.
    engine::SceneObject* Prefab();
    void Unload() { m_loadedPrefab = nullptr; }

    /// Nothing without a template. New components are told last of all what happens.
    void AddExternalComponents(WeaponBehaviour& weapon);

    Modification m_modification = Modification::Insert;
    engine::Ref<engine::SceneObject> m_prefab;
    PrefabResource m_prefabResource; // in place of m_prefab, for one from a bundle

private:
    void AddExternalComponent(WeaponBehaviour& weapon, WeaponComponent& component) const;
    bool RemoveOldComponent() const;
    bool AddNewComponent(bool hasComponent) const;

    engine::Ref<engine::SceneObject> m_loadedPrefab;
};

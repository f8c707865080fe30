/*
 * Changes a weapon's component list by means of a template. AddExternalComponents gets the
 * template through Prefab, copies it unless components are only to be removed, and passes its
 * components one by one to AddExternalComponent. That erases and appends as RemoveOldComponent and
 * AddNewComponent decide from the mode.
 */
#include "weapons/ComponentModification.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"

using engine::TypeBuilder;

void ComponentModification::Describe(TypeBuilder<ComponentModification>& type)
{
    type.Field("m_modification", &ComponentModification::m_modification)
        .Field("m_prefab", &ComponentModification::m_prefab)
        .Field("m_prefabResource", &ComponentModification::m_prefabResource);
}

engine::SceneObject* ComponentModification::Prefab()
{
    // Kept until Unload. A valid resource wins over m_prefab, even if loading it gives nothing.
    if (!m_loadedPrefab)
        m_loadedPrefab = m_prefabResource.IsValid() ? m_prefabResource.Load(false) : m_prefab.get();
    return m_loadedPrefab.get();
}

void ComponentModification::AddExternalComponents(WeaponBehaviour& weapon)
{
    engine::SceneObject* components = Prefab();
    if (!components)
        return;
    // Remove only reads the template's component types, so it needs no copy.
    if (m_modification != Modification::Remove)
    {
        components = engine::Instantiate(*components, weapon.WeaponModel.get());
        components->Transform().SetLocalPosition(engine::Vector3::Zero());
    }
    for (WeaponComponent* component : components->GetComponents<WeaponComponent>())
        AddExternalComponent(weapon, *component);
}

void ComponentModification::AddExternalComponent(WeaponBehaviour& weapon, WeaponComponent& component) const
{
    const engine::Type& kind = component.GetType();
    // Read before the erasing below, or ReplaceIfExist would find nothing and add nothing. Types
    // must match exactly. Under Replace, a second template component of the same type pushes out
    // the first.
    const bool hasComponent = weapon.HasComponent(kind);
    auto& components = weapon.WeaponComponents();
    if (RemoveOldComponent())
        std::erase_if(components, [&kind](const auto& present) { return present && present->GetType() == kind; });
    if (AddNewComponent(hasComponent))
        components.push_back(&component);
}

bool ComponentModification::RemoveOldComponent() const
{
    return m_modification == Modification::Replace || m_modification == Modification::ReplaceIfExist ||
           m_modification == Modification::Remove;
}

bool ComponentModification::AddNewComponent(bool hasComponent) const
{
    switch (m_modification)
    {
    case Modification::Insert:
    case Modification::Replace:
        return true;
    case Modification::InsertIfDoesntExist:
        return !hasComponent;
    case Modification::ReplaceIfExist:
        return hasComponent;
    case Modification::Remove:
        break;
    }
    return false;
}

#include "weapons/ComponentModification.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ComponentModification::Describe(TypeBuilder<ComponentModification>& type)
{
    type.Field("m_modification", &ComponentModification::m_modification)
        .Field("m_prefab", &ComponentModification::m_prefab)
        .Field("m_prefabResource", &ComponentModification::m_prefabResource);
}

engine::SceneObject* ComponentModification::Prefab()
{
    if (!m_loadedPrefab)
        m_loadedPrefab = m_prefabResource.IsValid() ? m_prefabResource.Load(false) : m_prefab.get();
    return m_loadedPrefab.get();
}

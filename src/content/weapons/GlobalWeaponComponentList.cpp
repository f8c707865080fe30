/*
 * Describes the single field of the component list to the type builder, under the name
 * GlobalComponentList.
 */
#include "content/weapons/GlobalWeaponComponentList.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void GlobalWeaponComponentList::Describe(TypeBuilder<GlobalWeaponComponentList>& type)
{
    type.Field("GlobalComponentList", &GlobalWeaponComponentList::GlobalComponentList);
}

#include "weapons/RegisterTypes.h"

#include "weapons/WeaponAnimations.h"

using engine::TypeRegistry;

void RegisterWeaponTypes()
{
    TypeRegistry::Add<WeaponAnimations>();
}

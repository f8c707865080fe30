#include "weapons/RegisterTypes.h"

#include "engine/types/Type.h"

void RegisterWeaponAbilityTypes()
{
    // One type a line, sorted.
}

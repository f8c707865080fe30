/*
 * Adds the round displays, the special-round components and the material asset of the latter to
 * the engine's type registry, in one call for the group; none of them is created here.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/rounds/QuiverComponent.h"
#include "weapons/rounds/ShellDisplayComponent.h"
#include "weapons/rounds/ShellDisplayRevolverComponent.h"
#include "weapons/rounds/SpecialRoundComponent.h"
#include "weapons/rounds/SpecialRoundEveryReloadComponent.h"

void RegisterWeaponRoundTypes()
{
    engine::TypeRegistry::Add<QuiverComponent>();
    engine::TypeRegistry::Add<ShellDisplayComponent>();
    engine::TypeRegistry::Add<ShellDisplayRevolverComponent>();
    engine::TypeRegistry::Add<SpecialRoundComponent>();
    engine::TypeRegistry::Add<SpecialRoundEveryReloadComponent>();
    engine::TypeRegistry::Add<SpecialRoundMaterialData>();
}

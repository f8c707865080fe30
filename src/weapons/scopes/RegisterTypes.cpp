/*
 * Adds the scopes and the components that mark or follow targets to the engine's type registry, so
 * that one call covers the whole group.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/scopes/NightVisionScopeComponent.h"
#include "weapons/scopes/TargetMarks.h"
#include "weapons/scopes/ThermalHighlightScopeComponent.h"

void RegisterWeaponScopeTypes()
{
    engine::TypeRegistry::Add<MultiNodeAimingComponent>();
    engine::TypeRegistry::Add<MultipleTargetsHighlightComponent>();
    engine::TypeRegistry::Add<NightVisionScopeComponent>();
    engine::TypeRegistry::Add<TargetHighlightScopeComponent>();
    engine::TypeRegistry::Add<ThermalHighlightScopeComponent>();
}

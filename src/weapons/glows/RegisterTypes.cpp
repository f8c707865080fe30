/*
 * Enters the weapon glow components in the engine's type registry, one call for each class. A new
 * glow component gets its own line here and its header in the list above.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/glows/EmissionGlowComponent.h"
#include "weapons/glows/GhostGlowComponent.h"
#include "weapons/glows/HeatGlows.h"
#include "weapons/glows/HeatingGlowContinuousComponentWithExtras.h"

void RegisterWeaponGlowTypes()
{
    engine::TypeRegistry::Add<EmissionGlowComponent>();
    engine::TypeRegistry::Add<GhostGlowComponent>();
    engine::TypeRegistry::Add<HeatGlowSingleFireComponent>();
    engine::TypeRegistry::Add<HeatingGlowContinuousComponent>();
    engine::TypeRegistry::Add<HeatingGlowContinuousComponentWithExtras>();
    engine::TypeRegistry::Add<HeatingGlowDiscreteComponent>();
}

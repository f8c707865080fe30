/*
 * Adds the three slicing component types to the type registry; SlicerEffect, held as a field, is
 * not among them.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/slicing/SlicerComponent.h"
#include "weapons/slicing/SlicerEffect.h"
#include "weapons/slicing/SlicerWeaponComponent.h"

void RegisterWeaponSlicingTypes()
{
    engine::TypeRegistry::Add<ExtraImpactVFXComponent>();
    engine::TypeRegistry::Add<SlicerComponent>();
    engine::TypeRegistry::Add<SlicerWeaponComponent>();
}

/*
 * Adds the component types for weapon targeting to the engine's type registry in one call.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/targeting/BoxTargeterComponent.h"
#include "weapons/targeting/ConeTargeterComponent.h"
#include "weapons/targeting/DebugTrapezoidDisplay.h"
#include "weapons/targeting/FreeAimComponent.h"
#include "weapons/targeting/LockTargetComponent.h"
#include "weapons/targeting/LookatComponents.h"
#include "weapons/targeting/MultiTrapezoidAiming.h"
#include "weapons/targeting/PenetratingShotComponent.h"
#include "weapons/targeting/SplashComponent.h"
#include "weapons/targeting/SpreadComponent.h"

void RegisterWeaponTargetingTypes()
{
    // TargeterComponent has no line because it is abstract: its FindPossibleTargets is pure, and
    // the derived targeters are added instead. The data records have none either; they point to
    // their components through GetComponentType, which returns the StaticType of a class added
    // here.
    engine::TypeRegistry::Add<AimSpringComponent>();
    engine::TypeRegistry::Add<AimingRestrictionComponent>();
    engine::TypeRegistry::Add<BoxTargeterComponent>();
    engine::TypeRegistry::Add<ConeTargeterComponent>();
    engine::TypeRegistry::Add<DebugTrapezoidDisplay>();
    engine::TypeRegistry::Add<FreeAimComponent>();
    engine::TypeRegistry::Add<LockTargetComponent>();
    engine::TypeRegistry::Add<MultiTrapezoidAiming>();
    engine::TypeRegistry::Add<PenetratingShotComponent>();
    engine::TypeRegistry::Add<SplashComponent>();
    engine::TypeRegistry::Add<SpreadComponent>();
}

/*
 * Adds the twenty weapon ability component types to the engine's type registry in one call. The
 * headers above the function supply the classes that the Add template is given, in the same order
 * as the calls. A further ability needs both its header and its own Add here.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/abilities/AttachedGrenadeLauncherComponent.h"
#include "weapons/abilities/AttachedSpigotGrenadeLauncherComponent.h"
#include "weapons/abilities/DataSwapAbilityComponent.h"
#include "weapons/abilities/DataSwapComponent.h"
#include "weapons/abilities/DataSwapForSpecialAbilityComponent.h"
#include "weapons/abilities/ElectricShieldComponent.h"
#include "weapons/abilities/EquipTempWeaponComponent.h"
#include "weapons/abilities/HudOverrideComponent.h"
#include "weapons/abilities/InvisibilityWeaponComponent.h"
#include "weapons/abilities/LLDOverrideComponent.h"
#include "weapons/abilities/LastChanceSaveComponent.h"
#include "weapons/abilities/NVGRetainComponent.h"
#include "weapons/abilities/NVGToggleComponent.h"
#include "weapons/abilities/ScopeToggleComponent.h"
#include "weapons/abilities/SecondaryFireComponent.h"
#include "weapons/abilities/SwarmRocketsAbilityComponent.h"
#include "weapons/abilities/TempWeaponAbilityComponent.h"
#include "weapons/abilities/VanguardBlackoutComponent.h"
#include "weapons/abilities/WhipAbilityComponent.h"
#include "weapons/abilities/WorldSlowDownComponent.h"

void RegisterWeaponAbilityTypes()
{
    // The order follows the headers and not the inheritance: SecondaryFireComponent is added after
    // NVGToggleComponent and ScopeToggleComponent, which derive from it. SpecialAttackVariants has
    // no entry, as it is a plain helper class and not an engine component.
    engine::TypeRegistry::Add<AttachedGrenadeLauncherComponent>();
    engine::TypeRegistry::Add<AttachedSpigotGrenadeLauncherComponent>();
    engine::TypeRegistry::Add<DataSwapAbilityComponent>();
    engine::TypeRegistry::Add<DataSwapComponent>();
    engine::TypeRegistry::Add<DataSwapForSpecialAbilityComponent>();
    engine::TypeRegistry::Add<ElectricShieldComponent>();
    engine::TypeRegistry::Add<EquipTempWeaponComponent>();
    engine::TypeRegistry::Add<HudOverrideComponent>();
    engine::TypeRegistry::Add<InvisibilityWeaponComponent>();
    engine::TypeRegistry::Add<LLDOverrideComponent>();
    engine::TypeRegistry::Add<LastChanceSaveComponent>();
    engine::TypeRegistry::Add<NVGRetainComponent>();
    engine::TypeRegistry::Add<NVGToggleComponent>();
    engine::TypeRegistry::Add<ScopeToggleComponent>();
    engine::TypeRegistry::Add<SecondaryFireComponent>();
    engine::TypeRegistry::Add<SwarmRocketsAbilityComponent>();
    engine::TypeRegistry::Add<TempWeaponAbilityComponent>();
    engine::TypeRegistry::Add<VanguardBlackoutComponent>();
    engine::TypeRegistry::Add<WhipAbilityComponent>();
    engine::TypeRegistry::Add<WorldSlowDownComponent>();
}

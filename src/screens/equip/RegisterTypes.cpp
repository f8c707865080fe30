/*
 * Adds the component types of the equip screen to the engine's type registry in a single call.
 */
#include "screens/RegisterTypes.h"

#include "screens/equip/CompanionOptionUI.h"
#include "screens/equip/CompanionSelectorUI.h"
#include "screens/equip/EquipWeaponClassUI.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "screens/equip/ForceEquipWeaponTitle.h"
#include "screens/equip/LoadoutCompanionItemUI.h"
#include "screens/equip/PerkSelectItemUI.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "screens/equip/PreRunItemList.h"
#include "screens/equip/WeaponLoadoutItem.h"
#include "screens/equip/WeaponOrderButton.h"

// Add is given the type itself, so each one needs its header above. Headers and calls are both in
// alphabetical order. The records nested in WeaponLoadoutItem are not added here; that class uses
// them as the types of its fields.
void RegisterEquipScreenTypes()
{
    engine::TypeRegistry::Add<CompanionOptionUI>();
    engine::TypeRegistry::Add<CompanionSelectorUI>();
    engine::TypeRegistry::Add<EquipWeaponClassUI>();
    engine::TypeRegistry::Add<EquipWeaponItemUI>();
    engine::TypeRegistry::Add<ForceEquipWeaponTitle>();
    engine::TypeRegistry::Add<LoadoutCompanionItemUI>();
    engine::TypeRegistry::Add<PerkSelectItemUI>();
    engine::TypeRegistry::Add<PreRunEquipScreen>();
    engine::TypeRegistry::Add<PreRunItemList>();
    engine::TypeRegistry::Add<WeaponLoadoutItem>();
    engine::TypeRegistry::Add<WeaponOrderButton>();
}

#pragma once

#include "engine/objects/Ref.h"

#include <vector>

class EquipWeaponItemUI;
class UIOrdering;

/// The orders of the weapons' cards. The highest value comes first, and in the end the lowest weapon index. A lent
/// weapon has the event's level, as its level and as its power.
namespace Utils
{

using EquipmentList = std::vector<engine::Ref<EquipWeaponItemUI>>;

/// By level.
void SortEquipmentDefault(EquipmentList& items);
void SortEquipmentByCurrentPower(EquipmentList& items);
/// Then by level.
void SortEquipmentByStartingPower(EquipmentList& items);
/// Then by level. Classes that the ordering lacks come first.
void SortEquipmentByClass(EquipmentList& items, const UIOrdering& ordering);

// By the whole part of the event's multiplier. Outside events they warn, and change nothing.

void SortEquipmentByEventMultiplierThenStartingPower(EquipmentList& items);
/// For power it takes the level.
void SortEquipmentByEventMultiplierThenCurrentPower(EquipmentList& items);

} // namespace Utils

#pragma once

#include "engine/controls/Graphic.h"
#include "weapons/WeaponQueries.h"

#include <vector>

class EquipWeaponItemUI;
class PreRunEquipScreen;
class SimpleGridLayout;
class SpecialAmmoCountUI;

/// The cards of one class of weapons, two in a row, with the ammunition of that class.
class EquipWeaponClassUI : public engine::Component
{
    ENGINE_TYPE(EquipWeaponClassUI, engine::Component)

public:
    void Init(WeaponClass weaponClass, const Utils::WeaponList& weaponDefinitions, PreRunEquipScreen* equipScreen);
    const std::vector<engine::Ref<EquipWeaponItemUI>>& WeaponItems() const { return m_weaponItems; }

private:
    engine::Ref<engine::Graphic> m_classNameText;
    engine::Ref<EquipWeaponItemUI> m_weaponUITemplate;
    engine::Ref<SimpleGridLayout> m_weaponContainer;
    engine::Ref<SpecialAmmoCountUI> m_specialAmmoUI;
    std::vector<engine::Ref<EquipWeaponItemUI>> m_weaponItems;
};

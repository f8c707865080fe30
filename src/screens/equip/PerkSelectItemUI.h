#pragma once

#include "content/weapons/WeaponKinds.h"
#include "engine/controls/Images.h"
#include "screens/events/EventBonusUIBadge.h"

namespace engine
{
class Button;
}
class PreRunEquipScreen;

/// A row in the list of a weapon's special ammunition. It hides while its kind is locked for that class of weapons.
class PerkSelectItemUI : public engine::Component
{
    ENGINE_TYPE(PerkSelectItemUI, engine::Component)

public:
    ::AmmoType AmmoType() const { return m_ammoType; }
    ::WeaponClass WeaponClass() const { return m_weaponClass; }
    int WeaponIndex() const { return m_weaponIndex; }
    engine::Button* Button() const;

    /// Once; STANDARD is the row for none.
    void Bind(PreRunEquipScreen& screen, ::AmmoType ammo);
    void Init(::WeaponClass weaponClass, int weaponIndex);
    void RefreshUI();
    void PerkOnClick();

private:
    engine::Ref<engine::SceneObject> m_bgUnselected;
    engine::Ref<engine::SceneObject> m_bgSelected;
    engine::Ref<engine::SpriteImage> m_icon;
    engine::Ref<engine::Graphic> m_nameText;
    engine::Ref<engine::Graphic> m_descText; // may be missing
    engine::Ref<engine::Button> m_button;
    EventBonusUIBadge m_eventBonusBadge;

    engine::Ref<PreRunEquipScreen> m_preRunEquipScreen;
    ::AmmoType m_ammoType = ::AmmoType::STANDARD;
    ::WeaponClass m_weaponClass = ::WeaponClass::NONE;
    int m_weaponIndex = -1;
};

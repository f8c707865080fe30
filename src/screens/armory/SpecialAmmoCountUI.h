#pragma once

#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/RectTransform.h"
#include "engine/controls/Selectable.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <vector>

/// A kind of special ammunition, with how much of it there is. Each of its parts may be left out.
class SpecialAmmoCountUINode : public engine::Component
{
    ENGINE_TYPE(SpecialAmmoCountUINode, engine::Component)

public:
    void Init(WeaponClass weaponType, int weaponIndex);
    engine::Button* Button() const { return m_button.get(); }

    AmmoType m_ammoType = AmmoType::STANDARD;

private:
    void ShowChoice(int stock, int weaponIndex) const;

    engine::Ref<engine::SceneObject> m_content;
    engine::Ref<engine::SceneObject> m_bgUnavailable;
    engine::Ref<engine::SceneObject> m_bgAvailable;
    engine::Ref<engine::SceneObject> m_bgSelected;
    engine::Ref<engine::SceneObject> m_lockedUI;
    engine::Ref<engine::SceneObject> m_maxNode;
    engine::Ref<engine::SpriteImage> m_icon;
    engine::Ref<engine::Graphic> m_nameText;
    engine::Ref<engine::Graphic> m_descText;
    engine::Ref<engine::Graphic> m_ammoCountText;
    engine::Ref<engine::Button> m_button;
};

/// The kinds of special ammunition of a class of weapons, to choose one from.
class SpecialAmmoCountUI : public engine::Component
{
    ENGINE_TYPE(SpecialAmmoCountUI, engine::Component)

public:
    void Init(::WeaponClass weaponType, int weaponIndex);
    void RefreshUI() const;
    ::WeaponClass WeaponClass() const { return m_weaponClass; }

    engine::Event<::WeaponClass, AmmoType> OnSelectionChanged;

protected:
    void OnCreate() override;

private:
    /// The one that was chosen is put back.
    void SelectionChanged(AmmoType type);

    engine::Ref<SpecialAmmoCountUINode> m_ammoCountItemTemplate;
    engine::Ref<engine::SceneObject> m_getMoreUITemplate;         // optional
    engine::Ref<engine::RectTransform> m_scrollListRectTransform; // optional; with it the rows are stacked
    std::vector<engine::Ref<SpecialAmmoCountUINode>> m_ammoCountItems;
    ::WeaponClass m_weaponClass = ::WeaponClass::NONE;
    int m_weaponIndex = -1;
};

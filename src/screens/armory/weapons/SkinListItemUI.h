#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/objects/Component.h"

#include <vector>

class MasterColourItem;
class WeaponDefinition;
class WeaponSkinData;

/// A skin in a weapon's list, or the one that it wears.
class SkinListItemUI : public engine::Component
{
    ENGINE_TYPE(SkinListItemUI, engine::Component)

public:
    struct Marks
    {
        bool owned = true;
        bool equipped = false;
        bool badgeNew = false;
        bool badgeUnlocked = false;
    };

    /// Without a skin it shows the weapon's own look.
    void Initialize(const WeaponDefinition& weapon, WeaponSkinData* skin, Marks marks);
    void SetHighlighted(bool highlighted) const;
    /// None for a card without a button.
    engine::BindingList* OnSelected() const { return m_button ? &m_button->OnClick() : nullptr; }
    WeaponSkinData* Skin() const { return m_skin; }

private:
    engine::Ref<engine::Graphic> m_nameText;
    engine::Ref<engine::Graphic> m_abilityText;
    engine::Ref<engine::Graphic> m_rarityText;
    engine::Ref<engine::Graphic> m_taskText;               // optional: what unlocks it
    engine::Ref<engine::SceneObject> m_lockedNode;         // optional
    engine::Ref<engine::SceneObject> m_badgeNew;           // optional
    engine::Ref<engine::SceneObject> m_badgeExclamation;   // optional
    engine::Ref<engine::SceneObject> m_selectedNode;       // optional
    engine::Ref<engine::SceneObject> m_highlightStateNode; // optional
    engine::Ref<engine::SpriteImage> m_image;
    std::vector<engine::Ref<MasterColourItem>> m_rarityColor;
    engine::Ref<engine::Button> m_button;
    engine::Ref<engine::Sprite> m_factoryIssueIcon; // none: the weapon's picture
    WeaponSkinData* m_skin = nullptr;               // kept by the weapon's definition
};

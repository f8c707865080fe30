/*
 * Builds a list of special ammunition rows and lets the player choose one kind for a weapon.
 * OnCreate makes a row per kind in the configured order; Init then remembers the weapon and has
 * the rows read their stock and selection from SpecialAmmoHelpers. A click goes through
 * SelectionChanged, which stores the choice, refreshes the rows and raises the event. The rows
 * hold no copy of the selection, so it has to be stored before a refresh can show it.
 */
#include "screens/armory/SpecialAmmoCountUI.h"

#include "content/Definitions.h"
#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "content/sprites/UIOrdering.h"
#include "core/text/StringUtils.h"
#include "engine/controls/RectTransform.h"
#include "engine/controls/Selectable.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/armory/ArmoryParts.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "utils/Constants.h"

#include <algorithm>
#include <string>

using LocaliseTextExtensions::SetText;

using ArmoryParts::Show;

void SpecialAmmoCountUINode::Describe(engine::TypeBuilder<SpecialAmmoCountUINode>& type)
{
    type.Field("m_content", &SpecialAmmoCountUINode::m_content)
        .Field("m_bgUnavailable", &SpecialAmmoCountUINode::m_bgUnavailable)
        .Field("m_bgAvailable", &SpecialAmmoCountUINode::m_bgAvailable)
        .Field("m_bgSelected", &SpecialAmmoCountUINode::m_bgSelected)
        .Field("m_lockedUI", &SpecialAmmoCountUINode::m_lockedUI)
        .Field("m_maxNode", &SpecialAmmoCountUINode::m_maxNode)
        .Field("m_icon", &SpecialAmmoCountUINode::m_icon)
        .Field("m_nameText", &SpecialAmmoCountUINode::m_nameText)
        .Field("m_descText", &SpecialAmmoCountUINode::m_descText)
        .Field("m_ammoCountText", &SpecialAmmoCountUINode::m_ammoCountText)
        .Field("m_button", &SpecialAmmoCountUINode::m_button);
}

void SpecialAmmoCountUINode::Init(WeaponClass weaponType, int weaponIndex)
{
    // There are two explosive kinds, and one of them is hidden for any weapon class: a shotgun
    // hides EXPLOSIVE, the other classes hide EXPLOSIVE_SHOTGUN. The row is switched on again here
    // when the class changes back.
    const bool isOtherExplosive =
        m_ammoType == (weaponType == WeaponClass::SHOTGUN ? AmmoType::EXPLOSIVE : AmmoType::EXPLOSIVE_SHOTGUN);
    GetObject()->SetActive(!isOtherExplosive);
    if (isOtherExplosive)
        return;
    const auto& options = GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions;
    const auto option = std::ranges::find_if(
        options, [&](const auto& ammo) { return ammo.m_ammoType == m_ammoType && ammo.m_weaponClass == weaponType; });
    // A definition without unlock criteria hides the content. A kind with no definition for this
    // class is not hidden, since the test needs an entry that was found.
    const bool neverUnlocks = option != options.end() && !option->UnlockCriteria();
    Show(m_content, !neverUnlocks);
    if (neverUnlocks)
        return;

    SetText(m_nameText, SpecialAmmoHelpers::GetAmmoTypeStringTableKey(m_ammoType));
    // The key is made from the number of the enum value, so renumbering AmmoType would pick other
    // descriptions.
    SetText(m_descText, StringUtils::Format(Constants::SpecialAmmoDescKeyFormat, static_cast<int>(m_ammoType)));
    Show(m_lockedUI, false);
    if (m_lockedUI)
        Show(m_ammoCountText, true);
    const int stock = SpecialAmmoHelpers::GetAmmoCount(weaponType, m_ammoType);
    // A row with a button is a choice and gets backgrounds and a worded count; one without shows
    // the bare number.
    if (m_button)
        ShowChoice(stock, weaponIndex);
    else
        SetText(m_ammoCountText, std::to_string(stock));
    Show(m_maxNode, stock >= Constants::MaxSpecialAmmo);
    if (m_icon)
        m_icon->SetSprite(SpecialAmmoHelpers::GetSpecialAmmoSprite(weaponType, m_ammoType, stock > 0, false));
}

// Switches on one of the three backgrounds: selected, available or unavailable. A stock of 0 is
// unavailable even if that kind is still stored as the selection. The count reads "1" over "BOX",
// but "0" or "2" over "BOXES".
void SpecialAmmoCountUINode::ShowChoice(int stock, int weaponIndex) const
{
    const bool usable = m_lockedUI && stock > 0;
    const bool selected = usable && SpecialAmmoHelpers::GetSelectedAmmo(weaponIndex, false) == m_ammoType;
    Show(m_bgSelected, selected);
    Show(m_bgAvailable, usable && !selected);
    Show(m_bgUnavailable, !usable);
    m_button->SetEnabled(usable);
    const std::string boxes = std::to_string(stock) + (stock == 1 ? "\nBOX" : "\nBOXES");
    if (m_lockedUI)
        SetText(m_ammoCountText,
                stock >= Constants::MaxSpecialAmmo ? "<color=#ff0000ff>MAX!\n" + boxes + "</color>" : boxes);
}

void SpecialAmmoCountUI::Describe(engine::TypeBuilder<SpecialAmmoCountUI>& type)
{
    type.Field("m_ammoCountItemTemplate", &SpecialAmmoCountUI::m_ammoCountItemTemplate)
        .Field("m_getMoreUITemplate", &SpecialAmmoCountUI::m_getMoreUITemplate)
        .Field("m_scrollListRectTransform", &SpecialAmmoCountUI::m_scrollListRectTransform);
}

void SpecialAmmoCountUI::OnCreate()
{
    float height = 0.0f;
    // Moves a row down by the height used so far and grows the list to fit. With rows 100 high,
    // the first moves by 0, the second by 100, and the list ends up 200 high.
    const auto stack = [&](const engine::SceneObject& row, bool takesRoom) {
        if (!m_scrollListRectTransform)
            return;
        auto& rect = *row.GetComponent<engine::RectTransform>();
        rect.SetPositionY(rect.AnchoredPosition().y - height);
        height += takesRoom ? rect.SizeDelta().y : 0.0f;
        m_scrollListRectTransform->SetSize(engine::Axis::Vertical, height);
    };
    for (const AmmoType type : Utils::GetUIOrdering()->m_ammoOrder)
    {
        SpecialAmmoCountUINode& row = *engine::Instantiate(*m_ammoCountItemTemplate, GetObject());
        m_ammoCountItems.push_back(&row);
        // Has to be set before the row's Init, which compares it with the weapon class and looks
        // up the stock by it.
        row.m_ammoType = type;
        if (row.Button())
            row.Button()->OnClick().AddListener(this,
                                                [this, type](const engine::Argument&) { SelectionChanged(type); });
        // Whatever follows EXPLOSIVE in the order lands on top of it, so EXPLOSIVE_SHOTGUN has to
        // come next; Init hides one of the two.
        stack(*row.GetObject(), type != AmmoType::EXPLOSIVE); // the shotguns' explosive takes the same place
    }
    if (m_getMoreUITemplate)
        stack(*engine::Instantiate(*m_getMoreUITemplate, GetObject()), true);
}

void SpecialAmmoCountUI::Init(::WeaponClass weaponType, int weaponIndex)
{
    m_weaponClass = weaponType;
    m_weaponIndex = weaponIndex;
    RefreshUI();
}

void SpecialAmmoCountUI::RefreshUI() const
{
    for (const auto& row : m_ammoCountItems)
        row->Init(m_weaponClass, m_weaponIndex);
}

void SpecialAmmoCountUI::SelectionChanged(AmmoType type)
{
    // Clicking the selected kind again falls back to STANDARD, and the event then carries
    // STANDARD, not the kind that was clicked.
    if (SpecialAmmoHelpers::GetSelectedAmmo(m_weaponIndex, false) == type)
        type = AmmoType::STANDARD;
    SpecialAmmoHelpers::SetSelectedAmmo(m_weaponClass, m_weaponIndex, type, false);
    RefreshUI();
    OnSelectionChanged.Raise(m_weaponClass, type);
}

/*
 * Fills one section of the weapon list: a title, the ammunition of the class and a card for each
 * weapon it is given. Each card gets the screen, so that its taps go there and not through the
 * section. Init is meant to run once per section, as it appends cards and adds to the height that
 * it finds.
 */
#include "screens/equip/EquipWeaponClassUI.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "screens/armory/SpecialAmmoCountUI.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/layout/SimpleGridLayout.h"

void EquipWeaponClassUI::Describe(engine::TypeBuilder<EquipWeaponClassUI>& type)
{
    type.Field("m_classNameText", &EquipWeaponClassUI::m_classNameText)
        .Field("m_weaponUITemplate", &EquipWeaponClassUI::m_weaponUITemplate)
        .Field("m_weaponContainer", &EquipWeaponClassUI::m_weaponContainer)
        .Field("m_specialAmmoUI", &EquipWeaponClassUI::m_specialAmmoUI);
}

void EquipWeaponClassUI::Init(WeaponClass weaponClass, const Utils::WeaponList& weaponDefinitions,
                              PreRunEquipScreen* equipScreen)
{
    LocaliseTextExtensions::SetText(m_classNameText, base::EnumToText(weaponClass));
    m_specialAmmoUI->Init(weaponClass, -1);
    for (const auto& weapon : weaponDefinitions)
    {
        m_weaponItems.push_back(engine::Instantiate(*m_weaponUITemplate, m_weaponContainer->GetObject()));
        m_weaponItems.back()->Init(*weapon, equipScreen);
    }
    m_weaponContainer->ArrangeChildren();

    // The height set in the scene has to hold the first row. One or two cards add nothing, three
    // or four add one row, five add two. With no cards −1 / 2 rounds to 0, so the section doesn't
    // shrink.
    const int furtherRows = (static_cast<int>(m_weaponItems.size()) - 1) / 2;
    const float rowHeight = m_weaponContainer->CellSize().y + m_weaponContainer->Spacing().y;
    auto& rect = *GetComponent<engine::RectTransform>();
    rect.SetSizeDelta(rect.SizeDelta() + engine::Vector2(0.0f, rowHeight * static_cast<float>(furtherRows)));
}

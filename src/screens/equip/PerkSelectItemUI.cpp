/*
 * Shows one kind of ammunition as a row for the weapon at hand and passes its taps to the screen.
 * Bind comes first and fixes the screen and the kind; Init can then run again for each weapon, and
 * redraws. The row doesn't keep what is selected but asks SpecialAmmoHelpers at each RefreshUI, so
 * after a change the rows need a refresh to move the mark.
 */
#include "screens/equip/PerkSelectItemUI.h"

#include "core/text/StringUtils.h"
#include "engine/controls/Selectable.h"
#include "engine/types/TypeBuilder.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"

void PerkSelectItemUI::Describe(engine::TypeBuilder<PerkSelectItemUI>& type)
{
    type.Field("m_bgUnselected", &PerkSelectItemUI::m_bgUnselected)
        .Field("m_bgSelected", &PerkSelectItemUI::m_bgSelected)
        .Field("m_icon", &PerkSelectItemUI::m_icon)
        .Field("m_nameText", &PerkSelectItemUI::m_nameText)
        .Field("m_descText", &PerkSelectItemUI::m_descText)
        .Field("m_button", &PerkSelectItemUI::m_button)
        .Field("m_eventBonusBadge", &PerkSelectItemUI::m_eventBonusBadge)
        .Method("PerkOnClick", &PerkSelectItemUI::PerkOnClick);
}

engine::Button* PerkSelectItemUI::Button() const
{
    return m_button.get();
}

void PerkSelectItemUI::Bind(PreRunEquipScreen& screen, ::AmmoType ammo)
{
    m_preRunEquipScreen = &screen;
    m_ammoType = ammo;
}

void PerkSelectItemUI::Init(::WeaponClass weaponClass, int weaponIndex)
{
    m_weaponClass = weaponClass;
    m_weaponIndex = weaponIndex;
    RefreshUI();
}

void PerkSelectItemUI::RefreshUI()
{
    const bool isSpecial = m_ammoType != ::AmmoType::STANDARD;
    // Until Init gives a class it is NONE, and the row hides. STANDARD skips the question of the
    // lock, so each real class has its row for none.
    const bool isOffered = m_weaponClass != ::WeaponClass::NONE &&
                           (!isSpecial || SpecialAmmoHelpers::IsAmmoUnlocked(m_ammoType, m_weaponClass));
    // The row switches its own object, so one that is hidden relies on a call from outside to come
    // back.
    GetObject()->SetActive(isOffered);
    // A row without an icon is only shown or hidden; the rest of its looks stays as it was set up.
    if (!isOffered || !m_icon)
        return;

    LocaliseTextExtensions::SetText(m_nameText,
                                    isSpecial ? SpecialAmmoHelpers::GetAmmoTypeStringTableKey(m_ammoType) : "None");
    if (m_descText)
        m_descText->GetObject()->SetActive(isSpecial);
    if (isSpecial)
        LocaliseTextExtensions::SetText(
            m_descText, StringUtils::Format(Constants::SpecialAmmoDescKeyFormat, static_cast<int>(m_ammoType)));
    // Both backgrounds follow this one comparison, so exactly one of them is on.
    const bool isSelected = SpecialAmmoHelpers::GetSelectedAmmo(m_weaponIndex, false) == m_ammoType;
    m_bgSelected->SetActive(isSelected);
    m_bgUnselected->SetActive(!isSelected);
    m_button->SetEnabled(true);
    m_icon->SetSprite(SpecialAmmoHelpers::GetSpecialAmmoSprite(m_weaponClass, m_ammoType, true, false));
    m_eventBonusBadge.Initialise(m_ammoType);
}

void PerkSelectItemUI::PerkOnClick()
{
    m_preRunEquipScreen->PerkOnClick(*this);
}

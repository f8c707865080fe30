/*
 * Mirrors one squad ability onto a button. Init hands the ability over; from then on each update
 * reads its state again and sets the button, the fill and the two looks, so no copy of that state
 * can grow old. Before Init, refreshing and pressing do nothing.
 */
#include "ui/hud/HUDAbilityButton.h"

#include "companions/abilities/SquadAbility.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/types/TypeBuilder.h"

void HUDAbilityButton::Describe(engine::TypeBuilder<HUDAbilityButton>& type)
{
    type.Field("m_button", &HUDAbilityButton::m_button)
        .Field("m_animator", &HUDAbilityButton::m_animator)
        .Field("m_cooldownImage", &HUDAbilityButton::m_cooldownImage)
        .Field("m_readyLook", &HUDAbilityButton::m_readyLook)
        .Field("m_workingLook", &HUDAbilityButton::m_workingLook)
        .Method("OnButtonPressed", &HUDAbilityButton::OnButtonPressed);
}

void HUDAbilityButton::Init(SquadAbility& ability)
{
    m_ability = &ability;
    Refresh();
}

void HUDAbilityButton::Refresh() const
{
    if (!m_ability)
        return;
    // Both have to hold: an ability that is ready but blocked leaves the button without
    // interaction.
    const bool usable = m_ability->IsReady() && !m_ability->IsActivationBlocked();
    m_button->SetInteractable(usable);
    m_cooldownImage->SetFillAmount(m_ability->CooldownPortionDone());
    // The two looks are optional; the button and the cooldown image must be set.
    if (m_readyLook)
        m_readyLook->SetActive(usable);
    if (m_workingLook)
        m_workingLook->SetActive(m_ability->IsActive());
}

void HUDAbilityButton::OnButtonPressed()
{
    if (m_ability && (m_ability->IsReady() || !m_ability->IsActivationBlocked()))
        m_ability->Trigger();
}

/*
 * Turns a weapon or an ammunition into a multiplier and shows it as a badge. Both Initialise
 * overloads look the number up in the event's progress during an event run and otherwise pass 1,
 * which Show treats as no bonus.
 */
#include "screens/events/EventBonusUIBadge.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "screens/equip/Loadout.h"
#include "text/LocaliseTextExtensions.h"

void EventBonusUIBadge::Describe(engine::TypeBuilder<EventBonusUIBadge>& type)
{
    type.Field("m_eventBonusValue", &EventBonusUIBadge::m_eventBonusValue)
        .Field("m_eventBonusText", &EventBonusUIBadge::m_eventBonusText);
}

void EventBonusUIBadge::Initialise(const WeaponDefinition* weapon) const
{
    // Without a weapon there is nothing to look up, so the neutral 1 hides the badge.
    const bool counts = weapon && Loadout::IsEventRun();
    Show(counts ? Game::Events().EventProgress().GetMultiplierForWeapon(*weapon).multiplier : 1.0f);
}

void EventBonusUIBadge::Initialise(AmmoType ammo) const
{
    Show(Loadout::IsEventRun() ? Game::Events().EventProgress().GetMultiplierForAmmo(ammo).multiplier : 1.0f);
}

bool EventBonusUIBadge::IsDataMissing() const
{
    if (m_eventBonusValue && m_eventBonusText)
        return false;
    if (m_eventBonusValue)
        m_eventBonusValue->SetActive(false);
    if (m_eventBonusText)
        m_eventBonusText->GetObject()->SetActive(false);
    return true;
}

std::string EventBonusUIBadge::MultiplierText(float multiplier)
{
    return base::Format("{0}x", multiplier);
}

void EventBonusUIBadge::Show(float multiplier) const
{
    if (IsDataMissing())
        return;
    LocaliseTextExtensions::SetText(m_eventBonusText, MultiplierText(multiplier));
    // A multiplier of exactly 1 hides the badge, while 1.5 shows it with "1.5x".
    m_eventBonusValue->SetActive(multiplier > 1.0f);
}

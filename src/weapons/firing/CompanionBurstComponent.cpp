/*
 * Counts the shots of one attack and holds the trigger back once the count reaches m_shotsToKill.
 * The first shot starts a timer, and OnUpdate clears the count when it runs out.
 */
#include "weapons/firing/CompanionBurstComponent.h"

#include "companions/CompanionWeaponBehaviour.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

void CompanionBurstComponent::Describe(engine::TypeBuilder<CompanionBurstComponent>& type)
{
    type.Field("m_interval", &CompanionBurstComponent::m_interval);
}

void CompanionBurstComponent::WeaponAction(bool)
{
    // Later shots leave the timer alone, so they do not put off the next attack.
    if (m_shotsFired++ == 0)
        m_intervalTimer = m_interval;
}

bool CompanionBurstComponent::CanTriggerWeapon(bool)
{
    // The first test lets one shot through even if m_shotsToKill is 0.
    return m_shotsFired == 0 || m_shotsFired < m_companionWeapon->Companion->HumanCompanionBaseData().m_shotsToKill;
}

void CompanionBurstComponent::OnUpdate()
{
    if (Utils::UpdateTimer(m_intervalTimer, engine::Time::Delta()))
        m_shotsFired = 0;
}

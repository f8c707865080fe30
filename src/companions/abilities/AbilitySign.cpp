/*
 * Switches a companion's sign on and off at each update, by asking the level squad's abilities
 * whether one is at work.
 */
#include "companions/abilities/AbilitySign.h"

#include "companions/abilities/AbilityActors.h"
#include "companions/abilities/SquadAbility.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

void AbilitySign::Describe(engine::TypeBuilder<AbilitySign>& type)
{
    type.Field("m_sign", &AbilitySign::m_sign);
}

void AbilitySign::OnUpdate()
{
    const Squad* squad = AbilityActors::LevelSquad();
    // Without a squad the sign is off. Abilities for soldiers, or without a button, do not count.
    m_sign->SetActive(squad && std::ranges::any_of(squad->Abilities, [](const OwnedAbility& ability) {
                          return ability->IsActive() && !ability->IsForSoldiers() &&
                                 ability->AbilityData().m_isHandledByPlayer;
                      }));
}

/*
 * Picks the armed members out of a squad and gives them shared orders. Among keeps the members'
 * order and drops null entries along with other kinds, as the cast yields null for both.
 */
#include "companions/abilities/SquadSoldiers.h"

#include "companions/abilities/AbilityActors.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"

std::vector<HumanCompanionBehaviour*> SquadSoldiers::Among(const std::vector<engine::Ref<CompanionBehaviour>>& members)
{
    std::vector<HumanCompanionBehaviour*> soldiers;
    for (const auto& member : members)
        if (auto* soldier = dynamic_cast<HumanCompanionBehaviour*>(member.get()))
            soldiers.push_back(soldier);
    return soldiers;
}

void SquadSoldiers::GiveFireCommand()
{
    Audio::PlaySoundEvent(Audio::PlayerSquadFireCommand, GameContext::Instance()->PlayerMovement->GetObject());
}

// Asks the level's squad afresh instead of keeping a list, and needs that squad to exist. Clearing
// the override returns the attack radius to the soldier's own.
void SquadSoldiers::CeaseFire()
{
    for (HumanCompanionBehaviour* soldier : Among(AbilityActors::LevelSquad()->Companions))
    {
        soldier->SetConcentratedFireMode(false);
        soldier->SetAttackRadiusOverride(std::nullopt);
    }
}

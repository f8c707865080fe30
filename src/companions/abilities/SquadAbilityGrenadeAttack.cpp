/*
 * Makes the soldiers of the squad throw grenades, with a throw force worked out for each throw.
 * Apply picks the soldiers out of SquadMembers through SquadSoldiers::Among, then adds up the base
 * vector, a random variance and an offset whose sign depends on where the player is. Describe
 * names the three tuning vectors, and Create builds the ability around them.
 */
#include "companions/abilities/SquadAbilityGrenadeAttack.h"

#include "companions/abilities/SquadSoldiers.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"
#include "utils/random/RNGUtils.h"

void SquadAbilityDataGrenadeAttack::Describe(engine::TypeBuilder<SquadAbilityDataGrenadeAttack>& type)
{
    type.Field("m_forceThrowVector", &SquadAbilityDataGrenadeAttack::m_forceThrowVector)
        .Field("m_forceThrowVariance", &SquadAbilityDataGrenadeAttack::m_forceThrowVariance)
        .Field("m_offsetRelativeToPlayer", &SquadAbilityDataGrenadeAttack::m_offsetRelativeToPlayer);
}

OwnedAbility SquadAbilityDataGrenadeAttack::Create()
{
    return MakeAbility<SquadAbilityGrenadeAttack>(*this);
}

void SquadAbilityGrenadeAttack::Apply()
{
    const auto& data = static_cast<const SquadAbilityDataGrenadeAttack&>(AbilityData());
    const float playerX = GameContext::Instance()->PlayerMovement->Transform().Position().x;
    for (HumanCompanionBehaviour* soldier : SquadSoldiers::Among(SquadMembers))
    {
        // Whole numbers exclude the upper bound, so the variance is either subtracted in full or
        // left out; it is never added.
        const auto variance = static_cast<float>(RNGUtils::Range(-1, 1)); // −1 or 0
        const float side = playerX >= soldier->Transform().Position().x ? 1.0f : -1.0f;
        soldier->ThrowGrenade(data.m_forceThrowVector + data.m_forceThrowVariance * variance +
                              data.m_offsetRelativeToPlayer * side);
    }
}

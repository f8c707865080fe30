/*
 * Makes the soldiers fire into a box far ahead of the player for a limited time. Apply replaces
 * each soldier's search for targets, along with its radius and delays, and CoWaitToStop ends all
 * of it through SquadSoldiers::CeaseFire once the duration is over.
 */
#include "companions/abilities/SquadAbilityConcentrateFire.h"

#include "companions/abilities/SquadSoldiers.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"
#include "utils/random/RNGUtils.h"
#include "zombies/ZombieManager.h"

using engine::SceneObject;

void SquadAbilityDataConcentrateFire::Describe(engine::TypeBuilder<SquadAbilityDataConcentrateFire>& type)
{
    type.Field("m_boxTargeterData", &SquadAbilityDataConcentrateFire::m_boxTargeterData)
        .Field("m_zTargetingOffset", &SquadAbilityDataConcentrateFire::m_zTargetingOffset)
        .Field("m_targetingBoxDepth", &SquadAbilityDataConcentrateFire::m_targetingBoxDepth)
        .Field("m_attackCooldown", &SquadAbilityDataConcentrateFire::m_attackCooldown)
        .Field("m_activationDelayMax", &SquadAbilityDataConcentrateFire::m_activationDelayMax)
        .Field("m_burstFireDelay", &SquadAbilityDataConcentrateFire::m_burstFireDelay);
}

OwnedAbility SquadAbilityDataConcentrateFire::Create()
{
    return MakeAbility<SquadAbilityConcentrateFire>(*this);
}

void SquadAbilityConcentrateFire::Apply()
{
    SquadSoldiers::GiveFireCommand();
    // The soldiers go on calling the search after Apply has returned, so it captures this Ref by
    // value and no local by reference.
    const engine::Ref data = &static_cast<const SquadAbilityDataConcentrateFire&>(AbilityData());
    const auto findTargets = [data](const SceneObject& soldier) {
        const auto game = GameContext::Instance();
        const BoxTargeterData& box = data->m_boxTargeterData;
        // The box is placed at the player but turned the way the asking soldier faces. By default
        // it covers 15 to 40 metres in that direction.
        return game->ZombieManager->GetZombiesInBox(game->PlayerMovement->Transform().Position(),
                                                    engine::Quaternion::LookRotation(soldier.Transform().Forward()),
                                                    box.m_targetsBoxWidth, data->m_targetingBoxDepth,
                                                    data->m_zTargetingOffset, box.m_targetsBoxHeight,
                                                    box.m_targetsInnerBoxWidth, false);
    };
    for (HumanCompanionBehaviour* soldier : SquadSoldiers::Among(SquadMembers))
    {
        soldier->SetConcentratedFireMode(true);
        // The far end of the box serves as the radius too, so a change of m_targetingBoxDepth
        // moves both.
        soldier->SetAttackRadiusOverride(data->m_targetingBoxDepth);
        soldier->SetBurstFireDelay(data->m_burstFireDelay);
        soldier->SetZombieSelectOverride(findTargets);
        // The first delay is drawn for each soldier separately: a draw of 0.5 with a maximum of 1
        // second gives half a second. The second value is the same for all.
        soldier->SetAttackDelays(data->m_activationDelayMax * RNGUtils::RandomValue(), data->m_attackCooldown);
    }
}

engine::Routine SquadAbilityConcentrateFire::CoWaitToStop()
{
    // Duration is asked for in each frame, and the frame in which the time exactly equals it still
    // belongs to the ability.
    while (TimeSinceUse() <= Duration())
        co_await engine::NextFrame();
    Finish();
    SquadSoldiers::CeaseFire();
}

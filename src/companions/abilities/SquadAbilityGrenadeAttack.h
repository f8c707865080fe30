#pragma once

#include "companions/abilities/SquadAbility.h"
#include "engine/maths/Vector.h"

/// Forces on top of the throw's own.
class SquadAbilityDataGrenadeAttack : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityDataGrenadeAttack, SquadAbilityData)

public:
    OwnedAbility Create() override;

    engine::Vector3 m_forceThrowVector;
    engine::Vector3 m_forceThrowVariance;     // taken off every other throw
    engine::Vector3 m_offsetRelativeToPlayer; // towards the player's side of the soldier
};

/// Every soldier throws a grenade.
class SquadAbilityGrenadeAttack : public SquadAbility
{
public:
    explicit SquadAbilityGrenadeAttack(SquadAbilityDataGrenadeAttack& data) : SquadAbility(data) {}

    bool IsForSoldiers() const override { return true; }

protected:
    void Apply() override;
};

#pragma once

#include "companions/abilities/SquadAbility.h"
#include "engine/maths/Vector.h"
#include "weapons/targeting/TargeterData.h"

/// Metres and seconds.
class SquadAbilityDataConcentrateFire : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityDataConcentrateFire, SquadAbilityData)

public:
    OwnedAbility Create() override;

    BoxTargeterData m_boxTargeterData;
    float m_zTargetingOffset = 15.0f;  // ahead of the player, where the box begins
    float m_targetingBoxDepth = 40.0f; // and where it ends
    float m_attackCooldown = 0.5f;     // after a target's end: then they take the next one wherever they are
    float m_activationDelayMax = 1.0f; // they do not all begin at once
    float m_burstFireDelay = 0.3f;
};

/// The soldiers of the squad shoot at everything far ahead, and stop for nothing.
class SquadAbilityConcentrateFire : public SquadAbility
{
public:
    explicit SquadAbilityConcentrateFire(SquadAbilityDataConcentrateFire& data) : SquadAbility(data) {}

    bool IsForSoldiers() const override { return true; }

protected:
    void Apply() override;
    engine::Routine CoWaitToStop() override;
};

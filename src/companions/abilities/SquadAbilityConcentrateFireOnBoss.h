#pragma once

#include "companions/abilities/SquadAbility.h"

class SquadAbilityDataConcentrateFireOnBoss : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityDataConcentrateFireOnBoss, SquadAbilityData)

public:
    OwnedAbility Create() override;

    float m_maxDelayOnAttack = 1.0f; // seconds in which new shots begin
};

/// The soldiers of the squad fire at a boss who can be hurt. It stands still until the last of them has fired.
class SquadAbilityConcentrateFireOnBoss : public SquadAbility
{
public:
    explicit SquadAbilityConcentrateFireOnBoss(SquadAbilityDataConcentrateFireOnBoss& data) : SquadAbility(data) {}

    bool IsForSoldiers() const override { return true; }
    bool IsActivationBlocked() const override;
    void SetActivationBlocked(bool) override {} // the boss decides
    bool Trigger() override;

protected:
    void Apply() override;
    engine::Routine CoWaitToStop() override;

private:
    bool AreCompanionsFiring() const;
};

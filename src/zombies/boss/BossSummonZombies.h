#pragma once

#include "zombies/boss/BossAbility.h"
#include "zombies/boss/ValueBasedOnHealth.h"

/// For a while other zombies come than the level has.
class BossSummonZombies final : public BossAbility
{
    ENGINE_TYPE(BossSummonZombies, BossAbility)

public:
    float Duration() const override { return m_duration.Value() + BossAbility::Duration(); }
    void CastAbility() override { StartRoutine(Summon()); }

private:
    engine::Routine Summon();

    ValueBasedOnHealthFloat m_duration; // seconds
    ValueBasedOnHealthZombies m_override;
};

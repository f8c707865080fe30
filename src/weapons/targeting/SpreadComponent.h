#pragma once

#include "weapons/WeaponComponent.h"

struct SpreadData : WeaponComponentData
{
    ENGINE_RECORD(SpreadData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    int m_spreadTargets = -1; // bullets go to one of so many places, empty ones included; −1: none is empty
};

/// Scatters the bullets of a burst: only the first of a pull is sure to hit.
class SpreadComponent : public WeaponComponent
{
    ENGINE_TYPE(SpreadComponent, WeaponComponent)

public:
    bool GetTargetsToDamageWithShot(WeaponTargets& targets) override;

private:
    SpreadData DefaultData; // of the model: levels have none
};

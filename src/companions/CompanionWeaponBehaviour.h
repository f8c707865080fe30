#pragma once

#include "base/StandIn.h"
#include "weapons/WeaponComponent.h"

class CompanionBehaviour;

/// The weapon of a soldier, made of the same components as the player's.
STAND_IN class CompanionWeaponBehaviour : public engine::Component
{
    ENGINE_TYPE_PLAIN(CompanionWeaponBehaviour, engine::Component)

public:
    engine::Ref<CompanionBehaviour> Companion; // who carries it
    WeaponTargets CurrentTargets;              // of the next shot
};

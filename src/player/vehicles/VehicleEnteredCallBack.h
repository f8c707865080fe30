#pragma once

#include "engine/animation/StateBehaviour.h"

/// On the state in which the player climbs into a vehicle: tells when they sit.
class VehicleEnteredCallBack final : public engine::StateBehaviour
{
    ENGINE_TYPE_PLAIN(VehicleEnteredCallBack, engine::StateBehaviour)

public:
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;
};

#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// The buttons for what companions can do. There are none yet.
STAND_IN class SquadAbilityHUDButtons : public engine::Component
{
    ENGINE_TYPE_PLAIN(SquadAbilityHUDButtons, engine::Component)

public:
    /// For the companions of this run.
    void InitSquadUI() {}
    void SetAbilityButtonsState(bool) {}
    int ButtonCount() const { return 0; }
    void PressButton(int) {}
};

#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

/// On the model of a weapon that the armory puts together: passes on what its clip says to a popup that does not know
/// the model.
class WeaponBuildAnimEvents : public engine::Component
{
    ENGINE_TYPE(WeaponBuildAnimEvents, engine::Component)

public:
    /// The weapon is whole enough for the player to go on.
    static inline engine::Event<> ReEnableButtons;

    void ReEnableButtonsFunction() { ReEnableButtons.Raise(); }
};

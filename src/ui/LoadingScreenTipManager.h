#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Sprite;
}

/// Chooses the tip of the loading screen. There are none yet.
STAND_IN class LoadingScreenTipManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(LoadingScreenTipManager, engine::Component)

public:
    /// Once there is a profile to choose by.
    void Initialise() {}
    void ForceChangePhase(const std::string&) {}

    // Text keys and pictures of the present tip
    std::string CurrentTipKey() const { return ""; }
    std::string CurrentTipTitle() const { return ""; }
    const engine::Sprite* CurrentTipImageSprite() const { return nullptr; }
    const engine::Sprite* CurrentTipIconSprite() const { return nullptr; }

    engine::Event<> OnTipRefresh;
};

#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

class ZombieAnimationSet;

/// What players see of their run. It shows nothing yet, and cannot end the run.
STAND_IN class UIHUD : public engine::Component
{
    ENGINE_TYPE_PLAIN(UIHUD, engine::Component)

public:
    bool IsPaused() const { return false; }
    /// As the pause button does, where there is one.
    void AttemptToPause() {}

    /// The killer's animations choose how the picture fades.
    void ShowGameOver([[maybe_unused]] bool show, [[maybe_unused]] bool skipFade = false,
                      const ZombieAnimationSet* = nullptr, [[maybe_unused]] int deathIndex = -1)
    {}

    void ShowPauseButton([[maybe_unused]] bool show) {}
    void ShowWeaponSwapButton([[maybe_unused]] bool show) {}
    void ShowWeaponAbilityButton([[maybe_unused]] bool show) {}
    void SetGrenadeIconsEnabled([[maybe_unused]] bool enabled) {}
    /// Those of one hand; the other's vanish.
    void ShowRightHandInputButtons([[maybe_unused]] bool showRightHandButtons) {}

    engine::Ref<engine::SceneObject> m_skipDeathButton;
};

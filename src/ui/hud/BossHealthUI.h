#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Animator;
class SpriteImage;
} // namespace engine

/// How much life the boss has left, as a share from 0 to 1. The bar lies on the side that the player's buttons leave
/// free; what a hit has just taken stays in sight for a moment.
class BossHealthUI : public engine::Component
{
    ENGINE_TYPE(BossHealthUI, engine::Component)

public:
    /// There is a boss, and it is well.
    void Activate();
    void SetHealth(float share);
    void SetSide(bool left);
    void UpdateBars(bool animate);

private:
    struct BossHealthBar
    {
        ENGINE_RECORD(BossHealthBar)

        engine::Ref<engine::SceneObject> BaseNode;
        engine::Ref<engine::SpriteImage> Bar;
        engine::Ref<engine::SpriteImage> BackingBar;
        engine::Ref<engine::Animator> Animator;
    };

    engine::Routine FollowHit(engine::Ref<engine::SpriteImage> backing, engine::Ref<engine::Animator> animator);

    BossHealthBar m_leftBar;
    BossHealthBar m_rightBar;
    float m_barUpdateDuration = 0.5f; // seconds
    float m_barFlashDuration = 0.5f;  // seconds
    bool m_left = true;
    float m_currentValue = 1.0f;
    bool activated = false;
    engine::RoutineHandle m_barUpdateCoroutine;
};

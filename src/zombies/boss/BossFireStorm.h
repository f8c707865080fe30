#pragma once

#include "game/pools/GameObjectPool.h"
#include "zombies/boss/BossAbility.h"

/// Lets fire fall on the road, one ball after the other.
class BossFireStorm final : public BossAbility
{
    ENGINE_TYPE(BossFireStorm, BossAbility)

public:
    void CastAbility() override { StartRoutine(Storm()); }

protected:
    void OnCreate() override;
    void OnDestroy() override { m_fireballs.Destroy(); }

private:
    engine::Routine Storm();
    void DropFireball();

    GameObjectPool m_fireballs;
    int m_numBallsToSpawn = 5;
    float m_xVarience = 5.0f;        // metres, the width of the strip that they fall on
    float m_zAdditon = 0.0f;         // metres behind the boss, as the player sees it
    float m_timeBetweenBalls = 2.0f; // seconds
    engine::Ref<engine::Animator> m_animator;
};

/// A place where fire falls: a warning first, then the fire, as the player comes near.
class FireBall final : public engine::Component
{
    ENGINE_TYPE(FireBall, engine::Component)

protected:
    void OnEnable() override { Show(true, false); }
    void OnUpdate() override;
    void OnDisable() override { Show(false, false); }

private:
    void Show(bool warning, bool damage) const;

    engine::Ref<engine::SceneObject> m_warning;
    engine::Ref<engine::SceneObject> m_damage;
    float m_distance = 10.0f; // metres
};

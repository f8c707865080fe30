#pragma once

#include "engine/maths/Random.h"
#include "engine/objects/Objects.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Layers.h"
#include "support/HeldKeys.h"
#include "support/SteppedGame.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <span>

/// Has a road to themselves: strolls from one side of it to the other, looks six metres ahead, and turns away from what
/// stands there. Nothing may end such a run.
class StrollingPlayer
{
public:
    /// With a side, they hold the key for the left (−1) or right (1) for two seconds first, and run straight on for two
    /// more, without a look.
    explicit StrollingPlayer(int side = 0)
        : m_blindFor(side == 0 ? 0.0f : 4.0f),
          m_aim(side == 0 ? std::copysign(1.0f, engine::Random::Range(-1.0f, 1.0f)) : static_cast<float>(side) * Widest)
    {}

    /// Once a frame.
    void Play()
    {
        const auto game = GameContext::Instance();
        if (!game->WorldManager || !game->ZombieManager || !game->WorldManager->m_loaded)
            return m_keys.LetGo();
        SteppedGame::ClearTheRoad();

        const engine::Vector3 me = game->WorldManager->m_playerPhysics->Transform().Position();
        if (m_blindFor > 0.0f)
        {
            m_blindFor -= engine::Time::Delta();
            m_keys.Hold(m_aim < 0.0f ? engine::Key::A : engine::Key::D, m_blindFor > 2.0f);
            return;
        }
        if (--m_framesToLook < 0)
        {
            m_framesToLook = FramesBetweenLooks;
            m_around = IsFree(me, 0.0f) ? std::nullopt : std::optional(WayAround(me));
        }
        m_framesHeldUp = std::abs(me.x - m_lastX) < 0.01f ? m_framesHeldUp + 1 : 0;
        m_lastX = me.x;
        if (std::abs(m_aim - me.x) < 0.5f || m_framesHeldUp > LongestHold)
        {
            m_aim = std::copysign(engine::Random::Range(1.0f, Widest), -m_aim);
            m_framesHeldUp = 0;
        }
        const float steer = m_around.value_or(m_aim - me.x);
        m_keys.Hold(engine::Key::A, steer < 0.0f);
        m_keys.Hold(engine::Key::D, steer > 0.0f);
    }

private:
    static constexpr float Sight = 6.0f;   // metres
    static constexpr float Widest = 12.0f; // metres from the middle
    static constexpr int FramesBetweenLooks = 2;
    static constexpr int LongestHold = 15; // frames against something that lies along the road

    static bool IsFree(const engine::Vector3& me, float aside)
    {
        constexpr float Shoulders = 0.45f;                                                       // half their width
        constexpr uint32_t Solid = 1u << Constants::LayerProp | 1u << Constants::LayerShootable; // barrels, too
        std::array<engine::PhysicsHit, 16> hits;
        for (const float height : {0.7f, 1.3f})
        {
            const int count = engine::Physics::CastSphere(hits, me + engine::Vector3(aside, height, 0.0f), Shoulders,
                                                          engine::Vector3::Forward(), Sight, Solid);
            if (std::ranges::any_of(std::span(hits).first(static_cast<size_t>(count)),
                                    [](const engine::PhysicsHit& hit) { return !hit.collider->IsTrigger(); }))
                return false;
        }
        return true;
    }
    /// To the side where the nearest gap is. Who has begun to turn to one side goes on.
    float WayAround(const engine::Vector3& me) const
    {
        if (m_around)
            return *m_around;
        const float first = me.x > 0.0f ? -1.0f : 1.0f; // towards the middle
        for (float aside = 0.5f; aside < 8.0f; aside += 0.5f)
            for (const float side : {first * aside, -first * aside})
                if (IsFree(me, side))
                    return side;
        return first;
    }

    HeldKeys m_keys;
    float m_blindFor; // seconds
    float m_aim;      // metres from the middle
    float m_lastX = 0.0f;
    std::optional<float> m_around; // what stands ahead: metres aside
    int m_framesToLook = 0;
    int m_framesHeldUp = 0;
};

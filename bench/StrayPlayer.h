#pragma once

#include "Stages.h"
#include "support/ScriptedPlayer.h"

/// Leaves the road at the start, and never steers again: only shoots whoever is straight ahead.
class StrayPlayer final : public ScriptedPlayer
{
public:
    /// To the left or right; 0 stays on the road.
    explicit StrayPlayer(int side) : m_side(side) {}

    void Play() override
    {
        const auto game = GameContext::Instance();
        if (!game->WorldManager || !game->ZombieManager || !game->WorldManager->m_loaded)
            return LetGo();
        const engine::Vector3 me = game->WorldManager->m_playerPhysics->Transform().Position();
        const bool steers = m_frame++ < FramesAside;
        m_keys.Hold(engine::Key::A, m_side < 0 && steers);
        m_keys.Hold(engine::Key::D, m_side > 0 && steers);
        const std::optional<engine::Vector3> next = NearestAhead(*game->ZombieManager, me);
        Shoot(me, next ? next->z - me.z : 100.0f, next ? next->x - me.x : 0.0f);
    }

private:
    static constexpr int FramesAside = static_cast<int>(4.0f / PhoneFrame); // four seconds

    int m_side;
    int m_frame = 0;
};

/*
 * Swings a lit spot across the way ahead of the player, turns the lamp to it and lays the pool of
 * light there. The swing follows the game's time alone, so searchlights with equal settings move
 * in step. It runs in the late update, after the updates that may move the player.
 */
#include "game/props/Searchlight.h"

#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"

#include <algorithm>
#include <cmath>

using engine::Vector3;

namespace
{
constexpr float LeastFall = 0.32f; // metres for each one ahead
}

void Searchlight::Describe(engine::TypeBuilder<Searchlight>& type)
{
    type.Field("m_lamp", &Searchlight::m_lamp)
        .Field("m_pool", &Searchlight::m_pool)
        .Field("m_swingTime", &Searchlight::m_swingTime)
        .Field("m_swing", &Searchlight::m_swing)
        .Field("m_ahead", &Searchlight::m_ahead);
}

void Searchlight::OnLateUpdate()
{
    const auto& player = GameContext::Instance()->PlayerMovement;
    if (!player)
        return;
    // With 9 seconds and 11 metres: 11 to one side at 2.25 seconds, the middle at 4.5, 11 to the
    // other side at 6.75.
    const float aside = m_swing * std::sin(2.0f * engine::Pi * engine::Time::Game() / m_swingTime);
    const Vector3 lit = player->Transform().Position() + Vector3(aside, 0.0f, m_ahead);
    m_lamp->Transform().LookAt(lit);
    // From far away the light would only graze the ground.
    Vector3 falling = m_lamp->Transform().Forward();
    // Forward has length 1, so a lamp 10 metres up and 100 away gives about −0.1, which becomes
    // −0.32. A steeper −0.6 stays.
    falling.y = std::min(falling.y, -LeastFall);
    m_pool->Transform().SetPositionAndRotation(lit, engine::Quaternion::LookRotation(falling));
}

/*
 * Two components that look for water once after being enabled and then work from the height found.
 * MaintainWaterHeight holds its object at that height, while ActivateOnWaterImpact waits until its
 * object has come down to it and then shows the effect.
 */
#include "graphics/particles/WaterEffects.h"

#include "engine/types/TypeBuilder.h"
#include "game/world/Raycasts.h"

#include <array>
#include <utility>

namespace
{

/// Without water the height stays as it was.
bool FindWaterBelow(const engine::Transform& place, float& height)
{
    constexpr float FromAbove = 2.0f; // metres
    std::array<engine::PhysicsHit, 1> results;
    bool found = false;
    // Starting higher still finds the surface when the place is slightly under it: at 9.5 with
    // water at 10, the ray starts at 11.5.
    const engine::Vector3 point =
        Utils::RaycastToWaterNonAlloc(results, place.Position() + engine::Vector3::Up() * FromAbove, true, found);
    if (found)
        height = point.y;
    return found;
}

void PutAtHeight(engine::Transform& place, float height)
{
    const engine::Vector3 position = place.Position();
    place.SetPosition({position.x, height, position.z});
}

} // namespace

void MaintainWaterHeight::OnEnable()
{
    m_refresh = true;
    PutAtHeight(Transform(), m_waterHeight);
}

void MaintainWaterHeight::OnUpdate()
{
    // One cast for each enabling; after a miss the updates leave the object where it is.
    if (std::exchange(m_refresh, false))
        m_hitWater = FindWaterBelow(Transform(), m_waterHeight);
    if (m_hitWater)
        PutAtHeight(Transform(), m_waterHeight);
}

void ActivateOnWaterImpact::Describe(engine::TypeBuilder<ActivateOnWaterImpact>& type)
{
    type.Field("effectNode", &ActivateOnWaterImpact::effectNode)
        .Field("m_heightLeeway", &ActivateOnWaterImpact::m_heightLeeway);
}

void ActivateOnWaterImpact::OnEnable()
{
    m_currentState = State::Raycasting;
    effectNode->SetActive(false);
}

void ActivateOnWaterImpact::OnUpdate()
{
    // A miss ends in InActive until the next OnEnable. With water at 3 and a leeway of 0.5, the
    // splash comes once the object is below 3.5.
    if (m_currentState == State::Raycasting)
        m_currentState = FindWaterBelow(Transform(), m_waterHeight) ? State::WaitingForWaterImpact : State::InActive;
    else if (m_currentState == State::WaitingForWaterImpact &&
             Transform().Position().y < m_waterHeight + m_heightLeeway)
        Splash();
}

void ActivateOnWaterImpact::Splash()
{
    m_currentState = State::PlayingEffect;
    effectNode->SetActive(true);
    // Detached before it is placed, so that a moving parent no longer carries it along.
    GetObject()->SetParent(nullptr);
    PutAtHeight(Transform(), m_waterHeight);
    Transform().SetRotation(engine::Quaternion::Identity());
}

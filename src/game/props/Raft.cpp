/*
 * Finds the water above the spot where the object was put, and lifts it onto planks if there is
 * any. This happens once after each enabling, in the first update, when the final position is
 * known.
 */
#include "game/props/Raft.h"

#include "engine/types/TypeBuilder.h"
#include "game/world/Raycasts.h"

#include <array>
#include <utility>

using engine::Vector3;

void Raft::Describe(engine::TypeBuilder<Raft>& type)
{
    type.Field("m_planks", &Raft::m_planks).Field("m_freeboard", &Raft::m_freeboard);
}

/// Whoever brings it here moves it only after it was switched on.
void Raft::OnUpdate()
{
    if (!std::exchange(m_isPlaced, true))
        Place();
}

void Raft::Place() const
{
    constexpr float FromAbove = 2.0f; // metres
    // Undoes an earlier lift, so that the ground is measured at the parent's origin.
    Transform().SetLocalPosition(Vector3::Zero());
    const Vector3 ground = Transform().Position();
    std::array<engine::PhysicsHit, 1> buffer;
    bool isOverWater = false;
    const Vector3 water = Utils::RaycastToWaterNonAlloc(buffer, ground + FromAbove * Vector3::Up(), true, isOverWater);
    const bool drifts = isOverWater && water.y > ground.y;
    m_planks->SetActive(drifts);
    // With ground at −0.5, water at 0 and a freeboard of 0.1, the lift is 0.6. It is local, so it
    // equals metres of height under an upright, unscaled parent.
    if (drifts)
        Transform().SetLocalPosition((water.y - ground.y + m_freeboard) * Vector3::Up());
}

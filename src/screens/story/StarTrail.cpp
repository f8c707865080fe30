/*
 * Late in each frame it eases every child toward the one before it, the first toward the object
 * itself. The eased positions are kept in world space in m_places, one per child from the first
 * enabling on. Movement resets the rest time, and rest fades the whole group.
 */
#include "screens/story/StarTrail.h"

#include "engine/controls/Canvas.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>
#include <utility>

void StarTrail::Describe(engine::TypeBuilder<StarTrail>& type)
{
    type.Field("m_lag", &StarTrail::m_lag).Field("m_lingering", &StarTrail::m_lingering);
}

void StarTrail::OnEnable()
{
    if (m_places.empty()) // else it has flown, and only its screen came back
        m_places.assign(GetObject()->Children().size(), Transform().Position());
}

void StarTrail::OnLateUpdate()
{
    const engine::Vector3 position = Transform().LocalPosition();
    const bool hasMoved = !(position == std::exchange(m_position, position));
    if (m_restTime >= m_lingering)
    {
        if (!hasMoved)
            return;
        // All children gather at the new place, or they would streak across from where the last
        // flight ended.
        std::ranges::fill(m_places, Transform().Position()); // a new flight
    }
    m_restTime = hasMoved ? 0.0f : m_restTime + engine::Time::Delta();
    // Full for the first half of m_lingering, then linear: with 0.2, the alpha is 1 until 0.1 s,
    // 0.5 at 0.15 s and 0 at 0.2 s.
    GetComponent<engine::CanvasGroup>()->SetAlpha(std::clamp(2.0f - 2.0f * m_restTime / m_lingering, 0.0f, 1.0f));

    // The exponential makes the lag the same at any frame rate; a fixed share would tighten the
    // trail as frames get shorter.
    const float share = 1.0f - std::exp(-engine::Time::Delta() / m_lag);
    engine::Vector3 ahead = Transform().Position();
    auto place = m_places.begin();
    for (engine::SceneObject* child : GetObject()->Children())
    {
        ahead = *place += (ahead - *place) * share;
        child->Transform().SetPosition(*place++);
    }
}

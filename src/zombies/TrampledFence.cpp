/*
 * Tips over the bays of a fence as zombies reach them. OnEnable gathers the bays and stands them
 * up, OnUpdate finds who is close enough, PushBayAt picks the bay and lets it fall once, and Fall
 * turns it over several frames until it lies on the ground.
 */
#include "zombies/TrampledFence.h"

#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Raycasts.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

using engine::SceneObject;
using engine::Vector3;

void TrampledFence::Describe(engine::TypeBuilder<TrampledFence>& type)
{
    type.Field("m_whole", &TrampledFence::m_whole)
        .Field("m_loose", &TrampledFence::m_loose)
        .Field("m_bayLength", &TrampledFence::m_bayLength);
}

/// It stands again wherever its stretch of road is used next.
void TrampledFence::OnEnable()
{
    m_bays.clear();
    // The search stops at the first missing number, so the names must run without gaps. Bay n has
    // to cover the local Z from n to n + 1 bay lengths, as PushBayAt counts on it.
    while (SceneObject* bay = m_loose->FindBelowByName("bay" + std::to_string(m_bays.size())))
    {
        bay->Transform().SetLocalEulerAngles(Vector3::Zero());
        m_bays.push_back({bay});
    }
    Show(true);
}

void TrampledFence::Show(bool whole) const
{
    m_whole->SetActive(whole);
    m_loose->SetActive(!whole);
}

void TrampledFence::OnUpdate()
{
    constexpr float Body = 0.35f; // metres around its middle
    constexpr float Ahead = 0.3f; // seconds; rails take a moment to fall
    for (const auto& zombie : Inside())
    {
        const Vector3 place =
            Transform().InverseTransformPoint(zombie->Transform().Position() + zombie->Aside() * Vector3::Right());
        // Whoever crosses at 1 metre per second sets it off from 0.35 + 0.3 = 0.65 metres away.
        if (std::abs(place.x) > Body + Ahead * std::abs(Dot(zombie->Velocity(), Transform().Right())))
            continue;
        // Both shoulders push: at 2.4 metres along bays of 2.5, they are at 2.05 and 2.75, so bays
        // 0 and 1 fall.
        PushBayAt(place.z - Body, place.x);
        PushBayAt(place.z + Body, place.x);
    }
}

void TrampledFence::PushBayAt(float along, float side)
{
    const float index = std::floor(along / m_bayLength);
    if (index < 0.0f || index >= static_cast<float>(m_bays.size()))
        return;
    Bay& bay = m_bays[static_cast<size_t>(index)];
    if (std::exchange(bay.hasFallen, true))
        return;
    Show(false);
    StartRoutine(Fall(*bay.node, side < 0.0f ? -1.0f : 1.0f));
}

engine::Routine TrampledFence::Fall(SceneObject& bay, float side)
{
    constexpr float Duration = 0.5f; // seconds
    // Held as a reference because the bay may be gone by the time the routine goes on.
    const engine::Ref<SceneObject> node = &bay;
    // A positive turn about Z tips the top towards -X, so the bay falls away from the zombie, and
    // the ground is measured on that far side.
    const float lying = side * AngleToGround(bay, -side);
    for (float done = 0.0f; done < 1.0f && node;)
    {
        done = std::min(done + engine::Time::Delta() / Duration, 1.0f);
        // Squared, so it gathers speed: after half the time it has made a quarter of the turn.
        node->Transform().SetLocalEulerAngles({0.0f, 0.0f, lying * done * done});
        co_await engine::NextFrame();
    }
}

/// In degrees; most fences stand on the edge of a ditch.
float TrampledFence::AngleToGround(const SceneObject& bay, float side) const
{
    constexpr float UpperRail = 0.9f, Thickness = 0.07f; // metres
    const Vector3 foot = bay.Transform().Position();
    bool hitGround = false;
    const Vector3 ground =
        Utils::RaycastToGround(foot + side * UpperRail * Transform().Right() + Vector3::Up(), true, hitGround);
    const float rise = hitGround ? ground.y + Thickness - foot.y : 0.0f;
    // On level ground the rise is 0.07, which gives about 86 degrees; ground half a metre lower
    // gives about 116. Without a hit it is 90.
    return 90.0f - std::atan2(rise, UpperRail) * engine::RadiansToDegrees;
}

#include "companions/CompanionForwardCollisionHandler.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/triggers/JumpAcross.h"
#include "game/world/Tags.h"

#include <algorithm>
#include <cmath>

using engine::Time;
using engine::Vector3;

namespace
{

/// What the player would only trip over.
bool IsKneeHigh(const engine::Collider& obstacle)
{
    constexpr float Knee = 0.8f; // metres
    return obstacle.GetObject()->HasTag(Constants::TagGlanceable) && obstacle.Bounds().Size().y < Knee;
}

/// Not what runs along the road: it leaps over that from the side, when it is near enough.
bool LiesAcross(const engine::Collider& obstacle)
{
    const engine::SceneObject& object = *obstacle.GetObject();
    return !object.GetComponent<JumpAcross>() &&
           (object.HasTag(Constants::TagJumpable) || object.HasTag(Constants::TagWeaponCrate) || IsKneeHigh(obstacle));
}

/// How far along the road its middle is at this place across. It may lie aslant, and its length be along either axis.
float MiddleAt(float x, const engine::Collider& obstacle)
{
    const engine::Transform& transform = obstacle.Transform();
    const Vector3 right = transform.Right();
    const Vector3 forward = transform.Forward();
    const Vector3 across = std::abs(right.x) > std::abs(forward.x) ? right : forward;
    return transform.Position().z + (x - transform.Position().x) * across.z / across.x;
}

} // namespace

void CompanionForwardCollisionHandler::Describe(engine::TypeBuilder<CompanionForwardCollisionHandler>& type)
{
    type.Field("m_companionBehaviour", &CompanionForwardCollisionHandler::m_companionBehaviour);
}

void CompanionForwardCollisionHandler::OnTriggerEnter(engine::Collider& other)
{
    if (other.GetObject()->HasTag(Constants::TagZombie))
        m_companionBehaviour->OnZombieCollision(*other.GetObject());
}

void CompanionForwardCollisionHandler::OnTriggerStay(engine::Collider& other)
{
    if (Time::Level() < m_landing || !LiesAcross(other) || !MustLeapNow(other))
        return;
    m_landing = Time::Level() + 2.0f * CompanionBehaviour::TimeToTopOfLeap;
    m_companionBehaviour->OnJumpableCollision();
}

/// It is highest above the middle, and runs past what lies beside its way or hangs above it.
bool CompanionForwardCollisionHandler::MustLeapNow(const engine::Collider& obstacle) const
{
    constexpr float Nearest = 1.6f; // metres; its sphere is soon past what is nearer
    constexpr float Gap = 0.5f;     // metres; it gets through beneath
    const engine::Bounds bounds = obstacle.Bounds();
    const float x = Transform().Position().x;
    const Vector3 place = m_companionBehaviour->Transform().Position();
    const bool runsByItself = m_companionBehaviour->Enabled();
    const float speed = m_companionBehaviour->ForwardSpeed();
    // It may be on its way back. Abilities run it where it looks, and faster than it knows.
    const float heading = std::copysign(1.0f, runsByItself ? speed : Transform().Position().z - place.z);
    const float way = (MiddleAt(x, obstacle) - place.z) * heading;
    const bool isClose = !runsByItself || way < std::max(speed * CompanionBehaviour::TimeToTopOfLeap, Nearest);
    return x > bounds.Min().x && x < bounds.Max().x && bounds.Min().y < place.y + Gap && way > 0.0f && isClose;
}

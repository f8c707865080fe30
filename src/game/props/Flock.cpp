/*
 * Puts birds on landing spots and, once they are scared, flies them off until they are hidden.
 * Land fills m_birds and sets the shared clock m_timeSinceScare to −1, ScareAll starts it at 0,
 * and OnUpdate moves the birds while it runs. A further Land brings the same birds back.
 */
#include "game/props/Flock.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/maths/Random.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::Quaternion;
using engine::Random;
using engine::Vector3;

namespace
{

constexpr float LongestWait = 0.5f; // seconds
constexpr float Climb = 1.5f;       // metres per second, each second

/// Up and along the road, each to its own side.
Vector3 WayOut()
{
    return {Random::Range(-5.0f, 5.0f), Random::Range(2.5f, 4.5f), Random::Range(5.0f, 9.0f)};
}

} // namespace

void Flock::Describe(engine::TypeBuilder<Flock>& type)
{
    type.Field("m_birdPrefab", &Flock::m_birdPrefab)
        .Field("m_landingSpots", &Flock::m_landingSpots)
        .Field("m_flightTime", &Flock::m_flightTime);
}

void Flock::Land(int birds)
{
    // A negative number is cut off before the cast, which would make it huge. With 4 spots,
    // Land(10) gives 4 and Land(-2) gives 0.
    const size_t count = std::min(static_cast<size_t>(std::max(birds, 0)), m_landingSpots.size());
    while (m_birds.size() < count)
        m_birds.push_back({engine::Instantiate(*m_birdPrefab, m_landingSpots[m_birds.size()].get())
                               ->GetComponentInChildren<engine::ClipPlayer>()});
    for (const Bird& bird : m_birds)
    {
        // After a flight the bird is inactive and away from its spot; both are undone here.
        bird.body->GetObject()->SetActive(true);
        bird.body->Transform().SetLocalPosition({});
        bird.body->Transform().SetRotation(Quaternion::Euler(0.0f, Random::Range(0.0f, 360.0f), 0.0f));
        bird.body->Play("sit");
    }
    m_timeSinceScare = -1.0f;
}

void Flock::ScareAll()
{
    // A second scare would draw new velocities and waits in mid-flight.
    if (m_timeSinceScare >= 0.0f)
        return;
    m_timeSinceScare = 0.0f;
    for (Bird& bird : m_birds)
    {
        bird.velocity = WayOut();
        bird.wait = Random::Range(0.0f, LongestWait);
    }
}

void Flock::OnUpdate()
{
    if (m_timeSinceScare < 0.0f)
        return;
    m_timeSinceScare += engine::Time::Delta();
    for (Bird& bird : m_birds)
    {
        if (m_timeSinceScare < bird.wait)
            continue;
        bird.body->Play("fly");
        bird.velocity.y += Climb * engine::Time::Delta();
        engine::Transform& body = bird.body->Transform();
        body.SetPosition(body.Position() + bird.velocity * engine::Time::Delta());
        body.SetRotation(Quaternion::LookRotation(bird.velocity));
        // Counted from the scare, not from the take-off: with 7 seconds, a bird that waited 0.4
        // flies in sight for 6.6.
        bird.body->GetObject()->SetActive(m_timeSinceScare < m_flightTime);
    }
}

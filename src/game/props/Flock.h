#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class ClipPlayer;
}

/// Birds that sit in their places until something scares them away.
class Flock : public engine::Component
{
    ENGINE_TYPE(Flock, engine::Component)

public:
    using Places = std::vector<engine::Ref<engine::SceneObject>>;

    /// One in each place, as far as there are so many. They are there at once.
    void Land(int birds);
    /// Those that are away already mind nothing.
    void ScareAll();

    /// Birds move along with theirs.
    const Places& LandingSpots() const { return m_landingSpots; }

protected:
    void OnUpdate() override;

private:
    struct Bird
    {
        engine::Ref<engine::ClipPlayer> body;
        engine::Vector3 velocity{};
        float wait = 0.0f; // seconds until it flies up
    };

    engine::Ref<engine::SceneObject> m_birdPrefab; // with the clips "sit" and "fly"
    Places m_landingSpots;
    float m_flightTime = 7.0f; // seconds, then nobody sees them any more
    std::vector<Bird> m_birds;
    float m_timeSinceScare = -1.0f; // −1 while they sit
};

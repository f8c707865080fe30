#pragma once

#include "engine/objects/Component.h"

class Vehicle;

/// The other end of a ride: time slows down, the picture turns black, and the player finds themselves on the road.
class VehicleCrashSequence : public engine::Component
{
    ENGINE_TYPE(VehicleCrashSequence, engine::Component)

public:
    void StartCrashSequence();
    void EndMusic();

private:
    /// Seconds of real time.
    struct Course
    {
        float timeSlowTarget;
        float timeSlowDuration;
        float fadeOutDuration;
        float fadeInDelay;
        float fadeInDuration;
    };
    static engine::Routine Crash(engine::Ref<Vehicle> vehicle, Course course);

    engine::Ref<Vehicle> m_vehiclebase;
    float m_timeSlowTarget = 0.5f; // of normal time
    float m_timeSlowDuration = 1.0f;
    float m_fadeOutDuration = 1.0f;
    float m_fadeInDelay = 1.0f;
    float m_fadeInDuration = 1.0f;
};

#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <string_view>
#include <vector>

class UIHUD;

/// A place in which something goes on sounding around the player, such as corn that they push through. On a trigger
/// volume.
class AudioSustainTrigger : public engine::Component
{
    ENGINE_TYPE(AudioSustainTrigger, engine::Component)

public:
    const std::string& EventName() const { return m_eventName; }

protected:
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    void OnDisable() override { Leave(); }

private:
    void Leave();

    std::string m_eventName; // a loop
    engine::Ref<engine::SceneObject> m_playerInside;
};

/// Keeps each of these sounds going while the player is in any of its places, and over short gaps between them.
class AudioSustainTriggerManager : public engine::Component
{
    ENGINE_TYPE(AudioSustainTriggerManager, engine::Component)

public:
    using SceneObject = engine::SceneObject;

    static engine::Ref<AudioSustainTriggerManager> Instance() { return s_instance; }

    void TriggerEnter(std::string_view event, SceneObject& player);
    void TriggerExit(std::string_view event, SceneObject& player);

protected:
    void OnCreate() override { s_instance = this; }
    void OnStart() override;
    void OnUpdate() override;

private:
    struct SustainEventEntry
    {
        std::string m_eventName;
        float m_timeRemaining; // seconds, once no place holds it
        engine::Ref<SceneObject> playSoundOn;
        int counter; // of places that the player is in
    };

    SustainEventEntry* Find(std::string_view event);
    void OnPauseMenuShown(bool shown);

    static inline engine::Ref<AudioSustainTriggerManager> s_instance;

    float m_sustainDuration = 0.5f; // seconds
    engine::Ref<UIHUD> m_hud;
    std::vector<SustainEventEntry> m_sustainedEvents;
};

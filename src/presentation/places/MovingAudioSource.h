#pragma once

#include "engine/objects/Component.h"

#include <string>

/// A sound that goes along with the run: it is always at the last thing of its kind that came into the world.
class MovingAudioSource : public engine::Component
{
    ENGINE_TYPE(MovingAudioSource, engine::Component)

public:
    void SetSound(std::string event, std::string targetTag);

protected:
    void OnStart() override;

private:
    void OnPropActivated(engine::SceneObject& prop);

    std::string m_audioClipName = "SoundFX/"; // an event
    std::string m_targetTag;                  // of the part of a prop that sounds
    bool m_playing = false;
};

/// Brings such a sound into a level.
class MovingAudioSourceSpawner : public engine::Component
{
    ENGINE_TYPE(MovingAudioSourceSpawner, engine::Component)

protected:
    void OnStart() override;

private:
    std::string m_audioClipName = "SoundFX/";
    std::string m_targetTag = "MovingAudioLocator";
};

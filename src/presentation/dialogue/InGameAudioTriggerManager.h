#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/SoundSnapshot.h"

#include <string>

class InGameAudio;
class InGameAudioTrigger;

/// Lets one of a place's lines be said when the player gets there, and turns down all else meanwhile.
class InGameAudioTriggerManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(InGameAudioTriggerManager, engine::Component)

protected:
    void OnStart() override;

private:
    void OnWorldManagerLoaded();
    void OnTrigger(const InGameAudioTrigger& trigger);
    engine::Routine SayInMix(std::string event, engine::Ref<engine::SceneObject> speaker, engine::SoundSnapshot mix);

    engine::Ref<InGameAudio> m_inGameAudio;
};

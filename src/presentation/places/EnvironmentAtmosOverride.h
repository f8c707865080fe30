#pragma once

#include "engine/objects/Component.h"

#include <string>

class InGameAudio;

/// A place with an air of its own, in place of the level's. On a trigger volume.
class EnvironmentAtmosOverride : public engine::Component
{
    ENGINE_TYPE(EnvironmentAtmosOverride, engine::Component)

public:
    const std::string& AudioOverride() const { return m_audioOverride; }

    void TryPlayAtmosAudio();
    void StopAtmosAudio();

protected:
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override { OnTriggerEnter(other); }
    void OnTriggerExit(engine::Collider& other) override;

private:
    void OnWorldManagerLoaded();

    std::string m_audioOverride; // a looping event, of those that the level requires
    bool m_stopOnTriggerExit = true;
    engine::Ref<InGameAudio> m_inGameAudio; // none before the world is there
};

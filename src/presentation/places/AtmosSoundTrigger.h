#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"
#include "presentation/places/AtmosSound.h"

#include <cstdint>

/// A place that makes itself heard when the player gets there. On a trigger volume of the layer "AtmosSound", or worked
/// by clips.
class AtmosSoundTrigger : public engine::Component
{
    ENGINE_TYPE(AtmosSoundTrigger, engine::Component)

public:
    enum class TriggerType : int32_t
    {
        Always,
        Chance, // see AtmosSoundManager
    };
    ENUM_NAMES_IN_CLASS(TriggerType, Always, Chance)
    enum class AudioPlayLocation : int32_t
    {
        PlayOnSelf,
        PlayOnPlayer, // and then it goes on when they leave
    };
    ENUM_NAMES_IN_CLASS(AudioPlayLocation, PlayOnSelf, PlayOnPlayer)

    AtmosSound Sound() const { return m_sound; }
    const engine::SceneObject* PlayLocation() const;

    void TriggerAudioEffect();
    void StopAudioEffect();

protected:
    void OnEnable() override { StopAudioEffect(); }
    void OnDisable() override { StopAudioEffect(); } // the flare of a crate that was taken
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    AtmosSound m_sound = AtmosSound::BirdsFlyingAway;
    TriggerType m_triggerType = TriggerType::Chance;
    bool m_stopOnExitCollider = true;
    AudioPlayLocation m_audioPlayLocation = AudioPlayLocation::PlayOnSelf;
    bool m_ignorePhysics = false; // only clips work it
    engine::Ref<engine::SceneObject> m_collidedWith;
};

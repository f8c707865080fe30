#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/SoundSnapshot.h"

#include <vector>

/// A place with a mix of its own, such as a barn in which the wind is far away. Places may overlap: the one that the
/// player entered last decides. On a trigger volume.
class AudioSnapshotTrigger : public engine::Component
{
    ENGINE_TYPE(AudioSnapshotTrigger, engine::Component)

public:
    /// The player is in none, and outside of all of them it sounds like this.
    static void ResetSnapshotActivationStack(const engine::SoundSnapshot& defaultSnapshot);

protected:
    void OnStart() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    bool IsRefused() const;
    bool IsActive() const;
    void Enter();
    /// To the place in which the player still is, else to the open.
    void MoveToRemaining() const;
    void OnIntroCutsceneStarted() { s_introCutsceneStarted = true; }
    void OnOutroCutsceneStarted();

    static inline engine::SoundSnapshot s_defaultSnapshot;
    static inline std::vector<engine::Ref<AudioSnapshotTrigger>> s_activationStack; // entered last at the end
    static inline bool s_introCutsceneStarted = false;                              // in this run

    engine::SoundSnapshot m_entrySnapshot;
    float m_transitionTime = 2.0f;           // seconds
    bool m_dontApplyToIntroCutscene = false; // nor before it
    bool m_dontApplyToOutroCutscene = false; // nor to any other
};

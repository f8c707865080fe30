#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"

#include <cstdint>
#include <string_view>
#include <vector>

/// Lets the squad speak now and then: of nothing in particular, when it attacks, when the player stumbles or dies, and
/// at certain places. Never too often, and never two at once.
class InGameDialogueManager : public engine::Component
{
    ENGINE_TYPE(InGameDialogueManager, engine::Component)

public:
    enum class AudioType : int32_t
    {
        General,
        Combat,
        Death,
        Stumble,
    };
    ENUM_NAMES_IN_CLASS(AudioType, General, Combat, Death, Stumble)

    /// Keeps lines apart. Seconds.
    struct Timer
    {
        ENGINE_RECORD(Timer)

        void Reset();
        void Process();
        bool TimerActive() const { return Utils::IsTimerRunning(m_currentTime); }

        float m_duration = 10.0f;
        float m_variance = 0.0f; // more or less
        float m_currentTime = 0.0f;
    };

    struct DialogueDefintion
    {
        ENGINE_RECORD(DialogueDefintion)

        AudioType Type = AudioType::General;
        InGameDialogueManager::Timer Timer; // between two lines of this kind
        bool Enabled = true;
    };

    // They tell whether the line was spoken.
    bool PlayAudioEvent(AudioType type);
    bool PlayAudioEvent(std::string_view id);

    /// The first of this kind; none when it is never spoken.
    DialogueDefintion* GetDialogueDefintion(AudioType type);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    Timer m_dialogTimer; // between any two lines
    std::vector<DialogueDefintion> m_dialogueDefintions;
};

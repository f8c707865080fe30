#pragma once

#include "base/Enum.h"
#include "content/companions/CompanionName.h"
#include "engine/sound/SoundSnapshot.h"
#include "utils/random/WeightedOption.h"

#include <cstdint>
#include <string>
#include <vector>

/// A line that somebody may say.
class InGameAudioTriggerDefinition : public WeightedOption
{
    ENGINE_RECORD(InGameAudioTriggerDefinition, WeightedOption)

public:
    enum class Mode : int32_t
    {
        Player,
        Companion,
    };
    ENUM_NAMES_IN_CLASS(Mode, Player, Companion)

    std::string m_audioEvent;
    Mode m_playMode = Mode::Player;
    CompanionName m_companion = CompanionName::None; // who says it, when it is not the player
};

/// What is said at a place of the level, one line of several, and how all else sounds meanwhile.
struct InGameAudioTriggerData
{
    ENGINE_RECORD(InGameAudioTriggerData)

    std::vector<InGameAudioTriggerDefinition> m_clips;
    std::vector<std::string> m_requiredAudioPrefabs;
    bool m_useDefaultAudioSnapshot = true; // the run's own mix for voices
    engine::SoundSnapshot m_audioSnapshot; // in place of that
};

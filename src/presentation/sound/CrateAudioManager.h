#pragma once

#include "engine/objects/Component.h"
#include "weapons/crates/CrateContentChances.h"

#include <string>
#include <vector>

/// Sounds of what the player picks up.
class CrateAudioManager : public engine::Component
{
    ENGINE_TYPE(CrateAudioManager, engine::Component)

public:
    struct AudioEntry
    {
        ENGINE_RECORD(AudioEntry)

        std::string m_audioId;
        std::vector<CrateItem> m_types;
    };

    void PlayAudio(CrateItem item, const engine::SceneObject& target) const;
    /// Empty, and said in the log, for what has no sound.
    std::string GetAudioID(CrateItem item) const;

private:
    std::vector<AudioEntry> m_audioEntries;
};

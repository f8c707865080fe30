#pragma once

#include "engine/assets/Asset.h"

#include <string>
#include <vector>

/// A chapter of the story.
class ChapterDefinition
{
    ENGINE_RECORD(ChapterDefinition)

public:
    int NumStages() const { return static_cast<int>(m_stageNames.size()); }

    std::string m_chapterName;
    int m_challengesToUnlockFinale = 5;
    std::vector<std::string> m_stageNames; // of the stages' levels, in order; at most 10
    std::vector<int> m_stageNodeIndices;   // of the stages' places on the chapter's map
    std::vector<int> m_challenges;         // numbers of the chapter's own challenges
    std::string m_completionLockBox = "ChapterLockbox";
};

class StoryChaptersDefinition : public engine::DataAsset
{
    ENGINE_TYPE(StoryChaptersDefinition, engine::DataAsset)

public:
    std::vector<ChapterDefinition> m_chapters;
};

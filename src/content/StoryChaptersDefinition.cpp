/*
 * Registers the fields of a chapter, and the list of chapters that holds them, with the type
 * builder, each under its member's own name.
 */
#include "content/StoryChaptersDefinition.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ChapterDefinition::Describe(TypeBuilder<ChapterDefinition>& type)
{
    // NumStages counts m_stageNames alone; nothing here holds m_stageNodeIndices to the same
    // length.
    type.Field("m_chapterName", &ChapterDefinition::m_chapterName)
        .Field("m_challengesToUnlockFinale", &ChapterDefinition::m_challengesToUnlockFinale)
        .Field("m_stageNames", &ChapterDefinition::m_stageNames)
        .Field("m_stageNodeIndices", &ChapterDefinition::m_stageNodeIndices)
        .Field("m_challenges", &ChapterDefinition::m_challenges)
        .Field("m_completionLockBox", &ChapterDefinition::m_completionLockBox);
}

void StoryChaptersDefinition::Describe(TypeBuilder<StoryChaptersDefinition>& type)
{
    type.Field("m_chapters", &StoryChaptersDefinition::m_chapters);
}

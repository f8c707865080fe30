/*
 * Finds a stage's picture through two nested lists, chapters and then their stages. The static
 * method takes the definitions from the SpritesDefinitionManager and passes the indices on to
 * GetSprite.
 */
#include "content/sprites/StageImageSpriteDefinitions.h"

#include "content/sprites/SpritesDefinitionManager.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"

#include <utility>

using engine::TypeBuilder;

void ChapterImageSpriteDefinitions::Describe(TypeBuilder<ChapterImageSpriteDefinitions>& type)
{
    type.Field("m_stageSprites", &ChapterImageSpriteDefinitions::m_stageSprites);
}

void StageImageSpriteDefinitions::Describe(TypeBuilder<StageImageSpriteDefinitions>& type)
{
    type.Field("m_chapters", &StageImageSpriteDefinitions::m_chapters);
}

engine::Sprite* StageImageSpriteDefinitions::GetSprite(int chapter, int stage) const
{
    // Each chapter has its own stage count, so the second check uses that chapter's list. With
    // chapters of 10 and 8 stages, chapter 1 with stage 8 passes here and fails below.
    if (chapter >= 0 && std::cmp_less(chapter, m_chapters.size()))
    {
        const auto& sprites = m_chapters[static_cast<size_t>(chapter)].m_stageSprites;
        if (stage >= 0 && std::cmp_less(stage, sprites.size()))
            return sprites[static_cast<size_t>(stage)].get();
    }
    Brenzo::Core::Logging::Log::Warning(Brenzo::Core::LogID::CORE(), "Requesting stage sprite for invalid stage");
    return nullptr;
}

engine::Sprite* StageImageSpriteDefinitions::GetStageSprite(int chapter, int stage)
{
    // Loads the definitions if they are not held. If they are missing this throws, where a bad
    // index only gives null.
    return GameContext::Instance()->SpritesDefinitionManager->StageSpriteDefinitions().GetSprite(chapter, stage);
}

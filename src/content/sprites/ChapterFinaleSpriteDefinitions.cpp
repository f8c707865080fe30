/*
 * Fetches the definitions asset by name on each request and picks the sprite at the chapter's
 * index, so callers need no instance of their own.
 */
#include "content/sprites/ChapterFinaleSpriteDefinitions.h"

#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

void ChapterFinaleSpriteDefinitions::Describe(engine::TypeBuilder<ChapterFinaleSpriteDefinitions>& type)
{
    type.Field("m_chapterFinaleSprites", &ChapterFinaleSpriteDefinitions::m_chapterFinaleSprites);
}

engine::Sprite* ChapterFinaleSpriteDefinitions::GetChapterFinaleSprite(int chapter)
{
    const auto* definitions = engine::Assets::Load<ChapterFinaleSpriteDefinitions>("ui:ChapterFinaleSpriteDefinitions");
    // The sign is tested before the cast to size_t, which would turn −1 into a huge index.
    if (definitions && chapter >= 0 && std::cmp_less(chapter, definitions->m_chapterFinaleSprites.size()))
        return definitions->m_chapterFinaleSprites[static_cast<size_t>(chapter)].get();
    // Reached for a chapter out of range, but also when the asset itself could not be loaded.
    Brenzo::Core::Logging::Log::Warning(Brenzo::Core::LogID::CORE(),
                                        "Requesting chapter finale sprite for invalid chapter");
    return nullptr;
}

#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <vector>

namespace engine
{
class Sprite;
}

/// What the menus show of the last stage of each chapter.
class ChapterFinaleSpriteDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(ChapterFinaleSpriteDefinitions, engine::DataAsset)

public:
    /// Chapters count from 0. None, and a warning, for one without a picture.
    static engine::Sprite* GetChapterFinaleSprite(int chapter);

    std::vector<engine::Ref<engine::Sprite>> m_chapterFinaleSprites;
};

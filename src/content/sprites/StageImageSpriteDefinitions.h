#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <vector>

namespace engine
{
class Sprite;
}

/// The pictures of a chapter's stages, in their order.
struct ChapterImageSpriteDefinitions
{
    ENGINE_RECORD(ChapterImageSpriteDefinitions)

    std::vector<engine::Ref<engine::Sprite>> m_stageSprites;
};

/// What the story map shows of each stage. Chapters and stages count from 0.
class StageImageSpriteDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(StageImageSpriteDefinitions, engine::DataAsset)

public:
    /// None, and a warning, for a stage without one.
    engine::Sprite* GetSprite(int chapter, int stage) const;
    /// The same from those that the menus share.
    static engine::Sprite* GetStageSprite(int chapter, int stage);

    std::vector<ChapterImageSpriteDefinitions> m_chapters;
};

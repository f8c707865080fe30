#pragma once

#include "ui/UIPopup.h"

namespace engine
{
class Graphic;
class SpriteImage;
} // namespace engine

// Two popups over the picture of a chapter's last stage.

/// The chapter that was just played can be played again as elite.
class EliteChapterUnlockedPopup : public UIPopup
{
    ENGINE_TYPE(EliteChapterUnlockedPopup, UIPopup)

public:
    void OnPopupEnter() override;

private:
    engine::Ref<engine::SpriteImage> m_backgroundImage;
    engine::Ref<engine::Graphic> m_chapterText;
};

/// The last stage of the current chapter is open.
class ChapterFinaleUnlockedPopup : public UIPopup
{
    ENGINE_TYPE(ChapterFinaleUnlockedPopup, UIPopup)

public:
    void OnPopupEnter() override;

private:
    engine::Ref<engine::SpriteImage> m_backgroundImage;
};

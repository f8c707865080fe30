#pragma once

#include "ui/UIPopup.h"

namespace engine
{
class Graphic;
class SpriteImage;
} // namespace engine

// Two popups over the picture of a chapter's last stage.

/// A chapter can be played again as elite.
class EliteChapterUnlockedPopup : public UIPopup
{
    ENGINE_TYPE(EliteChapterUnlockedPopup, UIPopup)

public:
    static constexpr const char* OpenedBy = "LaunchEliteModePopup";
    static void SetContents(int chapter) { s_chapter = chapter; }

    void OnPopupEnter() override;

private:
    static inline int s_chapter = 0;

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

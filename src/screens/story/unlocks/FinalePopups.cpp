/*
 * Both popups fill their background on entry with the finale picture of a chapter, but learn the
 * chapter differently. The elite one takes it from a static that SetContents must set before the
 * popup opens; the other asks the profile.
 */
#include "screens/story/unlocks/FinalePopups.h"

#include "content/sprites/ChapterFinaleSpriteDefinitions.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "profile/PlayerProfile.h"
#include "text/LocaliseTextExtensions.h"

void EliteChapterUnlockedPopup::Describe(engine::TypeBuilder<EliteChapterUnlockedPopup>& type)
{
    type.Field("m_backgroundImage", &EliteChapterUnlockedPopup::m_backgroundImage)
        .Field("m_chapterText", &EliteChapterUnlockedPopup::m_chapterText);
}

void EliteChapterUnlockedPopup::OnPopupEnter()
{
    // s_chapter outlives the popup, so without a new SetContents the previous chapter would be
    // shown again. It counts from zero, hence the + 1 in the text.
    m_backgroundImage->SetSprite(ChapterFinaleSpriteDefinitions::GetChapterFinaleSprite(s_chapter));
    LocaliseTextExtensions::SetText(m_chapterText, "STORY_CHAPTER_NUMBER", {s_chapter + 1});
}

void ChapterFinaleUnlockedPopup::Describe(engine::TypeBuilder<ChapterFinaleUnlockedPopup>& type)
{
    type.Field("m_backgroundImage", &ChapterFinaleUnlockedPopup::m_backgroundImage);
}

void ChapterFinaleUnlockedPopup::OnPopupEnter()
{
    m_backgroundImage->SetSprite(
        ChapterFinaleSpriteDefinitions::GetChapterFinaleSprite(m_playerProfile->GetCurrentChapterIndex()));
}

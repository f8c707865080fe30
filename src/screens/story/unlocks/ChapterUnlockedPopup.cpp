/*
 * On entry the popup reads the number of complete chapters from the profile, and that one number
 * drives everything: the title, the two pictures, and the skins that are looked up among all
 * weapons. It closes by its button, or by the back button once that button can be used. A separate
 * small component maps the animation's cues to sound events.
 */
#include "screens/story/unlocks/ChapterUnlockedPopup.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/StoryRun.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "screens/armory/weapons/SkinUI.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/widgets/buttons/BrenzoButton.h"
#include "weapons/WeaponQueries.h"

void ChapterUnlockedPopup::Describe(engine::TypeBuilder<ChapterUnlockedPopup>& type)
{
    type.Field("m_button", &ChapterUnlockedPopup::m_button)
        .Field("m_title", &ChapterUnlockedPopup::m_title)
        .Field("m_chapterTitle", &ChapterUnlockedPopup::m_chapterTitle)
        .Field("m_chapterImage", &ChapterUnlockedPopup::m_chapterImage)
        .Field("m_chapterSprites", &ChapterUnlockedPopup::m_chapterSprites)
        .Field("m_backgoundTileImage", &ChapterUnlockedPopup::m_backgoundTileImage)
        .Field("m_backgoundTileSprites", &ChapterUnlockedPopup::m_backgoundTileSprites)
        .Field("m_skins", &ChapterUnlockedPopup::m_skins)
        .Method("OnNextClicked", &ChapterUnlockedPopup::OnNextClicked);
}

void ChapterUnlockedPopup::OnPopupEnter()
{
    // With two chapters complete this is 2, the zero-based index of the third chapter, so the text
    // below shows chapter + 1 = 3.
    const int chapter = m_playerProfile->GetLastCompleteChapter(); // counts them, and so names the next
    LocaliseTextExtensions::SetText(m_title, ChapterTitleKey(chapter));
    LocaliseTextExtensions::SetText(m_chapterTitle, "CHAPTER_UNLOCKED", {chapter + 1});
    // Gives null for a chapter beyond the list. A negative number becomes a huge size_t in the
    // cast, and so gives null too.
    const auto pictureIn = [place = static_cast<size_t>(chapter)](const auto& sprites) {
        return place < sprites.size() ? sprites[place].get() : nullptr;
    };
    m_chapterImage->SetSprite(pictureIn(m_chapterSprites));
    m_backgoundTileImage->SetTexture(pictureIn(m_backgoundTileSprites));
    InitSkins(chapter);
}

// The slots are fixed in the scene: those without a skin are hidden, and skins beyond the last
// slot are not shown.
void ChapterUnlockedPopup::InitSkins(int chapter) const
{
    const Skins skins = GetUnlockedSkins(chapter);
    for (size_t slot = 0; slot < m_skins.size(); ++slot)
    {
        m_skins[slot]->GetObject()->SetActive(slot < skins.size());
        if (slot < skins.size())
            m_skins[slot]->Initialise(*skins[slot].first, *skins[slot].second);
    }
}

// The pairs point into the weapon definitions and own nothing, so they are valid only as long as
// those definitions are.
ChapterUnlockedPopup::Skins ChapterUnlockedPopup::GetUnlockedSkins(int chapter)
{
    using Mission = WeaponSkinUnlockCondition::SkinUnlockMissionType;
    Skins skins;
    for (const auto& weapon : Utils::GetWeaponList())
        if (weapon->m_skinsDefinition)
            for (const WeaponSkinData& skin : weapon->m_skinsDefinition->m_skins)
                if (skin.m_unlockCondition.m_type == Mission::CompleteYChapters &&
                    skin.m_unlockCondition.m_paramY == chapter)
                    skins.emplace_back(weapon.get(), &skin);
    return skins;
}

// Until the button is active and enabled the press does nothing, so the player can't leave before
// the popup offers it.
void ChapterUnlockedPopup::OnBackButtonPressed()
{
    if (m_button && m_button->ActiveAndEnabled())
        ClosePopup();
}

void ChapterUnlockedAudio::Describe(engine::TypeBuilder<ChapterUnlockedAudio>& type)
{
    type.Method("TriggerAudio", &ChapterUnlockedAudio::TriggerAudio);
}

// Each cue plays one sound event; a value outside the enum matches no case and stays silent.
void ChapterUnlockedAudio::TriggerAudio(AudioType type)
{
    switch (type)
    {
    case AudioType::Blueprint:
        return Audio::PlaySoundEvent(Audio::ChapterUnlockedBluePrint);
    case AudioType::Perks:
        return Audio::PlaySoundEvent(Audio::ChapterUnlockedPerks);
    case AudioType::Title:
        return Audio::PlaySoundEvent(Audio::ChapterUnlockedTitle);
    }
}

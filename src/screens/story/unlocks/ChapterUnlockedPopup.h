#pragma once

#include "base/Enum.h"
#include "ui/UIPopup.h"

#include <cstdint>
#include <utility>
#include <vector>

namespace engine
{
class Graphic;
class Sprite;
class SpriteImage;
class TextureImage;
} // namespace engine
class BrenzoButton;
class SkinUI;
class WeaponDefinition;
class WeaponSkinData;

/// A new chapter is open: its name, its picture, and the skins that the chapters before it have earned.
class ChapterUnlockedPopup : public UIPopup
{
    ENGINE_TYPE(ChapterUnlockedPopup, UIPopup)

public:
    using Skins = std::vector<std::pair<const WeaponDefinition*, const WeaponSkinData*>>;
    /// Those that take exactly so many complete chapters.
    static Skins GetUnlockedSkins(int chapter);

    void OnPopupEnter() override;
    /// Only once the button is there.
    void OnBackButtonPressed() override;
    void OnNextClicked() { ClosePopup(); }

private:
    void InitSkins(int chapter) const;

    engine::Ref<BrenzoButton> m_button;
    engine::Ref<engine::Graphic> m_title;
    engine::Ref<engine::Graphic> m_chapterTitle; // says that it is open
    engine::Ref<engine::SpriteImage> m_chapterImage;
    std::vector<engine::Ref<engine::Sprite>> m_chapterSprites; // by chapter
    engine::Ref<engine::TextureImage> m_backgoundTileImage;
    std::vector<engine::Ref<engine::Sprite>> m_backgoundTileSprites; // by chapter
    std::vector<engine::Ref<SkinUI>> m_skins;
};

/// The sounds that the popup's animation calls for.
class ChapterUnlockedAudio : public engine::Component
{
    ENGINE_TYPE(ChapterUnlockedAudio, engine::Component)

public:
    enum class AudioType : int32_t
    {
        Blueprint,
        Perks,
        Title,
    };
    ENUM_NAMES_IN_CLASS(AudioType, Blueprint, Perks, Title)

    void TriggerAudio(AudioType type);
};

#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "ui/UIPopup.h"

#include <string>
#include <string_view>
#include <vector>

/// Lends a helping hand where a little gold is missing.
class FreeGoldGiftPopup : public UIPopup
{
    ENGINE_TYPE(FreeGoldGiftPopup, UIPopup)

public:
    void Initialise(int goldRequired, int freeGold) const;

private:
    engine::Ref<engine::Graphic> m_infoText;
    engine::Ref<engine::Graphic> m_buttonText;
};

/// Tells for which weapons a crate holds parts, and how likely each is.
class LockboxInfoPopup : public UIPopup
{
    ENGINE_TYPE(LockboxInfoPopup, UIPopup)

public:
    /// Before it is opened; its scene has to be loaded.
    static void Init(std::string_view lockboxName, std::string_view titleName);
    void SetLockbox(std::string_view name) { m_lockboxName = name; }
    void SetTitle(std::string_view key) { m_titleName = key; }

    void OnPopupEnter() override;

private:
    engine::Ref<engine::Graphic> m_titleText;
    engine::Ref<engine::Graphic> m_prizeText;
    std::vector<engine::Ref<engine::SpriteImage>> m_weaponImages;
    std::vector<engine::Ref<engine::Graphic>> m_weaponDetails; // one for each image
    std::string m_lockboxName;
    std::string m_titleName;
};

/// A new chapter brings a crate.
class ChapterUnlockFreeLockboxPopup : public UIPopup
{
    ENGINE_TYPE(ChapterUnlockFreeLockboxPopup, UIPopup)

public:
    void OnLockboxClicked();

    void OnPopupEnter() override;
    void OnFocusRegained() override;
    void OnBackButtonPressed() override { OnLockboxClicked(); }

private:
    std::string m_lockBoxID = "SuperLockbox";
    engine::Ref<engine::Graphic> m_lockboxTextField;
    bool m_wasOpened = false;
};

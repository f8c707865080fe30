#pragma once

#include "content/weapons/WeaponKinds.h"
#include "engine/controls/TextField.h"
#include "engine/events/Event.h"
#include "ui/UIScreen.h"

/// The developers' menu: `./play --scene MenuDebug`. Each public operation belongs to a control of its scene. Some do
/// nothing here, and have none.
class MenuDebugScreen : public UIScreen
{
    ENGINE_TYPE(MenuDebugScreen, UIScreen)

public:
    /// The results of a soak are to go to its recipient.
    static inline engine::Event<> SendResultsEvent;
    static inline engine::Event<> OnToggleDebugUI; // never raised

    // What the player has

    void AddPremiumCurrency(int amount);
    void DebugIncrementAllWeaponLevels(int increment);
    void DebugIncrementAllCompanionLevels(int increment);
    void DebugSetAllCompanionsReadyToAdopt();
    void DebugSetAllWeaponsReadyToBuild();
    void UnlockEverything();
    void CycleSpecialAmmoWeaponClass();
    void PlusSpecialAmmo(int ammoIndex) { IncrementSpecialAmmo(ammoIndex, 1); }
    void MinusSpecialAmmo(int ammoIndex) { IncrementSpecialAmmo(ammoIndex, -1); }
    void IncrementSpecialAmmo(int ammoIndex, int increment);

    void OnUnlockAllSkinsClicked();
    void OnRemoveAllSkinsClicked();
    void UpdateSkinsInfoPanel();

    void OnAchievementsClick();
    void OnIncrementAchievementClicked();
    void LaunchRateGamePopup();

    // The save, here and in the cloud

    void ClearKVS();
    void ClearTutorialManagerCache();
    void ClearCloudProfile();
    /// Into the log.
    void GeneratePrivateCloudSave();
    /// The next time that saves meet, they are at odds.
    void GenerateProfileConflict();
    /// As who plays, like after a token ran out.
    void SignInAgain();
    /// Asks for a page about our other games, and shows it as players get it.
    void ShowPromotion();
    void ClickCompact();
    void PopulateCompact();

    // How the game runs

    void CycleQualitySettingUp();
    void CycleQualitySettingDown();
    void RefreshQualityButton();
    void ToggleUnreliableServerTime();
    void RefreshUnreliableServerTime();
    void CycleLanguage();
    void RefreshLanguageButton();
    void PopulateNotificationLinkText();
    void ShowDebugLoggingScreen();

    // Soaks: long stretches of play by themselves

    void PopulateSoak();
    void SoakToChanged(const std::string&) { StoreRecipient(); }
    void SoakToEdited(const std::string&) { StoreRecipient(); }
    void SoakFromChanged(const std::string&) { StoreSender(); }
    void SoakFromEdited(const std::string&) { StoreSender(); }
    void ToggleDoSoak();
    void SendResults();
    void SoakOnClearClicked();

    // Nothing stands behind these.
    void ShowServerTimes() {}
    void ToggleSendingReceipts() {}
    void OnTestNotificationsClicked() {}
    void SetSkinGoalsToAlmostComplete() {}
    void ShowDebugPricingText() {}
    void OnABClicked() {}
    void RefreshABTest() {}
    void ToggleDebugUI() {}
    void ToggleStaticBackgroundRenderState() {}
    void RefreshStaticBackgroundRenderState() {}
    void AddServerTimeOffset(int /*seconds*/) {}
    void SetServerTimeOffset(int /*seconds*/) {}
    void ShowServerTimeDebugOffset() {}

    void OnScreenEnter() override;
    void OnScreenExit() override {}
    void OnBackButtonHit() override;

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override { StopAllRoutines(); }

private:
    engine::Routine SetOrbaltID();
    bool ShowOrbaltUser() const;
    static engine::Routine AskForPromotion();
    void StoreRecipient();
    void StoreSender();

    engine::Ref<engine::TextLabel> m_specialAmmoWeaponClassButtonText;
    engine::Ref<engine::TextLabel> m_orbaltInfo;
    engine::Ref<engine::TextLabel> m_qualityText;
    engine::Ref<engine::TextLabel> m_unreliableServerTimeText;
    engine::Ref<engine::TextLabel> m_languageButtonText;
    engine::Ref<engine::TextLabel> m_notificationLinkText;
    engine::Ref<engine::TextLabel> m_compactText;
    engine::Ref<engine::TextField> m_soakToText;
    engine::Ref<engine::TextField> m_soakFromText;
    engine::Ref<engine::TextLabel> m_soakEnabledText;
    engine::Ref<engine::TextLabel> m_soakHasResults;
    engine::Ref<engine::SceneObject> m_clearSoakButton;
    engine::Ref<engine::TextLabel> m_hasSafeArea;
    engine::Ref<engine::TextLabel> m_hasMouseText;
    engine::Ref<engine::TextLabel> m_mousePos;
    engine::Ref<engine::TextLabel> m_skinsInfo;

    WeaponClass m_currentSpecialAmmoWeaponClass = WeaponClass::NONE; // all of them
};

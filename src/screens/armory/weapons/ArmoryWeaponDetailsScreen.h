/*
 * Holds the state and controls for one weapon at a time, in two halves: level and parts, and
 * skins. Both halves share the weapon definition and the current level. The skin half adds a
 * selected skin, which is only tried on the model until it is equipped through the skins manager.
 * Clicks on skins come in through public methods, which change that selection and then call the
 * private refresh methods to bring the controls into line. The model view is also lent to the zoom
 * screen, which turns the same model while this page lies beneath it in the popup stack.
 */
#pragma once

#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/Slider.h"
#include "graphics/camera/GhostGlow.h"
#include "profile/ArmoryEvents.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "screens/armory/models/ArmoryModelView.h"
#include "screens/armory/stats/InformationComposite.h"
#include "screens/armory/stats/WeaponStats.h"
#include "screens/armory/weapons/SkinListItemUI.h"
#include "text/ILanguageChangedHandler.h"
#include "ui/UIPopup.h"
#include "weapons/WeaponQueries.h"

#include <vector>

// Known by name alone, which is enough for the references below. A source that calls into one of
// these types has to include its header itself.
class SwipeRegisterComponent;
class TabButton;
class UIStateRules;
class WeaponSkinsManager;

/// The armory's page about one weapon, where the player builds it, upgrades it and chooses its skin.
class ArmoryWeaponDetailsScreen : public UIPopup, public ILanguageChangedHandler
{
    ENGINE_TYPE(ArmoryWeaponDetailsScreen, UIPopup)

public:
    enum class AudioType
    {
        Build,
        Upgrade,
        Weapon,
        Fire,
    };

    /// A weapon was built or upgraded, and its level. From this page the definition is that of the level after it.
    static constexpr auto& OnWeaponUpgraded = ArmoryEvents::OnWeaponUpgraded;
    // The events are static, so there is one of each for the whole program and not one for each
    // page. A listener can sign up before a page exists.
    static inline engine::Event<> OnUpgradeBtnClicked;
    /// By a player who came here from a lost run.
    static inline engine::Event<> OnReadyForUpgradeSuccess;
    // Raised at the end of OnPurchaseSkinClicked, when the skin is already equipped and the list
    // redrawn. The skins that UpdateSkins buys by itself do not raise it.
    static inline engine::Event<const WeaponSkinData&> OnWeaponSkinPurchases;

    /// None until its scene is there.
    static ArmoryWeaponDetailsScreen* Loaded();
    // Dereferences without a check, so it may be called only once the model view has been set.
    ArmoryWeaponModelView& ModelView() const { return *m_modelView; }
    void SetSwipeState(bool on);
    void TriggerAudio(AudioType type) const;

    void UpgradeOnClick();
    void ExitOnClick();
    void ChangePageOnClick(int direction);
    void ZoomOnClick();
    void BuyWeaponParts();

    // Skins
    void SetTab(bool stats);
    // More than a redraw: it also buys the skins whose unlock mission is completed, if the weapon
    // can take skins.
    void UpdateSkins();
    /// The one on the model; none: the weapon's own look.
    WeaponSkinData* SelectedSkin() const { return m_selectedSkin; }
    void SetSelectedSkin(WeaponSkinData* skin);
    void OnSkinClicked(const SkinListItemUI& item);
    // Buys the selected skin and equips it in the same step; without a selection it does nothing.
    void OnPurchaseSkinClicked();
    void OnEquipSkinClicked();
    void OnDefaultClicked();
    // Drops a skin that was only tried on and goes back to the equipped one.
    void ResetSkinSelection();
    void TurnOffSkinNotifications();

    /// Whether players may be shown where to get parts. Parts come from runs alone, so nothing shows it.
    void SetCanShowGetPartsButton(bool can) { m_canShowGetPartsButton = can; }

    // For developers
    void DebugToggleButtons();
    void DebugIncrementWeaponLevel(int increment);
    void DebugIncrementPartsOwned(int increment);
    void DebugMakeReadyToBuild();
    void DebugMakeReadyToUpgrade();

    void OnPopupEnter() override;
    void OnFocusLost() override;
    void OnFocusRegained() override;
    void OnOutroAnimStarted() override;
    void OnPopupExit() override;
    // The back button takes the same way out as a click on exit, so what leaving needs has to go
    // into ExitOnClick.
    void OnBackButtonPressed() override { ExitOnClick(); }
    engine::Animator* GetNufButtonAnimator(int step, int index) override;
    void OnLanguageChanged() override { FormWeaponIndex(); }

protected:
    void OnCreate() override;
    // Runs whether or not an upgrade is playing, so EndUpgradeSequence has to cope with there
    // being no sequence.
    void OnDisable() override { EndUpgradeSequence(); }
    void OnDestroy() override;

private:
    void ShowWeapon(WeaponDefinition& weapon);
    void InitValues();
    void RefreshUI(bool updateSkins = true);
    void RefreshUpgradeButtonUI();
    void ShowUnlockText() const;
    void FormWeaponIndex() const;
    void SetupLockedState() const;
    void RefreshWeaponStats();
    void UpdateCanDisplayUpgradeValues();
    void MarkUpgradeAsSeen() const;
    void AllowPaging(bool allowed);

    void CompleteUpgrade();
    engine::Routine PlayUpgradeSequence();
    void EndUpgradeSequence();

    std::vector<WeaponSkinData*> Skins() const;
    bool IsOwned(const WeaponSkinData& skin) const;
    // Owning a skin and being able to take one are separate questions; this one looks at the
    // weapon alone.
    bool CanTakeSkins() const;
    void ShowSkinRows(const std::vector<WeaponSkinData*>& skins);
    // Const, like its neighbours, because no member changes; the controls behind the references
    // do.
    void ShowEquippedSkinCard() const;
    void UpdateEquipButton() const;
    void UpdateSkinUnlockPanel() const;
    /// None: the weapon's own look.
    void ApplySkin(const WeaponSkinData* skin) const;
    void OnModelChangeComplete();

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Graphic> m_categoryIndexText;
    engine::Ref<engine::Graphic> m_weaponNameText;
    // Shown on the stats tab only, as SetTab switches it together with the stats.
    engine::Ref<engine::Graphic> m_weaponDescText;
    engine::Ref<engine::Graphic> m_unlockText;
    engine::Ref<engine::Graphic> m_partsTitle;
    engine::Ref<engine::Graphic> m_partsText;
    engine::Ref<engine::Graphic> m_upgradeButtonText;
    engine::Ref<engine::Graphic> m_upgradeCostText;
    engine::Ref<engine::Graphic> m_permanentAmmoNameText;
    engine::Ref<engine::Button> m_goLeftButton;
    engine::Ref<engine::Button> m_goRightButton;
    engine::Ref<engine::Button> m_upgradeButton;
    engine::Ref<engine::SceneObject> m_navButtons;
    engine::Ref<engine::SceneObject> m_weaponStatsParent;
    engine::Ref<engine::SceneObject> m_upgradeInfo;
    engine::Ref<engine::SceneObject> m_unlockInfo;
    engine::Ref<engine::SceneObject> m_notification;
    // Hidden while the selected skin is not owned, so a skin on trial cannot be looked at from
    // close by.
    engine::Ref<engine::SceneObject> m_zoomButton;
    engine::Ref<engine::SceneObject> m_permanentAmmoNode;
    engine::Ref<engine::SceneObject> m_partsIcon;         // optional
    engine::Ref<engine::SceneObject> m_animatedCogsGroup; // optional
    engine::Ref<engine::SceneObject> m_debug;             // optional
    engine::Ref<engine::Slider> m_partsBar;
    engine::Ref<engine::SpriteImage> m_manufacturerLogo;
    engine::Ref<engine::SpriteImage> m_permanentAmmoImage;
    WeaponStats m_weaponStats;
    engine::Ref<ArmoryWeaponModelView> m_modelView;
    engine::Ref<SwipeRegisterComponent> m_swipeRegister;
    engine::Ref<UIStateRules> m_stateRules;
    engine::Ref<WeaponInformationComposite> m_informationComposite;
    GhostGlowEnabler m_ghostglow;

    engine::Ref<SkinListItemUI> m_listItemTemplate;
    // Shows the equipped skin, not the selected one: ShowEquippedSkinCard fills it from
    // CurrentSkin().
    engine::Ref<SkinListItemUI> m_selectedSkinInfo;
    // Not part of m_skinList, so its tick box and highlight are separate objects that are switched
    // by hand.
    engine::Ref<SkinListItemUI> m_defaultSkinInfo; // the first row of the list
    engine::Ref<TabButton> m_skinsTabButton;
    // Its pressed state also serves as the record of which tab is open; ShowEquippedSkinCard reads
    // it.
    engine::Ref<TabButton> m_statsTabButton;
    engine::Ref<engine::SceneObject> m_skinListRoot;
    engine::Ref<engine::SceneObject> m_skinContainer;
    engine::Ref<engine::SceneObject> m_statsContainer;
    engine::Ref<engine::SceneObject> m_skinsTabBadgeNew;
    // Gives way to the badge for new skins; the two are not shown together.
    engine::Ref<engine::SceneObject> m_skinsTabBadgeUnlocked;
    engine::Ref<engine::SceneObject> m_equipSkinButton;
    engine::Ref<engine::SceneObject> m_lockedContainer;
    engine::Ref<engine::SceneObject> m_unlockTickBox;
    engine::Ref<engine::SceneObject> m_unlockDoneText;
    engine::Ref<engine::SceneObject> m_tapToChangeContainer;
    engine::Ref<engine::SceneObject> m_defaultSkinTickBox;
    engine::Ref<engine::SceneObject> m_defaultSkinHighlight;
    engine::Ref<engine::Graphic> m_lockedByChapterText;
    engine::Ref<engine::Graphic> m_lockedByWeaponText;
    engine::Ref<engine::Graphic> m_unlockRequirementsDescText;
    engine::Ref<engine::Graphic> m_unlockRequirementsProgressText;
    engine::Ref<engine::Button> m_unlockNormalButton;
    // Each of these labels gets the same text, the cost of the selected skin.
    std::vector<engine::Ref<engine::Graphic>> m_unlockCostText;

    engine::Ref<WeaponDefinition> m_weaponDefinition;
    Utils::WeaponList m_weaponList; // to page through
    int m_currentWeaponListIndex = 0;
    // Below zero the weapon takes no skins and the card of the equipped skin stays hidden.
    int m_currentLevel = 0;
    const WeaponLevelDefinition* m_nextWeaponLevel = nullptr; // none at the top
    bool m_hasEnoughParts = false;                            // for the next level
    bool m_canDisplayUpgradeValues = false;
    bool m_canShowGetPartsButton = true;
    bool m_canCycleWeapons = true;
    engine::RoutineHandle m_upgradeSequence;
    bool m_holdsShield = false;

    engine::Ref<WeaponSkinsManager> m_skinsManager;
    std::vector<engine::Ref<SkinListItemUI>> m_skinList; // the rows serve one weapon after the other
    // Compared by pointer with the skins of the rows and with CurrentSkin(), so it has to point to
    // the manager's own data and not to a copy.
    WeaponSkinData* m_selectedSkin = nullptr;
};

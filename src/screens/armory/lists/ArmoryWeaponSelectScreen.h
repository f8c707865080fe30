#pragma once

#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/RectTransform.h"
#include "engine/controls/ScrollView.h"
#include "screens/armory/lists/ArmoryGroups.h"
#include "ui/UIPopup.h"
#include "ui/tabbar/ArmoryTab.h"

#include <optional>
#include <vector>

class MenuDebugScreen;
class UIOrdering;

/// The armory's lists of weapons, boosts and companions. They are built once; it scrolls to what has a badge, and takes
/// the badge from what the player has seen.
class ArmoryWeaponSelectScreen : public UIPopup
{
    ENGINE_TYPE(ArmoryWeaponSelectScreen, UIPopup)

public:
    struct TabDefinition
    {
        ENGINE_RECORD(TabDefinition)

        ArmoryTab Type = ArmoryTab::None;
        engine::Ref<engine::SceneObject> Tab;
    };

    ArmoryTab CurrentTab() const { return m_currentTab; }
    bool ScreenPopulated() const { return m_weapons.built && m_perks.built && m_companions.built; }
    void SetDefaultTab(ArmoryTab tabType) { m_defaultTabOverride = tabType; }
    void GoToTab(ArmoryTab tab);
    void WeaponTabOnClick() { SetTab(ArmoryTab::Weapon); }
    void PerkTabOnClick() { SetTab(ArmoryTab::Perk); }
    void CompanionTabOnClick() { SetTab(ArmoryTab::Companion); }
    void ForceUIRefresh() { StartRoutine(RefreshUI()); }
    void CloseArmoryPopup();

    // For the tutorial
    /// Also to one without a badge: a lesson leaves only this weapon's card usable.
    engine::Routine ScrollToWeaponNUF(int weaponIndex);
    engine::Routine ScrollToShotgunNUF();
    /// Points at the weapons that the player could upgrade now.
    void ActivateWeaponUpgradeNUF(bool active);
    engine::Routine ActivateWeaponUpgradeNUFWhenReady(bool active);

    // For developers: what their menu does, seen at once. They work while that is loaded.
    void DebugIncrementAllWeaponLevels(int increment);
    void DebugIncrementAllCompanionLevels(int increment);
    void DebugMakeAllWeaponsReadyToBuild();
    void DebugMakeAllCompanionsReadyToAdopt();

    void OnPopupEnter() override;
    void OnFocusLost() override;
    void OnFocusRegained() override;
    void OnPopupExit() override;
    void OnBackButtonPressed() override;

    ArmoryTab m_defaultTabOverride = ArmoryTab::None; // for the next time that it opens

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct List
    {
        std::vector<engine::Ref<ArmoryGroupUI>> groups;
        engine::Ref<ArmoryItemUI> focused; // to scroll to: the first card with a badge
        engine::Ref<ArmoryItemUI> shown;   // the last one that the player has seen, since the armory was opened
        bool isTaught = false;             // a lesson has chosen the focused card, and leaves only that one usable
        float height = 0.0f;
        float width = 0.0f; // for which it is arranged
        bool built = false;
    };

    engine::Routine PopulateWeaponsScrollList();
    engine::Routine PopulateWeaponsByChapter();
    engine::Routine PopulateWeaponPerkScrollList();
    engine::Routine PopulateCompanionsScrollList();
    /// Unless it is empty: some weapons are only ever found on the road, and some companions come with a later version.
    void AddGroup(ArmoryTab tab, ArmoryGroupUI& group);
    void FinishList(ArmoryTab tab);
    /// Anew when the screen has become wider or narrower.
    void Arrange(ArmoryTab tab);
    /// Not for the tab None.
    List& ListOf(ArmoryTab tab);
    engine::RectTransform& ContentOf(ArmoryTab tab) const;
    engine::ScrollView& CurrentView() const;
    bool TabHasBadges() const { return m_currentTab == ArmoryTab::Weapon || m_currentTab == ArmoryTab::Companion; }

    void SetTab(ArmoryTab tabType);
    engine::Routine RefreshUI();

    ArmoryTab BadgedTab();
    /// Puts the focus on the first card with a badge, and tells whether there is one.
    bool CheckForBadges(ArmoryTab tab);
    void RefreshTabBadges();
    /// Scrolls to a card that waits for the player, but leaves them alone where they have seen it.
    engine::Routine CheckBadging();
    /// The same after a look at a page. Keys would go back to the card of that page, and take the list along.
    engine::Routine LeadOn();
    /// Scrolls to the card of a lesson, and leads nowhere else until the armory is opened again.
    void Teach(ArmoryItemUI& card);
    void StartScrolling(bool preWait);
    engine::Routine ScrollToFocusedGroupUI(bool preWait);
    /// None if there is no such item, or the list stands there already.
    std::optional<float> PositionOfFocusedItem();

    void UpdateViewedItems(bool ignoreChangedTabs, bool ignoreScrollDist);
    void HideBadgesOnViewedItems();
    void HideBadge(const WeaponDefinition& weapon);
    void HideBadge(const CompanionDefinition& companion);

    std::vector<TabDefinition> m_tabDefinitions;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::RectTransform> m_weaponsContent;
    engine::Ref<engine::RectTransform> m_perkContent;
    engine::Ref<engine::RectTransform> m_companionsContent;
    bool m_orderByChapter = false; // the weapons, else by class
    engine::Ref<ArmoryClassUI> m_weaponClassContainerTemplate;
    engine::Ref<ArmoryChapterUI> m_weaponChapterContainerTemplate;
    engine::Ref<ArmoryWeaponPerkClassUI> m_perkClassContainerTemplate;
    engine::Ref<CompanionClassUI> m_companionClassContainerTemplate;
    engine::Ref<UIOrdering> uiOrdering;
    engine::Ref<engine::SceneObject> m_debugButtons; // shown to developers
    float m_checkForBadgesScrollThresholdPixels = 100.0f;

    engine::Ref<MenuDebugScreen> m_menuDebug; // none in a normal game
    List m_weapons;
    List m_perks;
    List m_companions;
    ArmoryTab m_currentTab = ArmoryTab::Weapon;
    std::vector<engine::Ref<ArmoryItemUI>> m_viewedItems;
    engine::RoutineHandle m_scrollRoutine;
    float m_prevScrollRectPos = -1.0f;
    bool m_justChangedTabs = false;
};

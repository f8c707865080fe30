#pragma once

#include "base/Enum.h"
#include "engine/controls/Images.h"
#include "engine/events/Event.h"
#include "ui/UIScreen.h"
#include "weapons/WeaponQueries.h"

#include <vector>

namespace engine
{
class Button;
class ScrollView;
} // namespace engine
class CompanionSelectorUI;
class EquipWeaponItemUI;
class LoadoutCompanionItemUI;
class PerkSelectItemUI;
class PreRunItemList;
class UIOrdering;
class WeaponLoadoutItem;
class WeaponOrderButton;
class WeaponSkinData;

/// The last screen before a run of the story or of an event. The player fills the weapon slots as far as the stage
/// leaves that to them, chooses ammunition and a companion, and Play hands it all to the run.
///
/// The slots and the list are in PreRunEquipScreen.cpp, the start of the run in …Run.cpp, ammunition and companion in
/// …Panels.cpp.
class PreRunEquipScreen : public UIScreen
{
    ENGINE_TYPE(PreRunEquipScreen, UIScreen)

public:
    enum class SortPriority : int32_t
    {
        Level,
        EventMultiplierThenStartingPower,
        EventMultiplierThenCurrentPower,
        Class,
        StartingPower,
        CurrentPower,
    };
    ENUM_NAMES_IN_CLASS(SortPriority, Level, EventMultiplierThenStartingPower, EventMultiplierThenCurrentPower, Class,
                        StartingPower, CurrentPower)
    using Slots = std::vector<engine::Ref<WeaponLoadoutItem>>;

    /// In a slot that takes any weapon and has none yet.
    static constexpr int WeaponIndexAny = -2;

    engine::Routine OnInitialiseRoutine() override;
    void OnFlowNodeChanged(const UIFlowNode& newFlowNode, const UIFlowNode* previousFlowNode) override;
    void OnScreenEnter() override;
    void OnFocusRegained() override;
    void OnScreenExit() override;
    void OnBackButtonHit() override;
    engine::Animator* GetNufButtonAnimator(int step, int index) override;

    void PlayOnClick();
    /// Unlike the back key, it keeps what was chosen for the next visit to this stage.
    void BackOnClick();

    // Weapons. Slots hold places in this list, not the weapons' indices.

    const Utils::WeaponList& WeaponDefinitions() const { return m_weaponDefinitions; }
    /// None for a place that the list does not have.
    WeaponDefinition* WeaponAt(int position) const;
    const Slots& SelectedWeaponUIItems() const { return m_selectedWeaponUIItems; }
    // −1 for none.
    int GetNextWeaponSlotIndexToFill() const;
    int SlotHolding(const WeaponDefinition& weapon) const;
    /// None for a slot that is disabled or empty.
    WeaponDefinition* GetSlotWeaponDefinition(int slot) const;

    void SelectWeaponOnClick(const EquipWeaponItemUI& item, bool validOption);
    void SelectedWeaponOnClick(WeaponLoadoutItem& slot);
    void SelectedWeaponOnHeld(const WeaponLoadoutItem& slot);
    /// The order in which the list shows first.
    static SortPriority SuggestPriority();
    void ChangePriority(SortPriority priority);
    void TurnOnLoadoutSlots();
    void RefreshSelectedWeaponsUI();

    // Special ammunition

    void EquipPerkOnClick(const WeaponLoadoutItem& slot);
    void PerkOnClick(const PerkSelectItemUI& item);
    void ClosePerkSelection();

    // The companion

    bool CompanionsAllowed() const;
    void ChangeCompanionOnClick();
    void ShowCompanionSelect(bool show);
    void ShowCloseCompanionSelectButtons(bool show);
    void RunWithoutCompanionOnClick();
    /// Leaves for the armory's companions.
    void GetCampanionOnClick();
    engine::SceneObject* LeaveBehindButton() const { return m_leaveBehindButton.get(); }
    engine::ScrollView* CompanionScrollRect() const;

    // For the tutorial
    engine::Event<const WeaponDefinition&, int> OnWeaponSelected; // and its slot
    engine::Event<const WeaponDefinition&> OnWeaponDeselected;
    engine::Event<> OnRunStarting;
    engine::Event<> OnCompanionSelectionChangedEvent;
    engine::Event<> OnChangeCompanionClick;
    engine::Event<> OnEquipPerkClick;
    engine::Event<> OnBothWeaponsSelected;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnPopupEnter(std::string_view name);
    void OnSkinEquipped(const WeaponDefinition& weapon, const WeaponSkinData* skin);

    // −1 for a weapon that the list does not have.
    int PositionOf(int weaponIndex) const;
    void InitSelectedWeaponsUI(const Slots& slots);
    void InitSlot(WeaponLoadoutItem& slot, int index);
    void InitNamedSlot(WeaponLoadoutItem& slot, const std::string& weaponName);
    /// A player who has just one weapon must be able to run with it.
    void CloseSlotWithoutChoice();
    bool CanFillBothSlots() const;
    void InitWeaponSelectionUI();
    void RefreshWeaponList();
    /// To the first weapon while one is missing, then to Play.
    void LeadKeys() const;
    void PutIntoSlot(int slot, int position);
    void InitConsumables();
    engine::Routine ShowForceEquipInfo(int slot, float delay);
    void DismissForceEquipInfo();

    int SavedPosition(int slot) const;
    void SaveLoadout();
    void RestoreAmmo();
    void ResetWeaponSlots();
    /// False while a slot waits for the player's choice.
    bool StoreSelectedWeapons();
    std::string SlotContents(int slot) const;
    void SkipPreRunEquipScreen();
    void StartRun();
    /// Whether it is the stage of the last run again.
    bool HandOverStoryStage();
    void HandOverEventStage();
    engine::Routine LoadRun();

    void BuildPerkItems();
    /// For the weapon of the slot that it shows.
    void RefreshPerkMenu();
    void ShowPermanentAmmo(const WeaponDefinition& weapon);
    void OnCompanionSelectionChanged(int companionIndex);
    engine::Routine RunWithoutCompanion();
    engine::Routine GoToCompanions();
    /// Whether one was open.
    bool CloseOpenPanel();

    Slots m_selectedWeaponUIItems;
    Slots m_selectedWeaponPerkUIItems; // the same slots, as the menu of ammunition shows them
    engine::Ref<PreRunItemList> m_weaponList;
    engine::Ref<WeaponOrderButton> m_weaponOrder;

    engine::Ref<LoadoutCompanionItemUI> m_companionLoadoutItem;
    engine::Ref<engine::SceneObject> m_companionSelectionContainer;
    engine::Ref<CompanionSelectorUI> m_companionSelector;
    engine::Ref<engine::SceneObject> m_leaveBehindButton;
    engine::Ref<engine::SceneObject> m_closeCompanionSelectButton;
    engine::Ref<engine::Button> m_companionSelectionCloseButton;
    engine::Ref<engine::ScrollView> m_companionScrollRect;
    engine::Ref<engine::Graphic> m_stageUnlockText;

    engine::Ref<engine::SceneObject> m_squadSavesNode;
    engine::Ref<engine::SceneObject> m_noSquadSavesNode;
    engine::Ref<engine::Graphic> m_squadSavesText;

    engine::Ref<UIOrdering> m_uiOrdering;
    engine::Ref<engine::SceneObject> m_perkSelectListContent;
    engine::Ref<PerkSelectItemUI> m_perkSelectItemPrefab;
    engine::Ref<PerkSelectItemUI> m_perkNoneItem;
    engine::Ref<engine::Graphic> m_perkScrollViewTitle;
    engine::Ref<engine::Button> m_perkCloseButton;
    engine::Ref<engine::SpriteImage> m_leaveEmptyWeaponLogoImage;
    engine::Ref<engine::SceneObject> m_permanentAmmoNode;
    engine::Ref<engine::Graphic> m_permanentAmmoWeaponNameText;
    engine::Ref<engine::Graphic> m_permanentAmmoPerkNameText;
    engine::Ref<engine::SpriteImage> m_permanentAmmoLogoImage;

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Button> m_playButtonUnavailable;
    engine::Ref<engine::Graphic> m_debugLevelNameText; // may be missing
    engine::Ref<engine::Graphic> m_chooseWeaponsText;
    float m_forceEquipNUFDelay = 0.5f; // seconds

    Slots m_selectedWeaponUIItemsCombined;
    std::vector<engine::Ref<PerkSelectItemUI>> m_perkSelectItems;
    Utils::WeaponList m_weaponDefinitions;
    engine::Ref<LevelDefinitionHeader> m_level;
    int m_chapterNumber = 0; // from 0, like the stage
    int m_stageNumber = 0;
    SortPriority m_sortPriority = SortPriority::Level;
    engine::Ref<WeaponLoadoutItem> m_slotWithoutChoice;
    bool m_isStartingRun = false; // until the screen is entered again
    bool m_showsForceEquipInfo = false;
};

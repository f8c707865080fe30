#pragma once

#include "screens/equip/EquipmentSorts.h"
#include "screens/equip/PreRunEquipScreen.h"

class SimpleGridLayout;

/// The grid of weapons to choose from. Its cards are made once and used again.
class PreRunItemList : public engine::Component, public engine::RectListener
{
    ENGINE_TYPE(PreRunItemList, engine::Component)

public:
    void Populate(PreRunEquipScreen& screen, const Utils::WeaponList& weapons);
    void SortList(PreRunEquipScreen::SortPriority priority);
    /// After the slots or the order changed.
    void RefreshAll();
    /// The slot that holds the weapon; −1 for none.
    int GetEquippedIndex(const WeaponDefinition& weapon) const;
    int GetNextWeaponSlotIndexToFill() const { return m_preRunScreen->GetNextWeaponSlotIndexToFill(); }
    /// None beyond the list.
    engine::Animator* GetListItemAnimator(int index) const;

    /// Marks what the event lends. A lent weapon that the player owns is listed again, at the player's level.
    void DuplicateTrialWeapons();
    void TrialCleanup();

    void RectResized() override { Arrange(); }

private:
    EquipWeaponItemUI& AddItem();
    bool IsWeaponChoiceValid(int slot, const WeaponDefinition& weapon) const;
    /// In as many columns as fit.
    void Arrange() const;

    engine::Ref<engine::SceneObject> m_content;
    engine::Ref<EquipWeaponItemUI> m_template; // becomes the first card
    engine::Ref<UIOrdering> m_uiOrdering;
    engine::Ref<SimpleGridLayout> m_layout;

    Utils::EquipmentList m_listItems; // as they are shown
    engine::Ref<PreRunEquipScreen> m_preRunScreen;
    Utils::EquipmentList m_duplicateWeaponSelectItems;
};

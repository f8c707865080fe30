/*
 * Declares a base panel with the shared controls and element pools, and two panels derived from
 * it, for weapons and for companions. Code in the base calls GenerateList when the panel is
 * enabled and after a change of mode, a clearing or a new seed, and the override in the derived
 * class does the drawing.
 */
#pragma once

#include "engine/controls/DropDown.h"
#include "engine/controls/TextField.h"

#include <optional>
#include <string>
#include <vector>

class CompanionDefinition;
class DebugCompanionSelectView;
class EquipWeaponItemUI;
class WeaponDefinition;

/// Developers choose what a run of the endgame variant hands out: one list to choose from, one of what was chosen.
class EndgameSelectDebug : public engine::Component
{
    ENGINE_TYPE(EndgameSelectDebug, engine::Component)

public:
    /// None for text that is no whole number.
    static std::optional<int> NumberIn(const engine::TextField& field);

    virtual std::string SelectType() const { return {}; }
    // ElementAt dereferences this, so a class that makes elements must override it.
    virtual engine::SceneObject* ItemTemplate() const { return nullptr; }
    virtual void GenerateList() {}
    virtual void SetMinSlots() {}
    virtual void SetMaxSlots() {}
    void OnWeaponSelectModeChanged(int mode);
    void OnClearWeapons();
    void OnRandomise();

protected:
    using Elements = std::vector<engine::Ref<engine::SceneObject>>;

    void OnEnable() override;
    void ShowSelection(size_t selected, int slots) const;
    /// Element i, made when it is first needed. `isNew` tells which.
    engine::SceneObject& ElementAt(Elements& elements, size_t i, engine::SceneObject* parent, bool& isNew) const;

    engine::Ref<engine::SceneObject> m_availableListParent;
    engine::Ref<engine::SceneObject> m_selectedListParent;
    engine::Ref<engine::TextField> m_minSlotsField;
    engine::Ref<engine::TextField> m_maxSlotsField;
    engine::Ref<engine::TextLabel> m_selectionText;
    engine::Ref<engine::DropDown> m_dropDown; // of ways to choose weapons
    // Both pools only grow, and elements past the current list are hidden. Their size therefore
    // doesn't tell how many items are listed; ask the manager for that.
    Elements m_availableListElements;
    Elements m_selectedListElements;
};

class EndgameWeaponSelectDebug : public EndgameSelectDebug
{
    ENGINE_TYPE(EndgameWeaponSelectDebug, EndgameSelectDebug)

public:
    // Singular, because ShowSelection adds the "s".
    std::string SelectType() const override { return "Weapon"; }
    engine::SceneObject* ItemTemplate() const override;
    void GenerateList() override;
    void SetMinSlots() override;
    void SetMaxSlots() override;

private:
    // Bound to the elements of the available list, while OnDeselectedItem is bound to those of the
    // selected list.
    void OnSelectedItem(const WeaponDefinition& weapon);
    void OnDeselectedItem(const WeaponDefinition& weapon);

    // A component on the template object. ItemTemplate gives the object to copy, and GenerateList
    // finds the same component again on each copy.
    engine::Ref<EquipWeaponItemUI> m_itemTemplate;
};

class EndgameCompanionSelectDebug : public EndgameSelectDebug
{
    ENGINE_TYPE(EndgameCompanionSelectDebug, EndgameSelectDebug)

public:
    std::string SelectType() const override { return "Companion"; }
    engine::SceneObject* ItemTemplate() const override;
    void GenerateList() override;
    void SetMinSlots() override;
    void SetMaxSlots() override;

private:
    void OnSelectedItem(CompanionDefinition& companion);
    void OnDeselectedItem(CompanionDefinition& companion);

    // Must be set before the panel is enabled, since GenerateList activates its object at once.
    engine::Ref<DebugCompanionSelectView> m_itemTemplate;
};

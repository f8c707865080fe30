#pragma once

#include "content/companions/CompanionDefinition.h"
#include "content/weapons/AmmoDefinition.h"
#include "engine/controls/Graphic.h"
#include "engine/objects/Component.h"
#include "screens/armory/lists/ArmoryItems.h"
#include "ui/tabbar/ArmoryTab.h"
#include "weapons/WeaponQueries.h"

#include <vector>

class GachaDefinitions;
class SimpleGridLayout;

/// Cards of the armory in a grid, under a title.
class ArmoryGroupUI : public engine::Component
{
    ENGINE_TYPE(ArmoryGroupUI, engine::Component)

public:
    /// The rows in sight at once, the other cards one a frame.
    engine::Routine RefreshUI(ArmoryTab currentActiveTab);
    void SetArmoryTab(ArmoryTab tab) { m_armoryTab = tab; }
    int ColumnsIn(float width) const;
    /// With so many cards beside each other.
    void FillWidth(float width, int columns);
    const std::vector<engine::Ref<ArmoryItemUI>>& ArmoryItems() const { return m_armoryItems; }

    virtual bool IsBadged() const { return m_isBadged || GetFirstBadgedWeaponItem(); }
    ArmoryWeaponItemUI* GetFirstBadgedWeaponItem() const;
    /// How far below the list's top the gap above a card begins.
    float DepthOf(const ArmoryItemUI& item) const;

protected:
    /// Another card, at the end.
    template <typename Item>
    Item& AddItem();
    /// Without those that are only ever found on the road.
    void AddWeapons(const Utils::WeaponList& weapons);
    void ResizeThis();

    engine::Ref<engine::Graphic> m_groupTitleText;

private:
    engine::Ref<ArmoryItemUI> m_itemUITemplate;
    engine::Ref<engine::SceneObject> m_groupContainer;
    engine::Ref<SimpleGridLayout> m_itemList;
    ArmoryTab m_armoryTab = ArmoryTab::Weapon;
    std::vector<engine::Ref<ArmoryItemUI>> m_armoryItems;
    bool m_isBadged = false; // whatever its cards say
};

/// The weapons of a class.
class ArmoryClassUI : public ArmoryGroupUI
{
    ENGINE_TYPE_PLAIN(ArmoryClassUI, ArmoryGroupUI)

public:
    void Init(WeaponClass weaponClass);
    ::WeaponClass WeaponClass() const { return m_weaponClass; }

private:
    ::WeaponClass m_weaponClass = ::WeaponClass::NONE;
};

/// The weapons that a chapter of the story unlocks.
class ArmoryChapterUI : public ArmoryGroupUI
{
    ENGINE_TYPE_PLAIN(ArmoryChapterUI, ArmoryGroupUI)

public:
    // In place of a chapter's number, which counts from 1
    static constexpr int Events = -1; // whatever the story does not unlock
    static constexpr int Melee = -2;

    void Init(int chapter);

private:
    static int ChapterOf(const WeaponDefinition& weapon);
};

/// The special ammunition that a class of weapons can unlock, the earliest first.
class ArmoryWeaponPerkClassUI : public ArmoryGroupUI
{
    ENGINE_TYPE(ArmoryWeaponPerkClassUI, ArmoryGroupUI)

public:
    engine::Routine Init(WeaponClass weaponClass, engine::Ref<GachaDefinitions> gachaDefinitions);

private:
    std::vector<engine::Ref<AmmoDefinition>> m_ammoDefinitions;
};

/// The companions of a class.
class CompanionClassUI : public ArmoryGroupUI
{
    ENGINE_TYPE_PLAIN(CompanionClassUI, ArmoryGroupUI)

public:
    void Init(const std::vector<engine::Ref<CompanionDefinition>>& companions,
              CompanionDefinition::CompanionClass companionClass);
    bool IsBadged() const override { return GetFirstBadgedItem() != nullptr; }
    ArmoryCompanionItemUI* GetFirstBadgedItem() const;
};

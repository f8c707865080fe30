/*
 * Keeps the cards of the weapon grid in step with the weapons that the screen offers. Populate
 * comes first: it stores the screen that the other methods ask about slots, fits the number of
 * cards to the weapons, binds them, and adds second cards for lent weapons that the player owns.
 * Those duplicates stand in m_listItems like the rest and are also recorded apart, so that they
 * can be taken out again. SortList changes only the order in m_listItems; RefreshAll then carries
 * it over to the scene and updates each card's state.
 */
#include "screens/equip/PreRunItemList.h"

#include "content/sprites/UIOrdering.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log2.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/events/EventWeaponLoadout.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "screens/equip/Loadout.h"
#include "screens/equip/WeaponLoadoutItem.h"
#include "ui/layout/SimpleGridLayout.h"

#include <algorithm>

void PreRunItemList::Describe(engine::TypeBuilder<PreRunItemList>& type)
{
    type.Field("m_content", &PreRunItemList::m_content)
        .Field("m_template", &PreRunItemList::m_template)
        .Field("m_uiOrdering", &PreRunItemList::m_uiOrdering)
        .Field("m_layout", &PreRunItemList::m_layout);
}

void PreRunItemList::Populate(PreRunEquipScreen& screen, const Utils::WeaponList& weapons)
{
    // An empty list leaves the former cards and screen as they were. The code below relies on at
    // least one weapon, so that the front card is never destroyed.
    if (weapons.empty())
    {
        Log2::Log(LogLevel::Exception, Log2::Core,
                  "Cannot populate PreRunItemList - received empty or null list of weapon definitions");
        return;
    }
    m_preRunScreen = &screen;
    TrialCleanup(); // the cards get other weapons
    if (m_listItems.empty())
        m_listItems.push_back(m_template);
    // Sorting may have moved the template towards the back, where the next loop destroys cards.
    // The front card outlasts that loop, so it becomes the one to copy from.
    m_template = m_listItems.front();
    m_template->GetObject()->SetActive(true);

    for (; m_listItems.size() > weapons.size(); m_listItems.pop_back())
        engine::DestroyNow(m_listItems.back()->GetObject());
    while (m_listItems.size() < weapons.size())
        AddItem();
    for (size_t index = 0; index < weapons.size(); ++index)
        m_listItems[index]->Init(*weapons[index], &screen);
    DuplicateTrialWeapons();
    Arrange();
}

EquipWeaponItemUI& PreRunItemList::AddItem()
{
    EquipWeaponItemUI* item = engine::Instantiate(*m_template, m_content.get());
    item->SetName(m_template->Name());
    ButtonAudioTrigger::AddButtonSoundsToHierarchy(*item->GetObject());
    m_listItems.push_back(item);
    return *item;
}

void PreRunItemList::DuplicateTrialWeapons()
{
    const EventWeaponLoadout* eventWeapons = Loadout::EventWeapons();
    if (!eventWeapons)
        return;
    // Goes through a copy, because AddItem appends to m_listItems and could invalidate its
    // iterators. If A and B are lent and only B is owned, cards A, B, C become A, B, C, B, with
    // the first two marked as trials.
    for (const auto& item : Utils::EquipmentList(m_listItems))
    {
        WeaponDefinition& weapon = *item->WeaponDefinition();
        // Without this test a second call would mark the player's own card as lent and add yet
        // another.
        const bool isListedTwice = std::ranges::any_of(
            m_duplicateWeaponSelectItems, [&](const auto& own) { return own->WeaponDefinition() == &weapon; });
        if (!eventWeapons->IsTrialWeapon(weapon) || isListedTwice)
            continue;
        item->IsTrialWeapon = true;
        if (!Loadout::Owns(weapon))
            continue;
        EquipWeaponItemUI& own = AddItem();
        own.Init(weapon, m_preRunScreen.get());
        m_duplicateWeaponSelectItems.push_back(&own);
    }
}

void PreRunItemList::TrialCleanup()
{
    for (const auto& item : m_listItems)
        item->IsTrialWeapon = false;
    for (const auto& duplicate : std::exchange(m_duplicateWeaponSelectItems, {}))
    {
        // Leaves the list before its object is destroyed, so that m_listItems keeps no card that
        // is gone.
        std::erase(m_listItems, duplicate);
        engine::DestroyNow(duplicate->GetObject());
    }
}

void PreRunItemList::SortList(PreRunEquipScreen::SortPriority priority)
{
    switch (priority)
    {
        using enum PreRunEquipScreen::SortPriority;
    case EventMultiplierThenStartingPower:
        return Utils::SortEquipmentByEventMultiplierThenStartingPower(m_listItems);
    case EventMultiplierThenCurrentPower:
        return Utils::SortEquipmentByEventMultiplierThenCurrentPower(m_listItems);
    case Class:
        return Utils::SortEquipmentByClass(m_listItems, *m_uiOrdering);
    case StartingPower:
        return Utils::SortEquipmentByStartingPower(m_listItems);
    case CurrentPower:
        return Utils::SortEquipmentByCurrentPower(m_listItems);
    // Level has no case of its own and is sorted here too.
    default:
        return Utils::SortEquipmentDefault(m_listItems);
    }
}

void PreRunItemList::RefreshAll()
{
    int place = 0;
    for (const auto& item : m_listItems)
    {
        const WeaponDefinition& weapon = *item->WeaponDefinition();
        const int equipped = GetEquippedIndex(weapon);
        const int next = GetNextWeaponSlotIndexToFill();
        // The test of next has to come before IsWeaponChoiceValid, which uses it as an index. Two
        // cards of one weapon get the same state, as both lookups go by the definition.
        item->UpdateUIState(equipped, equipped < 0 && next >= 0 && IsWeaponChoiceValid(next, weapon));
        item->GetObject()->SetSiblingIndex(place++);
    }
    Arrange();
}

int PreRunItemList::GetEquippedIndex(const WeaponDefinition& weapon) const
{
    return m_preRunScreen->SlotHolding(weapon);
}

bool PreRunItemList::IsWeaponChoiceValid(int slot, const WeaponDefinition& weapon) const
{
    const auto& slots = m_preRunScreen->SelectedWeaponUIItems();
    const auto isInTheWay = [&](const engine::Ref<WeaponLoadoutItem>& other) {
        return other->WeaponDefinition() && Loadout::ExcludeEachOther(weapon, *other->WeaponDefinition());
    };
    // What a slot allows is the player's own, or on the event's list.
    return slots[static_cast<size_t>(slot)]->IsWeaponAllowed(weapon) && std::ranges::none_of(slots, isInTheWay);
}

engine::Animator* PreRunItemList::GetListItemAnimator(int index) const
{
    // A negative index turns into a huge unsigned number, so the one comparison below rejects it
    // as well.
    const auto place = static_cast<size_t>(index);
    return place < m_listItems.size() ? m_listItems[place]->GetComponent<engine::Animator>() : nullptr;
}

void PreRunItemList::Arrange() const
{
    const float width = m_layout->RectTransform().ParentRect()->Size().x;
    m_layout->FillWidth(width, m_layout->ColumnsIn(width));
    m_layout->ArrangeChildren();
}

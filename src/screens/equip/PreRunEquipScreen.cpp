/*
 * Runs the choice of weapons, ammunition and companion before a run. A new flow node reads the
 * level's rules into the slots, closes a slot that can't be filled and builds the list of weapons
 * that fit. Slots are given a position in m_weaponDefinitions, not a weapon index; PositionOf and
 * WeaponAt convert. A tap changes the slots, then slots and list are refreshed, and the play
 * button depends on whether an open slot is still empty. The slots exist twice, on the main page
 * and on the perk page, in the same order.
 */
#include "screens/equip/PreRunEquipScreen.h"

#include "content/Definitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/sprites/UIOrdering.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/equip/CompanionOptionUI.h"
#include "screens/equip/CompanionSelectorUI.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "screens/equip/Loadout.h"
#include "screens/equip/LoadoutCompanionItemUI.h"
#include "screens/equip/PerkSelectItemUI.h"
#include "screens/equip/PreRunItemList.h"
#include "screens/equip/WeaponLoadoutItem.h"
#include "screens/equip/WeaponOrderButton.h"
#include "text/LocaliseTextExtensions.h"
#include "tutorial/NUFStep.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "utils/Constants.h"

#include <algorithm>

namespace
{

// Names the hint both when it is switched on and when it is switched off, so the two always mean
// the same part of the shield.
constexpr const char* ForceEquipInfo = "ForceEquipWeapon";

// Gives −1 where nothing fits, for weapons and slots alike, so callers only have to test for a
// value below 0.
template <typename List, typename Fits>
int PlaceOfFirst(const List& list, Fits fits)
{
    const auto found = std::ranges::find_if(list, fits);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

} // namespace

void PreRunEquipScreen::Describe(engine::TypeBuilder<PreRunEquipScreen>& type)
{
    using Screen = PreRunEquipScreen;
    type.Field("m_selectedWeaponUIItems", &Screen::m_selectedWeaponUIItems)
        .Field("m_selectedWeaponPerkUIItems", &Screen::m_selectedWeaponPerkUIItems)
        .Field("m_weaponList", &Screen::m_weaponList)
        .Field("m_weaponOrder", &Screen::m_weaponOrder)
        .Field("m_companionLoadoutItem", &Screen::m_companionLoadoutItem)
        .Field("m_companionSelectionContainer", &Screen::m_companionSelectionContainer)
        .Field("m_companionSelector", &Screen::m_companionSelector)
        .Field("m_leaveBehindButton", &Screen::m_leaveBehindButton)
        .Field("m_closeCompanionSelectButton", &Screen::m_closeCompanionSelectButton)
        .Field("m_companionSelectionCloseButton", &Screen::m_companionSelectionCloseButton)
        .Field("m_companionScrollRect", &Screen::m_companionScrollRect)
        .Field("m_stageUnlockText", &Screen::m_stageUnlockText)
        .Field("m_squadSavesNode", &Screen::m_squadSavesNode)
        .Field("m_noSquadSavesNode", &Screen::m_noSquadSavesNode)
        .Field("m_squadSavesText", &Screen::m_squadSavesText)
        .Field("m_uiOrdering", &Screen::m_uiOrdering)
        .Field("m_perkSelectListContent", &Screen::m_perkSelectListContent)
        .Field("m_perkSelectItemPrefab", &Screen::m_perkSelectItemPrefab)
        .Field("m_perkNoneItem", &Screen::m_perkNoneItem)
        .Field("m_perkScrollViewTitle", &Screen::m_perkScrollViewTitle)
        .Field("m_perkCloseButton", &Screen::m_perkCloseButton)
        .Field("m_leaveEmptyWeaponLogoImage", &Screen::m_leaveEmptyWeaponLogoImage)
        .Field("m_permanentAmmoNode", &Screen::m_permanentAmmoNode)
        .Field("m_permanentAmmoWeaponNameText", &Screen::m_permanentAmmoWeaponNameText)
        .Field("m_permanentAmmoPerkNameText", &Screen::m_permanentAmmoPerkNameText)
        .Field("m_permanentAmmoLogoImage", &Screen::m_permanentAmmoLogoImage)
        .Field("m_animator", &Screen::m_animator)
        .Field("m_playButtonUnavailable", &Screen::m_playButtonUnavailable)
        .Field("m_debugLevelNameText", &Screen::m_debugLevelNameText)
        .Field("m_chooseWeaponsText", &Screen::m_chooseWeaponsText)
        .Field("m_forceEquipNUFDelay", &Screen::m_forceEquipNUFDelay)
        .Method("PlayOnClick", &Screen::PlayOnClick)
        .Method("BackOnClick", &Screen::BackOnClick)
        .Method("ChangePriority", &Screen::ChangePriority)
        .Method("TurnOnLoadoutSlots", &Screen::TurnOnLoadoutSlots)
        .Method("ClosePerkSelection", &Screen::ClosePerkSelection)
        .Method("ChangeCompanionOnClick", &Screen::ChangeCompanionOnClick)
        .Method("ShowCompanionSelect", &Screen::ShowCompanionSelect)
        .Method("RunWithoutCompanionOnClick", &Screen::RunWithoutCompanionOnClick);
}

engine::Routine PreRunEquipScreen::OnInitialiseRoutine()
{
    // Holds the same slot objects as the two lists, the main page's first. What has to reach every
    // slot, such as a redraw or emptying them, goes through this list.
    m_selectedWeaponUIItemsCombined = m_selectedWeaponUIItems;
    std::ranges::copy(m_selectedWeaponPerkUIItems, std::back_inserter(m_selectedWeaponUIItemsCombined));
    // Built once, because slots are given places in this list. InitNamedSlot may add a weapon at
    // the end; taking one out or sorting the list would make filled slots point at other weapons.
    m_weaponDefinitions = Utils::GetWeaponList({.equippableOnly = true, .order = Utils::WeaponOrder::UnlockChapter});
    m_companionSelector->CompanionSelectionChanged.Add(this, &PreRunEquipScreen::OnCompanionSelectionChanged);
    BuildPerkItems();
    GameContext::Instance()->UIManager->OnPopupEnterEvent.Add(this, &PreRunEquipScreen::OnPopupEnter);
    LocaliseTextExtensions::SetText(m_stageUnlockText, "COMPANION_BOX_UNLOCK_STAGE",
                                    {Constants::CompanionsUnlockStage});
    return UIScreen::OnInitialiseRoutine();
}

void PreRunEquipScreen::OnEnable()
{
    if (const auto game = GameContext::Instance(); game && game->WeaponSkinsManager)
        game->WeaponSkinsManager->OnSkinEquipped.Add(this, &PreRunEquipScreen::OnSkinEquipped);
}

void PreRunEquipScreen::OnDisable()
{
    if (const auto game = GameContext::Instance(); game && game->WeaponSkinsManager)
        game->WeaponSkinsManager->OnSkinEquipped.Remove(this, &PreRunEquipScreen::OnSkinEquipped);
    // Otherwise the shield would go on blocking input after this screen has gone.
    DismissForceEquipInfo();
}

void PreRunEquipScreen::OnFlowNodeChanged(const UIFlowNode& newFlowNode, const UIFlowNode* previousFlowNode)
{
    UIScreen::OnFlowNodeChanged(newFlowNode, previousFlowNode);
    const PlayerProfile& profile = *m_playerProfile;
    m_isStartingRun = false;
    m_sortPriority = SuggestPriority();
    const int stage = profile.GetValue(ProfileKeys::RunStageIndex);
    // Only a stage other than the last one played resets the slots, so a second try at the same
    // stage can keep its weapons.
    if (stage == profile.GetValue(ProfileKeys::UILastStoryStagePlayed).ToInt32())
        RestoreAmmo();
    else
        ResetWeaponSlots();

    // Has to be set before the slots are, since InitSlot reads what they may hold from m_level.
    m_level = Utils::GetLevelHeader(profile.GetValue(ProfileKeys::RunLevelHeaderSelected).ToString());
    m_chapterNumber = profile.GetValue(ProfileKeys::UIChapterIndex);
    m_stageNumber = profile.GetValue(ProfileKeys::UIStageChapterIndex);
    LocaliseTextExtensions::SetText(m_debugLevelNameText, m_level->Name());

    const EventStageDefinition* eventStage = Loadout::IsEventRun() ? Game::Events().GetNextEventStage() : nullptr;
    // There is no return here: the slots and the list below are set up in this case too.
    if (eventStage && eventStage->m_skipPreRunEquip)
        SkipPreRunEquipScreen();

    InitConsumables();
    // InitSlot is about to write all rules anew. If the old slot were still remembered,
    // CloseSlotWithoutChoice would open it again, even in a level that disables it.
    m_slotWithoutChoice = nullptr;
    InitSelectedWeaponsUI(m_selectedWeaponUIItems);
    InitSelectedWeaponsUI(m_selectedWeaponPerkUIItems);
    // Needs the slots filled, since one that isn't the player's choice counts with the weapon it
    // holds.
    CloseSlotWithoutChoice();
    InitWeaponSelectionUI();
    m_companionLoadoutItem->RefreshUI();
    ShowCompanionSelect(false);
}

void PreRunEquipScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    LeadKeys();
    if (!Loadout::IsEventRun() || !Game::Events().EventProgress().ShouldShowForceEquipNUF())
        return;
    // −1 if no slot is forced, which the hint treats like the first slot.
    const int slot =
        PlaceOfFirst(m_selectedWeaponUIItems, [](const auto& item) { return item->m_rules.SlotIsForceEquip; });
    StartRoutine(ShowForceEquipInfo(slot, m_forceEquipNUFDelay));
    // Set when the routine starts and not when it ends, so the hint counts as shown even if the
    // player leaves during the delay.
    m_playerProfile->SetValue(ProfileKeys::EventForceEquipNUFShown, true);
}

// The slots aren't set up anew, so the player's choice survives. All that may have changed
// elsewhere is asked again: the closed slot, the list, the perks, the companion and the squad
// saves.
void PreRunEquipScreen::OnFocusRegained()
{
    UIScreen::OnFocusRegained();
    CloseSlotWithoutChoice(); // the player may come from building a weapon
    InitWeaponSelectionUI();
    RefreshPerkMenu();
    m_companionLoadoutItem->RefreshUI();
    InitConsumables();
    if (m_companionSelectionContainer->ActiveSelf())
        m_companionSelector->RefreshUI();
}

void PreRunEquipScreen::OnScreenExit()
{
    UIScreen::OnScreenExit();
    // InitSlot returns early for a disabled slot and leaves its weapon alone. Emptying all slots
    // here keeps a weapon from this visit out of a slot that the next level disables.
    for (const auto& slot : m_selectedWeaponUIItemsCombined)
        slot->SetCurrentWeapon(WeaponLoadoutItem::NoWeapon);
    m_weaponList->TrialCleanup();
}

void PreRunEquipScreen::OnBackButtonHit()
{
    UIScreen::OnBackButtonHit();
    // One press closes one panel, and only a press with nothing left to close leaves the screen.
    // Once the run is starting, neither happens.
    if (!m_isStartingRun && !CloseOpenPanel())
        ReturnToPreviousFlowNode();
}

void PreRunEquipScreen::OnPopupEnter(std::string_view name)
{
    // The button comes back through RefreshSelectedWeaponsUI, which OnFocusRegained reaches,
    // provided that no open slot is empty.
    if (name != Constants::ArmoryWeaponSelectScreenName || !m_playButtonUnavailable->Interactable())
        return;
    m_playButtonUnavailable->SetInteractable(false);
    engine::Log::Plain("Disable play button!");
}

void PreRunEquipScreen::OnSkinEquipped(const WeaponDefinition&, const WeaponSkinData*)
{
    RefreshSelectedWeaponsUI();
}

// Maps a tutorial step and the place within it to the control that the step points at. The answer
// is null for other steps and places, and also while the companion selector has no items.
engine::Animator* PreRunEquipScreen::GetNufButtonAnimator(int step, int index)
{
    if (step == static_cast<int>(NUFStep::FirstPreRunEquip))
    {
        if (index == 0 || index == 1)
            return m_weaponList->GetListItemAnimator(index);
        if (index == 2)
            return m_playButtonUnavailable->GetComponent<engine::Animator>();
    }
    if (step == static_cast<int>(NUFStep::PreRunEquipSelectDog))
    {
        if (index == 0)
            return m_companionLoadoutItem->ButtonAnimator();
        if (index == 1 && !m_companionSelector->CompanionUIItems().empty())
            return m_companionSelector->CompanionUIItems().front()->ChooseBtnAnimator.get();
    }
    return nullptr;
}

WeaponDefinition* PreRunEquipScreen::WeaponAt(int position) const
{
    // A negative position turns into a huge unsigned number, so this one comparison rejects it
    // along with those past the end.
    const auto place = static_cast<size_t>(position);
    return place < m_weaponDefinitions.size() ? m_weaponDefinitions[place].get() : nullptr;
}

// Takes the index that the profile and the definitions use and gives the place in this screen's
// list, or −1 for a weapon that isn't in it.
int PreRunEquipScreen::PositionOf(int weaponIndex) const
{
    return PlaceOfFirst(m_weaponDefinitions, [&](const auto& weapon) { return weapon->m_weaponIndex == weaponIndex; });
}

// −1 means that the loadout is complete. Disabled slots don't count: with the first one disabled
// and the second empty the answer is 1, and with both disabled it is −1, so a level without
// weapons can be played at once.
int PreRunEquipScreen::GetNextWeaponSlotIndexToFill() const
{
    return PlaceOfFirst(m_selectedWeaponUIItems,
                        [](const auto& slot) { return !slot->m_rules.SlotDisabled && !slot->WeaponDefinition(); });
}

// Looks only at the main page's slots, as PutIntoSlot gives the perk page the same weapon. Empty
// slots are passed over before the indices are compared.
int PreRunEquipScreen::SlotHolding(const WeaponDefinition& weapon) const
{
    return PlaceOfFirst(m_selectedWeaponUIItems, [&](const auto& slot) {
        return slot->WeaponDefinition() && slot->WeaponDefinition()->m_weaponIndex == weapon.m_weaponIndex;
    });
}

WeaponDefinition* PreRunEquipScreen::GetSlotWeaponDefinition(int slot) const
{
    const WeaponLoadoutItem& item = *m_selectedWeaponUIItems.at(static_cast<size_t>(slot));
    // A disabled slot answers null even if a weapon is still set in it, so callers needn't know
    // the rules.
    return item.m_rules.SlotDisabled ? nullptr : item.WeaponDefinition();
}

void PreRunEquipScreen::InitSelectedWeaponsUI(const Slots& slots)
{
    for (size_t index = 0; index < slots.size(); ++index)
        InitSlot(*slots[index], static_cast<int>(index));
    // The same weapon can't be carried twice. If the saved weapon of slot 0 is also forced into
    // slot 1, slot 0 is emptied; in other cases slot 1 gives way. Two empty slots compare equal as
    // well, which only empties an empty slot.
    if (slots.at(1)->WeaponDefinition() == slots[0]->WeaponDefinition()) // the event's choice stays
        slots[slots[1]->m_rules.SlotIsForceEquip ? 0 : 1]->SetCurrentWeapon(WeaponLoadoutItem::NoWeapon);
}

// Turns the level's text for a slot into rules and a first weapon. The cases go from strongest to
// weakest: disabled, forced by the event, any weapon, the name of a class, and in the end the name
// of a weapon.
void PreRunEquipScreen::InitSlot(WeaponLoadoutItem& slot, int index)
{
    const std::string& contents = m_level->m_weaponSlots.at(static_cast<size_t>(index));
    WeaponLoadoutItem::Rules& rules = slot.m_rules;
    // The whole set of rules is replaced, so nothing of the previous level is left in a slot that
    // is used again.
    rules = {.SlotDisabled = m_level->m_disableWeapons || contents.empty() || contents == Constants::WeaponSlotNone ||
                             contents == Constants::WeaponSlotEmpty,
             .SlotIsPlayersChoice = m_level->m_weaponSlotsPlayersChoice[static_cast<size_t>(index)]};
    slot.SetShown(!rules.SlotDisabled);
    if (rules.SlotDisabled)
        return;

    // A forced weapon overrules the level's text and the saved choice, so neither is read after
    // this.
    if (const int forced = m_playerProfile->GetValue(ProfileKeys::RunWeaponSlotForced(index)); forced != -1)
    {
        // Every other rule falls back to its default here, the player's choice among them.
        rules = {.SlotIsForceEquip = true};
        return slot.SetCurrentWeapon(PositionOf(forced));
    }
    slot.SetCurrentWeapon(SavedPosition(index));
    // Notes the loan in the profile again, as SelectWeaponOnClick does when a lent weapon is first
    // taken.
    if (const WeaponDefinition* saved = slot.WeaponDefinition(); saved && !Loadout::Owns(*saved)) // so it was lent
        m_playerProfile->SetValue(ProfileKeys::RunWeaponSlotTrial(index), saved->m_weaponIndex);
    if (contents == Constants::WeaponSlotAny)
    {
        rules.CanEquipAnyWeapon = true;
        // A saved weapon stays only if the slot still allows it. The rule is set one line earlier,
        // so that it is in place when the slot is asked.
        if (!slot.WeaponDefinition() || !slot.IsWeaponAllowed(*slot.WeaponDefinition()))
            slot.SetCurrentWeapon(WeaponIndexAny);
    }
    else if (const auto weaponClass = base::EnumFromName<WeaponClass>(contents))
        rules.WeaponClass = *weaponClass;
    else
        InitNamedSlot(slot, contents);
}

// A text that is neither a keyword nor a class has to name a weapon. An unknown name gives no
// definition, and the slot stays without a weapon.
void PreRunEquipScreen::InitNamedSlot(WeaponLoadoutItem& slot, const std::string& weaponName)
{
    // Clears the flag and tests its old value in one step: the named weapon wins over the level's
    // flag, and the log names the level.
    if (std::exchange(slot.m_rules.SlotIsPlayersChoice, false))
        engine::Log::Error("Weapon slot cannot be players choice with weapon: " + weaponName +
                           ". Level: " + m_level->Name());
    WeaponDefinition* weapon = Utils::GetWeaponDefinitionFromName(weaponName);
    // A slot can only be given a place in the list, so the weapon has to be in it first. With 12
    // weapons in the list the new one gets place 12, and the others keep theirs.
    if (weapon && PositionOf(weapon->m_weaponIndex) < 0) // one that no player could choose
        m_weaponDefinitions.push_back(weapon);
    // SelectWeaponOnClick reads this and leaves the weapon where it is.
    slot.m_rules.SlotNamesWeapon = true;
    slot.SetCurrentWeapon(weapon ? PositionOf(weapon->m_weaponIndex) : WeaponLoadoutItem::NoWeapon);
}

// Closes one of two open slots if no two weapons can fill both, so that the player isn't held up
// by a slot that must stay empty. It can be called again at any time, since it first undoes its
// own last decision.
void PreRunEquipScreen::CloseSlotWithoutChoice()
{
    // Opened before the test below, which asks whether both slots are open. Otherwise a slot once
    // closed would stay so, even after the player has gained a fitting weapon.
    if (const auto closed = std::exchange(m_slotWithoutChoice, nullptr))
    {
        closed->m_rules.SlotDisabled = false;
        closed->SetShown(true);
    }
    RefreshSelectedWeaponsUI();
    const auto isOpen = [](const auto& slot) { return !slot->m_rules.SlotDisabled; };
    if (std::ranges::all_of(m_selectedWeaponUIItems, isOpen) && !CanFillBothSlots())
    {
        // CanFillBothSlots says no only if at least one slot is the player's choice. So if the
        // second isn't, the first is, and a slot with a fixed weapon is never closed.
        m_slotWithoutChoice = m_selectedWeaponUIItems[m_selectedWeaponUIItems[1]->m_rules.SlotIsPlayersChoice ? 1 : 0];
        m_slotWithoutChoice->m_rules.SlotDisabled = true;
        m_slotWithoutChoice->SetCurrentWeapon(WeaponLoadoutItem::NoWeapon);
        // Needed a second time, because the highlight and the play button were worked out while
        // the slot was still open.
        RefreshSelectedWeaponsUI();
    }
    // Counted again after the closing, so the text asks for one weapon when only one slot is left.
    const bool takesTwo = std::ranges::all_of(m_selectedWeaponUIItems, isOpen);
    LocaliseTextExtensions::SetText(m_chooseWeaponsText, m_level->m_disableWeapons ? "NO_WEAPONS_HERE"
                                                         : takesTwo                ? "CHOOSE_TWO_WEAPONS"
                                                                                   : "CHOOSE_A_WEAPON");
}

// Looks for two different weapons, one for each slot, that may be carried together. It stops at
// the first pair, as the question is only whether there is one.
bool PreRunEquipScreen::CanFillBothSlots() const
{
    const WeaponLoadoutItem& first = *m_selectedWeaponUIItems[0];
    const WeaponLoadoutItem& second = *m_selectedWeaponUIItems[1];
    // With nothing left to choose there is nothing to close, even if the two fixed weapons would
    // exclude each other.
    if (!first.m_rules.SlotIsPlayersChoice && !second.m_rules.SlotIsPlayersChoice)
        return true;
    // A slot that isn't the player's choice takes only the weapon it already holds. So with a
    // fixed weapon in one slot, the search is for a partner to that weapon.
    const auto takes = [](const WeaponLoadoutItem& slot, const WeaponDefinition& weapon) {
        return slot.m_rules.SlotIsPlayersChoice ? slot.IsWeaponAllowed(weapon) : slot.WeaponDefinition() == &weapon;
    };
    for (const auto& one : m_weaponDefinitions)
        if (takes(first, *one))
            for (const auto& other : m_weaponDefinitions)
                if (other != one && takes(second, *other) && !Loadout::ExcludeEachOther(*one, *other))
                    return true;
    return false;
}

void PreRunEquipScreen::InitWeaponSelectionUI()
{
    // Gathered class by class in the order of the screen, and within a class and slot in the order
    // of m_weaponDefinitions. A weapon that fits both slots is added once, and a class that the
    // ordering lacks gets no cards.
    Utils::WeaponList candidates;
    for (const WeaponClass weaponClass : m_uiOrdering->m_weaponClassOrder)
        for (const auto& slot : m_selectedWeaponUIItems)
            for (const auto& weapon : m_weaponDefinitions)
                if (slot->m_rules.SlotIsPlayersChoice && weapon->m_class == weaponClass &&
                    slot->IsWeaponAllowed(*weapon) && std::ranges::find(candidates, weapon) == candidates.end())
                    candidates.push_back(weapon);
    m_weaponList->GetObject()->SetActive(!candidates.empty()); // a stage may leave nothing to choose
    // Sorting is offered only if there are more weapons than slots: with two slots, from the third
    // weapon on.
    m_weaponOrder->GetObject()->SetActive(candidates.size() > m_selectedWeaponUIItems.size());
    if (!candidates.empty())
        m_weaponList->Populate(*this, candidates);
    RefreshWeaponList();
}

void PreRunEquipScreen::RefreshWeaponList()
{
    m_weaponOrder->Show(m_sortPriority);
    m_weaponList->SortList(m_sortPriority);
    m_weaponList->RefreshAll();
}

// Moves the keyboard or controller focus to the next thing to do: the first card in the list while
// a slot is empty, then the play button. Without an event system or a card the focus stays where
// it is.
void PreRunEquipScreen::LeadKeys() const
{
    const engine::Component* control = m_playButtonUnavailable.get();
    if (GetNextWeaponSlotIndexToFill() >= 0)
        control = m_weaponList->GetComponentInChildren<EquipWeaponItemUI>();
    if (engine::EventSystem* events = engine::EventSystem::Current(); events && control)
        events->LeadKeysTo(control->GetObject());
}

// The order by multiplier is suggested only for event runs, as outside them that sort changes
// nothing.
PreRunEquipScreen::SortPriority PreRunEquipScreen::SuggestPriority()
{
    return Loadout::IsEventRun() ? SortPriority::EventMultiplierThenStartingPower : SortPriority::StartingPower;
}

// The player's order lasts until the next change of flow node, which puts the suggested one back.
void PreRunEquipScreen::ChangePriority(SortPriority priority)
{
    m_sortPriority = priority;
    RefreshWeaponList();
}

void PreRunEquipScreen::RefreshSelectedWeaponsUI()
{
    for (const auto& slot : m_selectedWeaponUIItemsCombined)
    {
        slot->RefreshUI();
        // Comes after the slot's own refresh, so that hiding a disabled slot has the last word.
        if (slot->m_rules.SlotDisabled)
            slot->SetShown(false);
    }
    // One answer serves both the highlight and the play button, so they can't disagree: either a
    // slot is marked as next, or the run can start.
    const int next = GetNextWeaponSlotIndexToFill();
    for (const auto& slot : m_selectedWeaponUIItems)
        if (next >= 0)
            slot->ApplySelectionHighlightUI(slot->WeaponSlotIndex() == next);
    m_playButtonUnavailable->SetInteractable(next < 0);
}

// Switches on the main page's slots whatever their rules say, so also a disabled one.
void PreRunEquipScreen::TurnOnLoadoutSlots()
{
    for (const auto& slot : m_selectedWeaponUIItems)
    {
        slot->GetObject()->SetActive(true);
        slot->RefreshUI();
    }
}

// Keeps the main page and the perk page in step. Both lists have to be in the same order, and
// NoWeapon as the position empties the pair.
void PreRunEquipScreen::PutIntoSlot(int slot, int position)
{
    m_selectedWeaponUIItems[static_cast<size_t>(slot)]->SetCurrentWeapon(position);
    m_selectedWeaponPerkUIItems[static_cast<size_t>(slot)]->SetCurrentWeapon(position);
}

// Works as a switch: a weapon in a slot is taken out, any other goes into the first empty one.
// Taking out doesn't ask for validOption, since a weapon has to be removable even if it couldn't
// be chosen now.
void PreRunEquipScreen::SelectWeaponOnClick(const EquipWeaponItemUI& item, bool validOption)
{
    const WeaponDefinition& weapon = *item.WeaponDefinition();
    if (const int holder = SlotHolding(weapon); holder >= 0)
    {
        if (m_selectedWeaponUIItems[static_cast<size_t>(holder)]->m_rules.SlotNamesWeapon)
            return; // nothing could be put back into that slot
        // Raised while the weapon is still in its slot. OnWeaponSelected is the other way round
        // and comes once the slot is filled.
        OnWeaponDeselected.Raise(weapon);
        PutIntoSlot(holder, WeaponLoadoutItem::NoWeapon);
        // Without this the profile would still name a lent weapon for a slot that is now empty.
        m_playerProfile->ResetValueToDefault(ProfileKeys::RunWeaponSlotTrial(holder));
    }
    else if (validOption)
    {
        // A valid weapon may still find no room. Then nothing has changed, and neither a refresh
        // nor an event is due.
        const int slot = GetNextWeaponSlotIndexToFill();
        if (slot < 0)
            return;
        PutIntoSlot(slot, PositionOf(weapon.m_weaponIndex));
        Audio::PlayWeaponSelect(weapon);
        OnWeaponSelected.Raise(weapon, slot);
        // Written in both cases, so that the player's own weapon clears the mark of a lent one
        // that was in this slot before.
        if (item.IsTrialWeapon)
            m_playerProfile->SetValue(ProfileKeys::RunWeaponSlotTrial(slot), weapon.m_weaponIndex);
        else
            m_playerProfile->ResetValueToDefault(ProfileKeys::RunWeaponSlotTrial(slot));
    }
    RefreshSelectedWeaponsUI();
    RefreshWeaponList();
    // Reached after taking out as well, but then a slot is empty and the method ends here. If only
    // one slot is open, filling that one is enough to go on.
    if (GetNextWeaponSlotIndexToFill() >= 0)
        return;
    LeadKeys();
    OnBothWeaponsSelected.Raise();
}

void PreRunEquipScreen::SelectedWeaponOnClick(WeaponLoadoutItem& slot)
{
    const WeaponDefinition* weapon = slot.WeaponDefinition();
    // Asked first, because a forced slot isn't the player's choice either and would otherwise open
    // the details instead of the hint.
    if (slot.m_rules.SlotIsForceEquip)
        StartRoutine(ShowForceEquipInfo(slot.WeaponSlotIndex(), 0.0f));
    else if (weapon && !slot.m_rules.SlotIsPlayersChoice)
        Loadout::OpenDetails(*weapon);
    else if (weapon)
    {
        OnWeaponDeselected.Raise(*weapon);
        slot.SetCurrentWeapon(WeaponLoadoutItem::NoWeapon);
        RefreshSelectedWeaponsUI();
        RefreshWeaponList();
    }
}

// A long press opens the details whatever the slot's rules are, and does nothing for an empty
// slot.
void PreRunEquipScreen::SelectedWeaponOnHeld(const WeaponLoadoutItem& slot)
{
    if (const WeaponDefinition* weapon = slot.WeaponDefinition())
        Loadout::OpenDetails(*weapon);
}

void PreRunEquipScreen::InitConsumables()
{
    const SurvivalEventManager& events = Game::Events();
    // 0 outside events, which hides both nodes below.
    const int perJourney = Loadout::IsEventRun() ? events.NumSquadSavesPerJourney() : 0;
    const int used = m_playerProfile->GetValue(ExtensionMethods::EventSquadSavesThisJourneyKey(events.ActiveTrack()));
    // With 3 per journey and 1 used, 2 are left and the first node shows. With 3 used, 0 are left
    // and the other one takes over.
    const int left = perJourney - used;
    m_squadSavesNode->SetActive(perJourney > 0 && left > 0);
    m_noSquadSavesNode->SetActive(perJourney > 0 && left < 1);
    LocaliseTextExtensions::SetText(m_squadSavesText, std::to_string(left));
}

// Puts up the hint that a weapon is forced, and leaves it there when the routine ends;
// DismissForceEquipInfo takes it down on a tap or when the screen is disabled.
engine::Routine PreRunEquipScreen::ShowForceEquipInfo(int slot, float delay)
{
    if (m_showsForceEquipInfo || (Loadout::IsEventRun() && Game::Events().GetForceEquipWeaponLevelForNextStage() >= 0))
        co_return;
    // Set before the wait, so that a second tap on the slot during the delay doesn't start the
    // hint again.
    m_showsForceEquipInfo = true;
    const engine::Ref<InputShieldScreen> shield = GameContext::Instance()->UIManager->InputShield();
    // The shield goes up before the delay, so the player can't change anything in the meantime.
    shield->EnableInputShield(true, false);
    shield->EnableFullScreenButton(true);
    if (delay > 0.0f)
        co_await engine::Seconds(delay);
    shield->EnableNUFUI("AtSecondSlot", slot == 1);
    shield->EnableNUFUI(ForceEquipInfo, true);
    // Added only after the wait, so a tap made before the hint appears doesn't dismiss it.
    shield->OnFullScreenButtonClick.Add(this, &PreRunEquipScreen::DismissForceEquipInfo);
}

void PreRunEquipScreen::DismissForceEquipInfo()
{
    const auto game = GameContext::Instance();
    // The exchange runs first, so the flag is cleared even if the game's parts are already gone.
    // If no hint was up, the method ends here and leaves the shield alone, which others may be
    // using.
    if (!std::exchange(m_showsForceEquipInfo, false) || !game || !game->UIManager || !game->UIManager->InputShield())
        return;
    InputShieldScreen& shield = *game->UIManager->InputShield();
    shield.EnableNUFUI(ForceEquipInfo, false);
    shield.EnableInputShield(false, false);
    shield.EnableFullScreenButton(false);
    shield.OnFullScreenButtonClick.Remove(this, &PreRunEquipScreen::DismissForceEquipInfo);
}

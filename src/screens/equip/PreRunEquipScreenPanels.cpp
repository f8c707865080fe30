/*
 * Runs the two panels beside the weapon slots: the menu of special ammunition and the selector of
 * companions. Opening and closing go through animator triggers, and CloseOpenPanel reads the
 * animator's state to learn which panel is open. A choice is written outside the screen first,
 * ammunition through SpecialAmmoHelpers and the companion to the profile. The slots or the
 * companion item are then refreshed and the panel closes. StartRun later picks both choices up
 * from there.
 */
#include "screens/equip/PreRunEquipScreen.h"

#include "content/Definitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/sprites/UIOrdering.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "screens/equip/CompanionSelectorUI.h"
#include "screens/equip/Loadout.h"
#include "screens/equip/LoadoutCompanionItemUI.h"
#include "screens/equip/PerkSelectItemUI.h"
#include "screens/equip/WeaponLoadoutItem.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "ui/shield/InputShield.h"
#include "ui/tabbar/FrameScreen.h"
#include "weapons/WeaponQueries.h"

namespace
{

// CloseOpenPanel compares these with the animator's current state, so they must match the names of
// its idle states.
constexpr engine::NameHash CompanionsOpenState = "PreRunEquip_IdleCompanion";
constexpr engine::NameHash PerksOpenState = "PreRunEquip_IdlePerksMenu";
constexpr float SecondsToLeaveBehind = 1.0f;

} // namespace

// Raises the click of the panel's own close button, so whatever listens to that button runs as if
// the player had pressed it. A panel counts as open only in its idle state; in any other state
// nothing is closed and the result is false.
bool PreRunEquipScreen::CloseOpenPanel()
{
    const engine::AnimatorState state = m_animator->CurrentState();
    if (state.Is(CompanionsOpenState))
        m_companionSelectionCloseButton->OnClick().Raise();
    else if (state.Is(PerksOpenState))
        m_perkCloseButton->OnClick().Raise();
    else
        return false;
    return true;
}

// Adds to the list without clearing it, so a second call would show each ammunition twice. The
// item for STANDARD stays out of m_perkSelectItems, which is why RefreshPerkMenu sets it up
// separately.
void PreRunEquipScreen::BuildPerkItems()
{
    m_perkNoneItem->Bind(*this, AmmoType::STANDARD);
    for (const AmmoType ammo : m_uiOrdering->m_ammoOrder)
    {
        PerkSelectItemUI* item = engine::Instantiate(*m_perkSelectItemPrefab, m_perkSelectListContent.get());
        item->SetName(base::EnumToText(ammo));
        item->Bind(*this, ammo);
        m_perkSelectItems.push_back(item);
    }
}

void PreRunEquipScreen::EquipPerkOnClick(const WeaponLoadoutItem& slot)
{
    if (!slot.WeaponDefinition())
        return;
    // RefreshPerkMenu takes its weapon from the view that is shown, so this must come before it.
    for (const auto& view : m_selectedWeaponPerkUIItems)
        view->SetShown(view->WeaponSlotIndex() == slot.WeaponSlotIndex());
    RefreshPerkMenu();
    // A close request still pending would shut the menu again as it opens.
    m_animator->ResetTrigger("ClosePerks");
    m_animator->SetTrigger("OpenPerks");
    OnEquipPerkClick.Raise();
}

void PreRunEquipScreen::RefreshPerkMenu()
{
    const auto view =
        std::ranges::find_if(m_selectedWeaponPerkUIItems, [](const auto& slot) { return slot->IsShown(); });
    const WeaponDefinition* weapon = view == m_selectedWeaponPerkUIItems.end() ? nullptr : (*view)->WeaponDefinition();
    // Without a shown view, or with an empty slot, the menu keeps its former contents.
    if (!weapon)
        return;
    m_perkNoneItem->Init(weapon->m_class, weapon->m_weaponIndex);
    m_leaveEmptyWeaponLogoImage->SetSprite(Utils::GetWeaponDetailsSprite(*weapon, Utils::GetWeaponSpritesDefinition()));
    ShowPermanentAmmo(*weapon);

    const WeaponSkinData* skin = weapon->CurrentSkin();
    for (const auto& item : m_perkSelectItems)
    {
        // What the weapon or its current skin already brings is not offered as a choice.
        if (item->AmmoType() == weapon->m_permanentSpecialAmmo || (skin && item->AmmoType() == skin->m_ammoType))
            item->GetObject()->SetActive(false);
        else
            item->Init(weapon->m_class, weapon->m_weaponIndex);
    }
    LocaliseTextExtensions::SetText(m_perkScrollViewTitle, "AVAILABE_GUNNAME_PERKS",
                                    {Utils::GetWeaponTitle(weapon->m_weaponIndex)});
}

// STANDARD stands for no permanent ammunition. The node is then hidden and its texts are left as
// they were.
void PreRunEquipScreen::ShowPermanentAmmo(const WeaponDefinition& weapon)
{
    const AmmoType ammo = weapon.m_permanentSpecialAmmo;
    m_permanentAmmoNode->SetActive(ammo != AmmoType::STANDARD);
    if (ammo == AmmoType::STANDARD)
        return;
    LocaliseTextExtensions::SetText(m_permanentAmmoWeaponNameText, Utils::GetWeaponTitle(weapon.m_weaponIndex));
    LocaliseTextExtensions::SetText(m_permanentAmmoPerkNameText, SpecialAmmoHelpers::GetAmmoTypeStringTableKey(ammo));
    m_permanentAmmoLogoImage->SetSprite(SpecialAmmoHelpers::GetSpecialAmmoSprite(weapon.m_class, ammo, true, false));
}

void PreRunEquipScreen::PerkOnClick(const PerkSelectItemUI& item)
{
    // The false marks this as the choice made on the screen; StartRun copies it into the one for
    // the run.
    SpecialAmmoHelpers::SetSelectedAmmo(item.WeaponClass(), item.WeaponIndex(), item.AmmoType(), false);
    RefreshSelectedWeaponsUI();
    ClosePerkSelection();
}

void PreRunEquipScreen::ClosePerkSelection()
{
    m_animator->SetTrigger("ClosePerks");
}

// A flashlight level rules companions out, even a forced one. An event that does not allow them
// still does so when a companion is forced: a forced value of 0 is enough, −1 is not.
bool PreRunEquipScreen::CompanionsAllowed() const
{
    if (m_level->m_isFlashlight)
        return false;
    if (!Loadout::IsEventRun())
        return true;
    const EventDefinition* event = Game::Events().CurrentEvent();
    return (event && event->m_companionsAllowed) ||
           m_playerProfile->GetValue(ProfileKeys::RunCompanionSlotForced).ToInt32() >= 0;
}

engine::ScrollView* PreRunEquipScreen::CompanionScrollRect() const
{
    return m_companionScrollRect.get();
}

void PreRunEquipScreen::ChangeCompanionOnClick()
{
    // A forced companion cannot be exchanged, so the selector stays closed, but listeners still
    // hear of the click.
    if (m_playerProfile->IsValueDefault(ProfileKeys::RunCompanionSlotForced))
        ShowCompanionSelect(true);
    OnChangeCompanionClick.Raise();
}

void PreRunEquipScreen::ShowCompanionSelect(bool show)
{
    m_companionSelectionContainer->SetActive(show);
    // Clears the opposite trigger, so that a quick change between open and closed does not leave
    // an old request to undo the new one.
    m_animator->ResetTrigger(show ? engine::NameHash("CloseCompanions") : engine::NameHash("OpenCompanions"));
    m_animator->SetTrigger(show ? engine::NameHash("OpenCompanions") : engine::NameHash("CloseCompanions"));
    if (show)
        m_companionSelector->RefreshUI();
}

void PreRunEquipScreen::ShowCloseCompanionSelectButtons(bool show)
{
    m_leaveBehindButton->SetActive(show);
    m_closeCompanionSelectButton->SetActive(show);
}

// An index of −1 means no companion. The choice is flushed at once, so it outlasts this visit even
// if no run follows.
void PreRunEquipScreen::OnCompanionSelectionChanged(int companionIndex)
{
    m_playerProfile->SetValue(ProfileKeys::UISelectedCompanion, companionIndex);
    m_playerProfile->Flush();
    m_companionLoadoutItem->RefreshUI();
    ShowCompanionSelect(false);
    OnCompanionSelectionChangedEvent.Raise();
}

void PreRunEquipScreen::RunWithoutCompanionOnClick()
{
    StartRoutine(RunWithoutCompanion());
}

engine::Routine PreRunEquipScreen::RunWithoutCompanion()
{
    OnCompanionSelectionChanged(-1);
    // Keeps input away during the wait, so that the player cannot change the loadout before Play.
    Utils::EnableInputShield(true, false);
    co_await engine::Seconds(SecondsToLeaveBehind);
    PlayOnClick();
    // PlayOnClick may refuse, for instance while a slot is still to be filled, and the player then
    // needs the screen back. Once a run is starting, the shield stays up.
    if (!m_isStartingRun)
        Utils::EnableInputShield(false, false);
}

void PreRunEquipScreen::GetCampanionOnClick()
{
    StartRoutine(GoToCompanions());
}

engine::Routine PreRunEquipScreen::GoToCompanions()
{
    // The result does not matter: the tab changes whether or not a panel was open.
    CloseOpenPanel();
    co_await engine::NextFrame();
    GameContext::Instance()->UIManager->Frame()->GotoTab(FrameButton::Companions);
}

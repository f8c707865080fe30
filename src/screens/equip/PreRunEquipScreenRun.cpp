/*
 * Turns the loadout on the screen into the profile values for a run, then leaves for the game.
 * PlayOnClick checks that the run may start and stores the slots, while SkipPreRunEquipScreen
 * fills them by itself; both end in StartRun. Separate values remember the loadout between visits:
 * BackOnClick saves them, and handing over a story or event stage clears them. The ammunition
 * chosen on the screen and that of the run are also kept apart, and StartRun must copy one to the
 * other before the clearing.
 */
#include "screens/equip/PreRunEquipScreen.h"

#include "content/levels/LevelDefinitionHeader.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/equip/Loadout.h"
#include "screens/equip/WeaponLoadoutItem.h"
#include "ui/UIManager.h"
#include "ui/loading/LoadingScreenTipManager.h"
#include "ui/popups/Popups.h"
#include "utils/Constants.h"

namespace
{

// forRun picks which of two choices is set: false for the one shown on the screen, true for the
// one the run uses.
void ChooseAmmo(const WeaponDefinition& weapon, AmmoType ammo, bool forRun)
{
    SpecialAmmoHelpers::SetSelectedAmmo(weapon.m_class, weapon.m_weaponIndex, ammo, forRun);
}

// An empty slot gives STANDARD, which RestoreAmmo later skips.
AmmoType ChosenAmmo(const WeaponDefinition* weapon)
{
    return weapon ? SpecialAmmoHelpers::GetSelectedAmmo(weapon->m_weaponIndex, false) : AmmoType::STANDARD;
}

} // namespace

void PreRunEquipScreen::BackOnClick()
{
    if (m_isStartingRun || GameContext::Instance()->UIManager->CurrentScreen() != this)
        return;
    SaveLoadout();
    ReturnToPreviousFlowNode();
}

// Saves places in m_weaponDefinitions, not weapon indices, so they fit only a list in the same
// order. Negative values for slots without a weapon are saved as they are.
void PreRunEquipScreen::SaveLoadout()
{
    m_playerProfile->SetValue(ProfileKeys::UILastStoryStagePlayed,
                              m_playerProfile->GetValue(ProfileKeys::RunStageIndex));
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
    {
        const WeaponLoadoutItem& item = *m_selectedWeaponUIItems[static_cast<size_t>(slot)];
        m_playerProfile->SetValue(ProfileKeys::UILastWeaponSlotContents(slot), item.CurrentWeaponIndexIndex());
        m_playerProfile->SetValue(ProfileKeys::UILastAmmoSlotContents(slot),
                                  static_cast<int>(ChosenAmmo(item.WeaponDefinition())));
    }
}

int PreRunEquipScreen::SavedPosition(int slot) const
{
    // The list may have been longer when this was saved.
    const int position = m_playerProfile->GetValue(ProfileKeys::UILastWeaponSlotContents(slot));
    // With five weapons a saved 4 is kept and a 5 becomes NoWeapon. The cast keeps the comparison
    // signed: without it, WeaponIndexAny (−2) would turn into a huge number and be lost. WeaponAt
    // gives none for the negative places that pass.
    return position < static_cast<int>(m_weaponDefinitions.size()) ? position : WeaponLoadoutItem::NoWeapon;
}

void PreRunEquipScreen::RestoreAmmo()
{
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
    {
        const WeaponDefinition* weapon = WeaponAt(SavedPosition(slot));
        const std::string key = ProfileKeys::UILastAmmoSlotContents(slot);
        const auto ammo = static_cast<AmmoType>(m_playerProfile->GetValue(key).ToInt32());
        if (!weapon || ammo <= AmmoType::STANDARD)
            continue;
        // The stock may have been used up since the loadout was saved. The saved value is then
        // forgotten and the weapon's present choice is left alone.
        if (SpecialAmmoHelpers::GetAmmoCount(weapon->m_class, ammo) < 1)
            m_playerProfile->ResetValueToDefault(key);
        else
            ChooseAmmo(*weapon, ammo, false);
    }
}

void PreRunEquipScreen::ResetWeaponSlots()
{
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
    {
        // The weapon is found through the saved place, so its ammunition must be set back before
        // that place is reset.
        if (const WeaponDefinition* weapon = WeaponAt(SavedPosition(slot)))
            ChooseAmmo(*weapon, AmmoType::STANDARD, false);
        m_playerProfile->ResetValueToDefault(ProfileKeys::UILastWeaponSlotContents(slot));
        m_playerProfile->ResetValueToDefault(ProfileKeys::UILastAmmoSlotContents(slot));
    }
}

void PreRunEquipScreen::PlayOnClick()
{
    // Keys still reach the button while the screen fades, and under the loading screen.
    if (m_isStartingRun || GameContext::Instance()->UIManager->CurrentScreen() != this)
        return;
    // Any slot still to be filled stops Play without a message.
    if (GetNextWeaponSlotIndexToFill() >= 0)
        return;
    if (Loadout::IsEventRun() && !Game::Events().CheckConnectivity(false, true))
        return;
    if (Loadout::IsEventRun() && !Game::Events().GetNextEventStage()) // the next event has taken its place
        return Utils::LaunchGeneralMessagePopup("ERROR_EVENT_FINISHED");
    if (StoreSelectedWeapons())
        return StartRun();
    // StartRun does its own flush; here the slots are already written but no run follows, so they
    // are flushed separately.
    m_playerProfile->Flush();
    Utils::LaunchGeneralMessagePopup("POPUP_EMPTY_PLAYERS_CHOICE_SLOT_CONFIRM_MSG");
}

// Goes on after an empty slot, so the profile gets the contents of every slot even when the result
// is false.
bool PreRunEquipScreen::StoreSelectedWeapons()
{
    bool isComplete = true;
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
    {
        const std::string contents = SlotContents(slot);
        m_playerProfile->SetValue(ProfileKeys::RunWeaponSlotContents(slot), contents);
        isComplete &= contents != Constants::WeaponSlotEmpty;
    }
    return isComplete;
}

// The order of the checks decides. A disabled slot gives WeaponSlotNone even if it holds a weapon,
// and a weapon's name wins over the remaining rules. An empty slot left to the player gives
// WeaponSlotEmpty, the one result that holds Play back, before the rules for any weapon or for a
// class are looked at.
std::string PreRunEquipScreen::SlotContents(int slot) const
{
    const WeaponLoadoutItem& item = *m_selectedWeaponUIItems[static_cast<size_t>(slot)];
    if (item.m_rules.SlotDisabled)
        return std::string(Constants::WeaponSlotNone);
    if (const WeaponDefinition* weapon = item.WeaponDefinition())
        return weapon->Name();
    if (item.m_rules.SlotIsPlayersChoice)
        return std::string(Constants::WeaponSlotEmpty);
    if (item.CurrentWeaponIndexIndex() == WeaponIndexAny)
        return std::string(Constants::WeaponSlotAny);
    if (item.m_rules.WeaponClass != WeaponClass::NONE)
        return base::EnumToText(item.m_rules.WeaponClass);
    engine::Log::Warning(base::Format("Unknown weapon slot contents for slot {0}. Level: {1}", slot, m_level->Name()));
    return std::string(Constants::WeaponSlotNone);
}

// Fills the slots without the player. A forced weapon goes first; a slot of the player's choice
// takes the next from the ordered list; other slots get WeaponSlotNone. With A, B and C in that
// order, A forced into slot 0 and slot 1 free to choose, slot 1 gets B.
void PreRunEquipScreen::SkipPreRunEquipScreen()
{
    const auto forcedInto = [this](int slot) {
        return WeaponAt(PositionOf(m_playerProfile->GetValue(ProfileKeys::RunWeaponSlotForced(slot))));
    };
    Utils::WeaponList best = Utils::GetWeaponListOrderedByLevel();
    // Forced weapons leave the list, so that none is handed out a second time. Only slots 0 and 1
    // are looked at here, so more slots would need more checks.
    std::erase_if(best, [&](const auto& weapon) {
        return !weapon->m_equippable || weapon.get() == forcedInto(0) || weapon.get() == forcedInto(1);
    });
    auto next = best.begin();
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
    {
        const WeaponDefinition* weapon = forcedInto(slot);
        // The list moves on only when a weapon is taken from it, so a forced slot uses none up.
        if (!weapon && m_level->m_weaponSlotsPlayersChoice[static_cast<size_t>(slot)] && next != best.end())
            weapon = next++->get();
        m_playerProfile->SetValue(ProfileKeys::RunWeaponSlotContents(slot),
                                  weapon ? weapon->Name() : std::string(Constants::WeaponSlotNone));
    }
    m_playerProfile->Flush();
    StartRun();
}

void PreRunEquipScreen::StartRun()
{
    // From here on PlayOnClick and BackOnClick do nothing.
    m_isStartingRun = true;
    PlayerProfile& profile = *m_playerProfile;
    profile.PauseProfileWrites(true); // until the run begins: a level that never loads has not been played
    profile.SetValue(ProfileKeys::RunCompanion,
                     CompanionsAllowed() ? profile.GetValue(ProfileKeys::UISelectedCompanion).ToInt32() : -1);
    // Goes through all weapons, not just the chosen ones, so that a weapon outside the slots does
    // not keep special ammunition from an earlier run. It must come before the hand-over, where
    // ResetWeaponSlots may set the screen's choices back to STANDARD.
    for (const auto& weapon : m_weaponDefinitions)
        ChooseAmmo(*weapon, SlotHolding(*weapon) >= 0 ? ChosenAmmo(weapon.get()) : AmmoType::STANDARD, true);

    bool isReplaying = false;
    if (profile.GetCurrentGameMode() == GameMode::Story)
        isReplaying = HandOverStoryStage();
    else if (Loadout::IsEventRun())
        HandOverEventStage();
    profile.SetValue(ProfileKeys::RunReplayingStage, isReplaying);
    profile.ResetValueToDefault(ProfileKeys::RunPrimaryWeaponAmmoOverride);
    profile.Flush();
    // Raised once the profile holds the values of the run, so listeners can read them.
    OnRunStarting.Raise();
    StartRoutine(LoadRun());
}

bool PreRunEquipScreen::HandOverStoryStage()
{
    PlayerProfile& profile = *m_playerProfile;
    profile.SetValue(ProfileKeys::RunChapterIndex, m_chapterNumber);
    profile.SetValue(ProfileKeys::RunStageChapterIndex, m_stageNumber);
    ResetWeaponSlots();
    // Both numbers must match, since stage 2 of another chapter is a different stage.
    const bool isReplaying = m_chapterNumber == profile.GetValue(ProfileKeys::RunPrevChapterIndex).ToInt32() &&
                             m_stageNumber == profile.GetValue(ProfileKeys::RunPrevStageChapterIndex).ToInt32();
    // The intro belongs to chapter 0, stage 0. Playing that stage twice in a row shows it only the
    // first time, but coming back after another stage shows it again.
    profile.SetValue(ProfileKeys::RunShowIntroCutscene, !isReplaying && m_chapterNumber == 0 && m_stageNumber == 0);
    return isReplaying;
}

void PreRunEquipScreen::HandOverEventStage()
{
    SurvivalEventManager& events = Game::Events();
    // Side stories keep their stage under a key of their own, so the two kinds of event do not
    // overwrite each other.
    const auto key = events.IsSideStoryEvent() ? ProfileKeys::RunSideStoryStageIndex : ProfileKeys::RunEventStageIndex;
    events.RunStarted();
    m_playerProfile->SetValue(key, events.EventProgress().CurrentStage());
    ResetWeaponSlots();
}

// The trigger waits until ShowBeforeRun has finished, so the flow does not move on before it.
engine::Routine PreRunEquipScreen::LoadRun()
{
    co_await GameContext::Instance()->LoadingScreenTipManager->ShowBeforeRun();
    Trigger("EnterGame");
}

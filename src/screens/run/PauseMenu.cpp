/*
 * Fills the pause menu from the state of the run each time Init is called. The heading depends on
 * the game mode, the sub-panels refresh themselves, and the key hints follow from the player's
 * weapons, grenades and squad. Nothing here listens for changes, so what shows is the state at the
 * time of Init. OnDismiss is its counterpart and undoes the blur.
 */
#include "screens/run/PauseMenu.h"

#include "content/levels/LevelDefinitionHeader.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/options/AudioControlUI.h"
#include "screens/run/PauseMenuChallengeUI.h"
#include "screens/run/PauseMenuControlUI.h"
#include "screens/run/PauseMenuDailyModeUI.h"
#include "screens/run/PauseMenuEventUI.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/hud/SquadAbilityHUDButtons.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/abilities/SecondaryFireComponent.h"
#include "weapons/projectiles/GrenadeAttack.h"

#include <algorithm>
#include <array>

using LocaliseTextExtensions::SetText;

namespace
{

// Asks the equipped weapon as well as both slots. If it is one of the two, asking twice changes
// nothing. Empty slots are null and are passed over.
bool HasWeaponWithAbility()
{
    const PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    return std::ranges::any_of(
        std::array{attack.EquippedWeapon(), attack.PrimaryWeapon(), attack.SecondaryWeapon()},
        [](const WeaponBehaviour* weapon) { return weapon && weapon->SecondaryFireWeaponComponent(); });
}

/// Perhaps all thrown by now; some runs never give any.
bool HasGrenades()
{
    const auto game = GameContext::Instance();
    // A count of 0 still passes, so the key stays after the last throw; a negative count does not.
    // The level's header can rule grenades out whatever the count is.
    return game->GrenadeAttack->Grenades() >= 0 && !game->WorldManager->m_levelDefinitionHeader->m_disableGrenades;
}

} // namespace

void PauseMenu::Describe(engine::TypeBuilder<PauseMenu>& type)
{
    type.Field("m_normalHeading", &PauseMenu::m_normalHeading)
        .Field("m_eventHeading", &PauseMenu::m_eventHeading)
        .Field("m_headingText", &PauseMenu::m_headingText)
        .Field("m_chapterText", &PauseMenu::m_chapterText)
        .Field("m_eventNameText", &PauseMenu::m_eventNameText)
        .Field("m_eventStageText", &PauseMenu::m_eventStageText)
        .Field("m_contolUI", &PauseMenu::m_contolUI)
        .Field("m_challengeUI", &PauseMenu::m_challengeUI)
        .Field("m_dailyModeUI", &PauseMenu::m_dailyModeUI)
        .Field("m_eventUI", &PauseMenu::m_eventUI)
        .Field("m_musicControl", &PauseMenu::m_musicControl)
        .Field("m_sfxControl", &PauseMenu::m_sfxControl)
        .Field("m_quitText", &PauseMenu::m_quitText)
        .Field("m_restartButton", &PauseMenu::m_restartButton)
        .Field("m_swapKey", &PauseMenu::m_swapKey)
        .Field("m_grenadeKey", &PauseMenu::m_grenadeKey)
        .Field("m_abilityKey", &PauseMenu::m_abilityKey)
        .Field("m_squadKey", &PauseMenu::m_squadKey)
        .Field("m_backgroundBlur", &PauseMenu::m_backgroundBlur);
}

void PauseMenu::Init()
{
    ShowHeading();
    // These are called in every mode. The challenge, daily and event panels each check the mode
    // themselves and switch their own object on or off, so no choice is needed here.
    m_challengeUI->RefreshUI();
    m_contolUI->RefreshUI();
    m_dailyModeUI->RefreshUI();
    m_eventUI->RefreshUI();
    m_musicControl->RefreshUI();
    m_sfxControl->RefreshUI();
    const UIHUD& display = *GameContext::Instance()->HUD;
    // The display decides what leaving is called and whether a restart is allowed, so the menu
    // holds no rules of its own for either.
    SetText(m_quitText, display.ExitName());
    m_restartButton->SetActive(display.CanRestart());
    m_swapKey->SetActive(GameContext::Instance()->PlayerAttack->SecondaryWeapon() != nullptr);
    m_grenadeKey->SetActive(HasGrenades());
    m_abilityKey->SetActive(HasWeaponWithAbility());
    m_squadKey->SetActive(display.SquadAbilityHUDButtons()->ButtonCount() > 0);
    if (m_backgroundBlur)
        m_backgroundBlur->SetEnabled(true);
}

// Belongs after each Init: the blur switched on there is switched off nowhere else in this class,
// and the control panel is told here that the menu closes.
void PauseMenu::OnDismiss()
{
    if (m_backgroundBlur)
        m_backgroundBlur->SetEnabled(false);
    m_contolUI->OnDismiss();
}

void PauseMenu::ShowHeading() const
{
    const GameMode mode = GameContext::Instance()->PlayerProfile->GetCurrentGameMode();
    // Exactly one of the two headings is on. Story and daily runs share the normal one, and their
    // branches below fill the same heading text.
    m_normalHeading->SetActive(mode != GameMode::Event);
    m_eventHeading->SetActive(mode == GameMode::Event);
    switch (mode)
    {
    case GameMode::Story:
        return ShowStoryHeading();
    case GameMode::Daily:
        // A daily run has no chapter. ShowStoryHeading switches this text on again, because the
        // same menu may have hidden it here.
        m_chapterText->GetObject()->SetActive(false);
        return SetText(m_headingText, "DAILY_TITLE_CARNAGE");
    case GameMode::Event:
        return ShowEventHeading();
    }
}

void PauseMenu::ShowStoryHeading() const
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // The profile counts chapters and stages from 0, while the texts count from 1.
    const int chapter = profile.GetValue(ProfileKeys::RunChapterIndex).ToInt32() + 1;
    const int stage = profile.GetValue(ProfileKeys::RunStageChapterIndex).ToInt32() + 1;
    m_chapterText->GetObject()->SetActive(true);
    SetText(m_chapterText, "STORY_CHAPTER_NUMBER", {chapter});
    // Builds the text key with two digits for each number: chapter index 2 and stage index 4
    // become 3 and 5, which gives LEVEL_TITLE_03_05.
    SetText(m_headingText, StringUtils::Format("LEVEL_TITLE_{0,2:00}_{1,2:00}", chapter, stage));
}

// Needs a current event, which it uses without asking; ShowHeading comes here only in event mode.
// The stage is counted from 0, so stage 0 is shown as 1.
void PauseMenu::ShowEventHeading() const
{
    const SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    SetText(m_eventStageText, "EVENTS_STAGE_NUMBER", {events.EventProgress().CurrentStage() + 1});
    SetText(m_eventNameText, events.CurrentEvent()->m_eventName);
}

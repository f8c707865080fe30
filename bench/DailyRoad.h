/*
 * Rewrites the profile so that the chosen day counts as today's, then opens the daily screen
 * through the interface's own event and waits for it. The profile has to be written before the
 * event.
 */
#pragma once

#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "game/GameContext.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "online/GameClock.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/SteppedGame.h"
#include "ui/UIManager.h"

/// Today becomes that day, and its screen opens, from which it is played.
inline void OpenDailyRoad(SteppedGame& game, const DailyModeDefinition& day)
{
    PlayerProfile& profile = SteppedGame::Profile();
    // The index is stored together with the current date, which ties the chosen day to today.
    profile.SetValue(ProfileKeys::DailyModePrevDefinition,
                     DailyModeDefinition::DayProfileValue{Utils::GetCurrentDate(), day.m_Index}.Serialize());
    profile.SetValue(ProfileKeys::DailyModeProgress, 0);
    profile.SetValue(ProfileKeys::DailyModeGoalsEarned, 0); // else what they bring comes first
    profile.SetValue(ProfileKeys::DailyModeGoalsAwarded, 0);
    CompetitiveEndgameModeManager::Instance()->m_hasShownBorrowedWeaponPopup = true;
    SteppedGame::UI().Trigger("FrameDailyOnClick");
    game.WaitForScreen("DailyMode");
}

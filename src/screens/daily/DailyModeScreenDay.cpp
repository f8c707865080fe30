// Which day it is, and what it lends.

#include "content/Definitions.h"
#include "content/GameBalancingManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/spawning/StoryProxyZombies.h"
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "online/GameClock.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/daily/DailyModeScreen.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "text/TextKeys.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

using DayProfileValue = DailyModeDefinition::DayProfileValue;

// Looks up today's definition and hands it back, or null when there is none. Called from the daily
// screen it also leaves a record in the profile, date and index together, so that the day can be
// told later.
const DailyModeDefinition* DailyModeScreen::CurrentDayDefintion(bool calledOnDailyScreen)
{
    const DailyModeDefinition* day = DailyModeDefinitions::DayOfToday();
    const base::DateTime today = Utils::GetCurrentDate();
    // Without a definition there is no index to store, and a date equal to the Unix epoch is not
    // stored either. In both cases the earlier record stays as it was.
    if (day && calledOnDailyScreen && today != base::DateTime::UnixEpoch())
        GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::DailyModePrevDefinition,
                                                         DayProfileValue{today, day->m_Index}.Serialize());
    return day;
}

int DailyModeScreen::GetTimeTillNextDay()
{
    return Utils::GetTimeUntilNextDay();
}

// The order matters. SetupProgress compares the stored day with m_daysSinceEpoch, so that is read
// first. ChoosePrizeWeaponParts needs both m_day and the flag that SetupProgress raises, so it
// comes last.
void DailyModeScreen::RefreshCurrentDay()
{
    m_daysSinceEpoch = Utils::GetCurrentDay();
    m_weeksSinceEpoch = Utils::GetCurrentWeek();
    SetupProgress();
    m_day = CurrentDayDefintion(true);
    ChoosePrizeWeaponParts();
}

/// Goals and bests belong to one day.
void DailyModeScreen::SetupProgress()
{
    // Lowered before the early return, so that entering again on the same day leaves the weapon
    // already chosen alone.
    m_chooseWeaponPartsPending = false;
    PlayerProfile& profile = *m_playerProfile;
    // Any other number starts afresh, an earlier one as well as a later one.
    if (profile.GetValue(ProfileKeys::DailyModeEpochDay).ToInt32() == m_daysSinceEpoch)
        return;
    if (!profile.GetValue(ProfileKeys::DailyModeFirstDaySeen).ToBoolean())
        profile.SetValue(ProfileKeys::DailyModeFirstDaySeen, true);
    DailyModeDefinitions::BeginFirstDay();
    // The counts of goals earned and awarded are not among the values reset here. Goals that were
    // earned but not yet counted can thus still be awarded.
    profile.SetValue(ProfileKeys::DailyModePrevProgress, 0);
    profile.SetValue(ProfileKeys::DailyModeProgress, 0);
    profile.SetValue(ProfileKeys::DailyModeEpochDay, m_daysSinceEpoch);
    profile.SetValue(ProfileKeys::DailyModeNumAttempts, 0);
    profile.SetValue(ProfileKeys::DailyModeBeaten, 0);
    profile.SetValue(ProfileKeys::DailyModeUpsellsShown, 0);
    profile.SetValue(ProfileKeys::DailyModeUpsellBought, false);
    profile.SetValue(ProfileKeys::DailyModeRunCompleted, false);
    profile.SetValue(ProfileKeys::DailyModeKillsHighScore, 0);
    profile.SetValue(ProfileKeys::DailyModeDistanceHighScore, 0);
    m_chooseWeaponPartsPending = true;
    profile.Flush();
}

/// Parts for any weapon are for the same one all day, and for another than the day before.
void DailyModeScreen::ChoosePrizeWeaponParts()
{
    // The flag is read and lowered in one step, so one reset leads to one choice at most.
    if (!std::exchange(m_chooseWeaponPartsPending, false) || !m_day)
        return;
    // A negative m_prizeData stands for parts of any weapon. Empty places in the list are passed
    // over, and the first match is the one used.
    const auto parts = std::ranges::find_if(m_day->m_completionPrizes, [](const auto& prize) {
        return prize && prize->m_type == PrizeType::WeaponPart && prize->m_prizeData < 0;
    });
    if (parts == m_day->m_completionPrizes.end())
        return;
    const auto& lowPriority = GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_removalList;
    // Read before the line below overwrites it, since the choice needs to know the weapon of the
    // last time.
    const int previous = m_playerProfile->GetValue(ProfileKeys::DailyModePrizeWeaponPartIndex);
    m_playerProfile->SetValue(ProfileKeys::DailyModePrizeWeaponPartIndex,
                              (*parts)->ChooseWeaponPartIndex(*m_playerProfile, previous, lowPriority));
    m_playerProfile->Flush();
}

void DailyModeScreen::InitWeapon()
{
    // Without a day m_level becomes null. InitCompanion relies on this: where m_level is set,
    // m_day is too.
    m_level = m_day ? Utils::GetLevelHeader(m_day->m_stageHeaderName) : nullptr;
    if (!m_level || m_level->m_weaponSlots.front() == Constants::WeaponSlotAny)
        return;
    m_weapon = Utils::GetWeaponDefinitionFromName(m_level->m_weaponSlots.front());
    // A recommended level of 12 for a weapon with 10 levels gives 10.
    if (m_weapon)
        m_levelToSetWeapon = std::min(RecommendedWeaponLevel(), m_weapon->NumWeaponLevels());
}

// The day's own level wins, and -1 means that it has none. Otherwise the story decides, by the
// stage after the highest one completed: with 4 done, the recommendation for stage 5 in the
// current chapter is used. m_day must be set.
int DailyModeScreen::RecommendedWeaponLevel() const
{
    if (m_day->m_primaryWeaponLevelOverride != -1)
        return m_day->m_primaryWeaponLevelOverride;
    const int stage = m_playerProfile->GetCurrentChapter().HighestStageCompleted() + 1;
    return m_storyProxyZombies->GetProxyZombieSelectionForStage(m_playerProfile->GetCurrentChapterIndex(), stage)
        .m_recommendedWeaponLevel;
}

void DailyModeScreen::InitCompanion()
{
    if (!m_level)
        return;
    const auto companions = m_level->m_levelSquadData.CompanionDefinitions();
    // A negative index turns into a huge number here, so the check below refuses it together with
    // those past the end.
    const auto place = static_cast<size_t>(m_day->m_companionSquadIndex);
    if (place >= companions.size())
        return;
    m_companion = companions[place];
    m_levelToSetCompanion = m_day->m_companionLevelOverride;
}

// Without a reliable server time the label asks the player to go online, and the timers show only
// the clock sign.
void DailyModeScreen::RefreshTimer()
{
    const bool isReliable = Utils::GetServerTimeReliable();
    LocaliseTextExtensions::SetText(m_endsInText,
                                    isReliable ? Constants::GeneralUIEndsIn : Constants::GeneralGoOnlineKey);
    int timeLeft = 0;
    // While the server is still on the screen's day, the time left is counted down. Once it is
    // past that day, the screen is entered again to take up the new one. Otherwise the time stays
    // at 0.
    if (const int today = Utils::GetServerDaysSinceEpoch(); isReliable && today == m_daysSinceEpoch)
        timeLeft = GetTimeTillNextDay();
    else if (isReliable && today > m_daysSinceEpoch)
        OnScreenEnter();
    const std::string text =
        Utils::ClockSign + (isReliable ? Utils::GetTimeString(static_cast<float>(timeLeft)) : std::string());
    for (const auto& timer : m_timerText)
        timer->SetText(text);
}

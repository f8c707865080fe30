#include "screens/daily/DailyKillCounter.h"

#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/daily/DailyModeDefinition.h"
#include "liveops/daily/DailyModeManager.h"
#include "online/GameClock.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/daily/DailyModeScreen.h"
#include "text/LocaliseText.h"
#include "text/SmartText.h"

namespace
{

/// What the day's goals count decides which of the two bests it is about.
int64_t OwnBest()
{
    const DailyModeDefinition* day = DailyModeScreen::CurrentDayDefintion(false);
    return GameContext::Instance()->PlayerProfile->GetValue(
        day && day->CountsDistance() ? ProfileKeys::DailyModeDistanceHighScore : ProfileKeys::DailyModeKillsHighScore);
}

} // namespace

void DailyKillCounter::Describe(engine::TypeBuilder<DailyKillCounter>& type)
{
    type.Field("m_killCounterText", &DailyKillCounter::m_killCounterText)
        .Field("m_rankText", &DailyKillCounter::m_rankText)
        .Field("m_leaderBoardButton", &DailyKillCounter::m_leaderBoardButton)
        .Field("m_leaderboardInfo", &DailyKillCounter::m_leaderboardInfo);
}

void DailyKillCounter::UpdateText() const
{
    const DailyModeManager& competition = *DailyModeManager::Instance();
    // After midnight, the board is yesterday's until the backend has told of another.
    const auto* ranked = competition.HasLeaderboardExpired() ? nullptr : competition.PlayerScore();
    const int64_t score = ranked ? ranked->Score : OwnBest();
    m_killCounterText->SetParameter(StringUtils::FormatThousandSeperator(score));
    m_killCounterText->OnLocalise();
    m_rankText->SetText(ranked ? StringUtils::Format("#{0}", ranked->Rank) : "#--");
    m_rankText->GetObject()->SetActive(ranked);
    m_leaderBoardButton->SetActive(score > 0);
    m_leaderboardInfo->SetActive(!Utils::IsOffline());
}

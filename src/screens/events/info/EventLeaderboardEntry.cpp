#include "screens/events/info/EventLeaderboardEntry.h"

#include "content/sprites/LeaderboardTierIcons.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "text/TextExtensions.h"
#include "utils/values/Texts.h"

void EventLeaderboardEntry::Describe(engine::TypeBuilder<EventLeaderboardEntry>& type)
{
    type.Field("m_aliasText", &EventLeaderboardEntry::m_aliasText)
        .Field("m_rankText", &EventLeaderboardEntry::m_rankText)
        .Field("m_scoreText", &EventLeaderboardEntry::m_scoreText)
        .Field("m_tierBadge", &EventLeaderboardEntry::m_tierBadge)
        .Field("m_pointsIcon", &EventLeaderboardEntry::m_pointsIcon)
        .Field("m_tierIcons", &EventLeaderboardEntry::m_tierIcons);
}

void EventLeaderboardEntry::ShowLoading() const
{
    for (const auto& text : {m_rankText, m_scoreText, m_aliasText})
        text->SetText({});
}

void EventLeaderboardEntry::Init(const LeaderboardScore& score)
{
    m_scoreEntry = score;
    RefreshAlias();
    m_rankText->SetText('#' + StringUtils::FormatThousandSeperator(score.Rank));
    if (m_pointsIcon)
        m_pointsIcon->GetObject()->SetActive(!GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::ZQ1EDaily));
    m_scoreText->SetText(
        StringUtils::Format("{0} <s=0.73>{1}</s>", StringUtils::FormatThousandSeperator(score.Score), ScoreSuffix()));
}

std::string EventLeaderboardEntry::ScoreSuffix()
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    if (profile.GetCurrentGameMode() == GameMode::Daily)
        return Localisation::Translate(Utils::GetMetrixString(
            profile.GetValue(ProfileKeys::RunDailyModeKills) ? Utils::Metric::Kills : Utils::Metric::Distance));
    constexpr std::string_view Number = "{0}";
    const std::string points = Localisation::Translate("EVENT_POINTS").substr(Number.size());
    return points.substr(std::min(points.find_first_not_of(' '), points.size()));
}

bool EventLeaderboardEntry::IsPlayers(const LeaderboardScore& score)
{
    const OnlineServiceManager::UserPtr& user = GameContext::Instance()->OnlineServiceManager->User();
    return user && user->OrbaltID == score.UserID;
}

std::string EventLeaderboardEntry::AliasOf(const LeaderboardScore& score)
{
    return ExtensionMethods::AsPlainText(IsPlayers(score) ? GameContext::Instance()->OnlineServiceManager->User()->Alias
                                                          : score.Alias);
}

void EventLeaderboardEntry::RefreshAlias() const
{
    if (m_scoreEntry && GameContext::Instance()->OnlineServiceManager->User())
        m_aliasText->SetText(AliasOf(*m_scoreEntry));
}

void EventLeaderboardEntry::ShowTier(int tier) const
{
    if (!m_tierBadge)
        return;
    engine::Sprite* icon = tier >= 0 && m_tierIcons ? m_tierIcons->GetTierIcon(tier) : nullptr;
    m_tierBadge->GetObject()->SetActive(icon != nullptr);
    if (icon)
        m_tierBadge->SetSprite(icon);
}

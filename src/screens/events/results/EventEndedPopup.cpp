#include "screens/events/results/EventEndedPopup.h"

#include "content/economy/JsonReads.h"
#include "content/sprites/LeaderboardTierIcons.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/events/EventDefinition.h"
#include "screens/events/EventParts.h"
#include "screens/events/info/EventLeaderboardEntry.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"

#include <algorithm>

using Brenzo::Core::JsonMap;
using Brenzo::Core::JsonValue;
using LocaliseTextExtensions::SetText;

void EventEndedPopup::TopSurvivorDisplay::Describe(engine::TypeBuilder<TopSurvivorDisplay>& type)
{
    type.Field("m_survivorName", &TopSurvivorDisplay::m_survivorName)
        .Field("m_points", &TopSurvivorDisplay::m_points)
        .Field("m_isVIP", &TopSurvivorDisplay::m_isVIP);
}

void EventEndedPopup::Describe(engine::TypeBuilder<EventEndedPopup>& type)
{
    type.Field("m_tierIcons", &EventEndedPopup::m_tierIcons)
        .Field("m_eventNameText", &EventEndedPopup::m_eventNameText)
        .Field("m_collectButton", &EventEndedPopup::m_collectButton)
        .Field("m_rankText", &EventEndedPopup::m_rankText)
        .Field("m_pointsText", &EventEndedPopup::m_pointsText)
        .Field("m_tierImage", &EventEndedPopup::m_tierImage)
        .Field("m_tierRangeText", &EventEndedPopup::m_tierRangeText)
        .Field("m_crateNode", &EventEndedPopup::m_crateNode)
        .Field("m_goldNode", &EventEndedPopup::m_goldNode)
        .Field("m_goldAmountText", &EventEndedPopup::m_goldAmountText)
        .Field("m_modPointsNode", &EventEndedPopup::m_modPointsNode)
        .Field("m_topSurvivors", &EventEndedPopup::m_topSurvivors)
        .Method("CollectOnClick", &EventEndedPopup::CollectOnClick);
}

void EventEndedPopup::SetContents(std::shared_ptr<const EventDefinition> eventDef, RankedRewardResult rewardResult,
                                  int gold, Online::Leaderboards::Scores top3Scores)
{
    s_collecting = false;
    s_eventDef = std::move(eventDef);
    s_rewardResult = std::move(rewardResult);
    s_gold = gold;
    s_top3Scores = std::move(top3Scores);
}

void EventEndedPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    s_collecting = false;
    m_collectButton->SetInteractable(true);
    if (!s_eventDef)
        return;
    SetText(m_eventNameText, s_eventDef->m_eventName);
    ShowPlayer();
    for (const auto& node : {m_crateNode, m_modPointsNode})
        if (node)
            node->SetActive(false);
    m_goldNode->SetActive(s_gold > 0);
    SetText(m_goldAmountText, EventParts::Number(s_gold) + ' ' + Localisation::Translate("CURRENCY_PREMIUM"));
    ShowTopSurvivors();
}

void EventEndedPopup::ShowPlayer() const
{
    SetText(m_rankText, "LEADERBOARD_RANK", {EventParts::Number(s_rewardResult.Rank)});
    SetText(m_pointsText, "EVENT_POINTS", {EventParts::Number(s_rewardResult.Score)});
    const EventDefinition::RewardTier tier = s_eventDef->GetRewardTier(static_cast<int>(s_rewardResult.Rank));
    engine::Sprite* badge = m_tierIcons->GetTierIcon(tier.index);
    m_tierImage->GetObject()->SetActive(badge != nullptr);
    m_tierImage->SetSprite(badge);
    m_tierRangeText->GetObject()->SetActive(s_rewardResult.Reward.has_value());
    if (const auto& reward = s_rewardResult.Reward)
        SetText(m_tierRangeText,
                StringUtils::Format(tier.bottomTier ? "#{0:N0}+" : "#{0:N0} - #{1:N0}", reward->MinRank.value_or(1),
                                    reward->MaxRank.value_or(reward->MinRank.value_or(1))));
}

void EventEndedPopup::ShowTopSurvivors() const
{
    for (size_t place = 0; place < std::min(m_topSurvivors.size(), s_top3Scores.size()); ++place)
    {
        const auto& score = s_top3Scores[place];
        const TopSurvivorDisplay& row = m_topSurvivors[place];
        SetText(row.m_survivorName, EventLeaderboardEntry::AliasOf(score));
        SetText(row.m_points, "EVENT_POINTS", {EventParts::Number(score.Score)});
        const JsonValue read = ReadJson(score.ScoreMetaData.value_or(std::string()));
        const auto* data = read.As<JsonMap>();
        if (row.m_isVIP)
            row.m_isVIP->SetActive(data && ReadInteger(*data, "VIP", 0) != 0);
    }
}

void EventEndedPopup::CollectOnClick()
{
    m_collectButton->SetInteractable(false);
    s_collecting = true;
}

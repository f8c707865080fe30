/*
 * Fills one row of a leaderboard with a player's name, score, rank and metric. Init does all the
 * work from the score it is given and keeps nothing of it, so a row can be filled again with
 * another score.
 */
#include "screens/daily/FinalPlacementLeaderboardScoreUI.h"

#include "core/log/Log2.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/daily/DailyModeManager.h"
#include "screens/events/info/EventLeaderboardEntry.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "ui/widgets/states/UIStateRules.h"

void FinalPlacementLeaderboardScoreUI::Describe(engine::TypeBuilder<FinalPlacementLeaderboardScoreUI>& type)
{
    type.Field("m_aliasText", &FinalPlacementLeaderboardScoreUI::m_aliasText)
        .Field("m_scoreText", &FinalPlacementLeaderboardScoreUI::m_scoreText)
        .Field("m_metric", &FinalPlacementLeaderboardScoreUI::m_metric)
        .Field("m_rankText", &FinalPlacementLeaderboardScoreUI::m_rankText)
        .Field("m_metricStateRule", &FinalPlacementLeaderboardScoreUI::m_metricStateRule)
        .Field("m_ownMark", &FinalPlacementLeaderboardScoreUI::m_ownMark);
}

void FinalPlacementLeaderboardScoreUI::Init(const Brenzo::Orbalt::Services::LeaderboardScore* score,
                                            Utils::Metric metric) const
{
    // The pointer itself decides: null hides the row, and a score shows one again that was hidden
    // before.
    GetObject()->SetActive(score);
    if (!score)
    {
        Log2::Log(LogLevel::Error, DailyModeManager::DodozererevUzuviruLogCategory,
                  "ERROR: Invalid LeaderboardScore - cannot initialise FinalPlacementLeaderboardScoreUI");
        return;
    }
    // Passes over labels that were not assigned, so a layout may leave some of them out.
    const auto show = [](const engine::Ref<SmartText>& label, const std::string& text) {
        if (label)
            label->SetText(text);
    };
    show(m_aliasText, EventLeaderboardEntry::AliasOf(*score));
    show(m_scoreText, StringUtils::Format("{0}", score->Score));
    show(m_rankText, StringUtils::Format("{0}", score->Rank));
    show(m_metric, Localisation::Translate(Utils::GetMetrixString(metric)));
    // The metric's name serves as the tag, so the rules must use the same spelling.
    if (m_metricStateRule)
        m_metricStateRule->ApplyRulesWithTag(base::EnumToText(metric));
    // Set both ways, so that a row used again for someone else loses the mark.
    if (m_ownMark)
        m_ownMark->SetActive(EventLeaderboardEntry::IsPlayers(*score));
}

/*
 * Fills a table row once, on creation, with the label of a statistic and its values for this run
 * and for all time.
 */
#include "screens/menu/results/ResultsStatItem.h"

#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "profile/PlayerStats.h"
#include "text/LocaliseTextExtensions.h"

using LocaliseTextExtensions::SetText;

void ResultsStatItem::Describe(engine::TypeBuilder<ResultsStatItem>& type)
{
    type.Field("m_statProfileKey", &ResultsStatItem::m_statProfileKey)
        .Field("m_nameText", &ResultsStatItem::m_nameText)
        .Field("m_currentRunText", &ResultsStatItem::m_currentRunText)
        .Field("m_allTimeText", &ResultsStatItem::m_allTimeText);
}

void ResultsStatItem::OnCreate()
{
    const PlayerStats* stats = engine::FindComponent<PlayerStats>();
    // With no stats component or no key all three texts are set to empty. The conditionals below
    // evaluate only the arm they choose, so a null `stats` is not dereferenced. The key serves
    // twice, as the label's text key and to look up both values.
    const bool isKnown = stats && !m_statProfileKey.empty();
    SetText(m_nameText, isKnown ? m_statProfileKey : "");
    SetText(m_currentRunText, isKnown ? StringUtils::Format("{0:N0}", stats->GetCurrentRunStat(m_statProfileKey)) : "");
    SetText(m_allTimeText, isKnown ? StringUtils::Format("{0:N0}", stats->GetAllTimeStat(m_statProfileKey)) : "");
}

#include "screens/menu/results/ResultsStatItem.h"

#include "core/text/StringUtils.h"
#include "engine/controls/TextLabel.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "profile/PlayerStats.h"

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
    const bool isKnown = stats && !m_statProfileKey.empty();
    m_nameText->SetText(isKnown ? m_statProfileKey : "");
    m_currentRunText->SetText(isKnown ? StringUtils::Format("{0:N0}", stats->GetCurrentRunStat(m_statProfileKey)) : "");
    m_allTimeText->SetText(isKnown ? StringUtils::Format("{0:N0}", stats->GetAllTimeStat(m_statProfileKey)) : "");
}

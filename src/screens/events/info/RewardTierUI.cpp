#include "screens/events/info/RewardTierUI.h"

#include "content/sprites/LeaderboardTierIcons.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "screens/rewards/RewardTiles.h"
#include "text/SmartText.h"

void RewardTierUI::Describe(engine::TypeBuilder<RewardTierUI>& type)
{
    type.Field("m_tierBadge", &RewardTierUI::m_tierBadge)
        .Field("m_tierIcons", &RewardTierUI::m_tierIcons)
        .Field("m_tierRanksText", &RewardTierUI::m_tierRanksText)
        .Field("m_prizeUI", &RewardTierUI::m_prizeUI)
        .Field("m_regularFrame", &RewardTierUI::m_regularFrame)
        .Field("m_selectedFrame", &RewardTierUI::m_selectedFrame);
}

void RewardTierUI::Init(const Brenzo::Orbalt::Services::Reward& reward, int tierNum, bool isLast,
                        const EventDefinition* event)
{
    if (m_tierBadge && m_tierIcons)
        m_tierBadge->SetSprite(m_tierIcons->GetTierIcon(tierNum));
    if (m_tierRanksText)
        m_tierRanksText->SetText(StringUtils::Format(isLast ? "#{0:N0}+" : "#{0:N0} - #{1:N0}",
                                                     reward.MinRank.value_or(1),
                                                     reward.MaxRank.value_or(reward.MinRank.value_or(1))));
    for (size_t slot = 0; slot < m_prizeUI.size(); ++slot)
    {
        const bool hasPrize = slot < reward.Items().size();
        m_prizeUI[slot]->GetObject()->SetActive(hasPrize);
        if (hasPrize)
            m_prizeUI[slot]->Init(reward.Items()[slot].Data, event);
    }
    SetSelect(false);
}

void RewardTierUI::SetSelect(bool select) const
{
    if (m_regularFrame)
        m_regularFrame->SetActive(!select);
    if (m_selectedFrame)
        m_selectedFrame->SetActive(select);
}

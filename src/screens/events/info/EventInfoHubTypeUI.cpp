#include "screens/events/info/EventInfoHubTypeUI.h"

#include "content/EventDefinitions.h"
#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "screens/events/EventChallengeUI.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "screens/events/EventParts.h"
#include "screens/events/cards/GenericEventSelectItemUI.h"
#include "screens/events/cards/GenericEventUIDefinitions.h"
#include "screens/events/info/RewardTierUI.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"

#include <algorithm>

using LocaliseTextExtensions::SetText;

namespace
{

bool Match(const EventChallenge& one, const EventChallenge& other)
{
    return engine::Approximately(one.m_bonusMultiplier, other.m_bonusMultiplier) &&
           one.m_challengeType == other.m_challengeType && one.m_companionIndex == other.m_companionIndex &&
           one.m_weaponID == other.m_weaponID;
}

auto CountMatches(const EventInfoHubTypeUI::Challenges& challenges, const EventChallenge& challenge)
{
    return std::ranges::count_if(challenges, [&](const EventChallenge& other) { return Match(challenge, other); });
}

const std::vector<Brenzo::Orbalt::Services::Reward>* RewardsOf(const EventDefinition& event)
{
    const auto& record = event.m_limitedTimeEvent;
    return record && record->Rewards && !record->Rewards->empty() ? &*record->Rewards : nullptr;
}

} // namespace

void EventInfoHubTypeUI::Describe(engine::TypeBuilder<EventInfoHubTypeUI>& type)
{
    type.Field("m_titleText", &EventInfoHubTypeUI::m_titleText)
        .Field("m_descriptionText", &EventInfoHubTypeUI::m_descriptionText)
        .Field("m_eventNameText", &EventInfoHubTypeUI::m_eventNameText)
        .Field("m_timerEndsStartsInText", &EventInfoHubTypeUI::m_timerEndsStartsInText)
        .Field("m_picture", &EventInfoHubTypeUI::m_picture)
        .Field("m_uiDefinitions", &EventInfoHubTypeUI::m_uiDefinitions)
        .Field("m_eventChallengeIconUIs", &EventInfoHubTypeUI::m_eventChallengeIconUIs)
        .Field("m_eventChallengeIconsParent", &EventInfoHubTypeUI::m_eventChallengeIconsParent)
        .Field("m_rewardTierUI", &EventInfoHubTypeUI::m_rewardTierUI);
}

void EventInfoHubTypeUI::OnPopupEnter()
{
    const std::shared_ptr<const EventDefinition> event = EventLeaderboardPopup::CurrentEventDef();
    const EventTypeDefinition* kind = EventLeaderboardPopup::EventTypeDefinition();
    if (!event || !kind)
        return;
    SetText(m_titleText, kind->m_nameString);
    SetText(m_descriptionText, kind->m_descriptionString);
    SetText(m_eventNameText, EventParts::TitleKey(*event));
    SetText(m_timerEndsStartsInText,
            EventLeaderboardPopup::IsCurrentEvent ? Constants::GeneralUIEndsIn : Constants::GeneralUIStartsIn);
    m_picture->PopulateWithDefinition(m_uiDefinitions->GetDefinitionGroup(event->m_eventUIPrefabName));
    ShowRewardTier(*event);
    ShowChallenges(BonusChallenges(*event));
}

bool EventInfoHubTypeUI::ShouldDisplayTab() const
{
    const EventDefinition& event = *EventLeaderboardPopup::CurrentEventDef();
    return event.TrackType != EventTrackType::SideStory && (RewardsOf(event) || !BonusChallenges(event).empty());
}

void EventInfoHubTypeUI::ShowRewardTier(const EventDefinition& event) const
{
    const auto* rewards = RewardsOf(event);
    m_rewardTierUI->GetObject()->SetActive(rewards != nullptr);
    if (rewards)
        m_rewardTierUI->Init(rewards->front(), 0, false, &event);
}

void EventInfoHubTypeUI::ShowChallenges(const Challenges& challenges) const
{
    m_eventChallengeIconsParent->SetActive(!challenges.empty());
    for (size_t slot = 0; slot < m_eventChallengeIconUIs.size(); ++slot)
    {
        const bool isUsed = slot < challenges.size();
        m_eventChallengeIconUIs[slot]->GetObject()->SetActive(isUsed);
        if (isUsed)
            m_eventChallengeIconUIs[slot]->Init(challenges[slot]);
    }
}

EventInfoHubTypeUI::Challenges EventInfoHubTypeUI::BonusChallenges(const EventDefinition& event)
{
    Challenges bonuses = event.m_challenges;
    if (event.m_stages.empty())
        return bonuses;
    Challenges common = event.m_stages.front()->m_challenges;
    for (const auto& stage : event.m_stages)
        std::erase_if(common, [&](const EventChallenge& challenge) {
            return stage != event.m_stages.front() && CountMatches(stage->m_challenges, challenge) == 0;
        });
    // Those that come twice are dropped together.
    std::ranges::copy_if(common, std::back_inserter(bonuses),
                         [&](const EventChallenge& challenge) { return CountMatches(common, challenge) == 1; });
    return bonuses;
}

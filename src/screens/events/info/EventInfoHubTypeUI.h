#pragma once

#include "engine/controls/Graphic.h"
#include "liveops/events/EventChallenge.h"
#include "screens/events/info/EventInfoHubTabUI.h"

#include <vector>

class EventChallengeIconUI;
class EventDefinition;
class GenericEventSelectItemUI;
class GenericEventUIDefinitions;
class RewardTierUI;

/// The first page about an event: its kind, the prize for the best, and what brings bonus points on every stage.
class EventInfoHubTypeUI : public EventInfoHubTabUI
{
    ENGINE_TYPE(EventInfoHubTypeUI, EventInfoHubTabUI)

public:
    using Challenges = std::vector<EventChallenge>;

    void OnPopupEnter() override;
    bool ShouldDisplayTab() const override;

    /// Those of the event itself, then those that all its stages have in common.
    static Challenges BonusChallenges(const EventDefinition& event);

private:
    void ShowRewardTier(const EventDefinition& event) const;
    void ShowChallenges(const Challenges& challenges) const;

    // Each is optional
    engine::Ref<engine::Graphic> m_titleText;
    engine::Ref<engine::Graphic> m_descriptionText;
    engine::Ref<engine::Graphic> m_eventNameText;
    engine::Ref<engine::Graphic> m_timerEndsStartsInText;

    engine::Ref<GenericEventSelectItemUI> m_picture; // that of the event's card
    engine::Ref<GenericEventUIDefinitions> m_uiDefinitions;
    std::vector<engine::Ref<EventChallengeIconUI>> m_eventChallengeIconUIs;
    engine::Ref<engine::SceneObject> m_eventChallengeIconsParent;
    engine::Ref<RewardTierUI> m_rewardTierUI;
};

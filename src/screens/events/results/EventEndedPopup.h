#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "online/requests/OnlineRequests.h"
#include "ui/UIPopup.h"

#include <memory>
#include <vector>

class EventDefinition;
class LeaderboardTierIcons;

/// How the player came off in an event that is over, beside the best three, and what it brings.
class EventEndedPopup : public UIPopup
{
    ENGINE_TYPE(EventEndedPopup, UIPopup)

public:
    using RankedRewardResult = Brenzo::Orbalt::Services::RankedRewardResult;
    struct TopSurvivorDisplay
    {
        ENGINE_RECORD(TopSurvivorDisplay)

        engine::Ref<engine::Graphic> m_survivorName;
        engine::Ref<engine::Graphic> m_points;
        engine::Ref<engine::SceneObject> m_isVIP; // optional
    };

    /// Before it is opened by the trigger of its name.
    static void SetContents(std::shared_ptr<const EventDefinition> eventDef, RankedRewardResult rewardResult,
                            Online::Leaderboards::Scores top3Scores);
    /// The player has pressed the button.
    static inline bool s_collecting = false;

    void CollectOnClick();

    void OnPopupEnter() override;

private:
    using Reward = Brenzo::Orbalt::Services::Reward;

    void ShowPlayer() const;
    void ShowPrize(const Reward& reward) const;
    void ShowTopSurvivors() const;

    static inline std::shared_ptr<const EventDefinition> s_eventDef;
    static inline RankedRewardResult s_rewardResult;
    static inline Online::Leaderboards::Scores s_top3Scores;

    engine::Ref<LeaderboardTierIcons> m_tierIcons;
    engine::Ref<engine::Graphic> m_eventNameText;
    engine::Ref<engine::Button> m_collectButton;
    engine::Ref<engine::Graphic> m_rankText;
    engine::Ref<engine::Graphic> m_pointsText;
    engine::Ref<engine::SpriteImage> m_tierImage;
    engine::Ref<engine::Graphic> m_tierRangeText;
    engine::Ref<engine::SceneObject> m_crateNode; // optional
    engine::Ref<engine::SceneObject> m_goldNode;
    engine::Ref<engine::Graphic> m_goldAmountText;
    engine::Ref<engine::SceneObject> m_modPointsNode; // optional
    std::vector<TopSurvivorDisplay> m_topSurvivors;
};

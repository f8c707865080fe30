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

    static constexpr const char* OpenedBy = "EventEndedPopup";
    static void SetContents(std::shared_ptr<const EventDefinition> eventDef, RankedRewardResult rewardResult, int gold,
                            Online::Leaderboards::Scores top3Scores);
    /// The player has pressed the button. Who asked closes the popup.
    static bool Answer() { return s_collecting; }

    void CollectOnClick();

    void OnPopupEnter() override;

private:
    void ShowPlayer() const;
    void ShowTopSurvivors() const;

    static inline bool s_collecting = false;
    static inline std::shared_ptr<const EventDefinition> s_eventDef;
    static inline RankedRewardResult s_rewardResult;
    static inline int s_gold = 0;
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

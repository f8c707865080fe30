#pragma once

#include "engine/maths/Curve.h"
#include "liveops/events/EventPrizeLadderDefinition.h"
#include "screens/events/info/EventInfoHubTabUI.h"

#include <memory>
#include <vector>

class CompanionNameHelper;
class EventPrizeLadderBar;
class EventPrizeLadderScoreScrollRect;
class EventPrizeLadderScoreText;
class EventPrizeLadderStaticPrize;
class PrizeLadderStepPrefabUI;

/// The page with what the points of a journey bring. Where a run has earned some since it was last open, it climbs the
/// ladder before the player's eyes, and then gives the prizes.
class EventInfoHubPrizeLadderUI : public EventInfoHubTabUI
{
    ENGINE_TYPE(EventInfoHubPrizeLadderUI, EventInfoHubTabUI)

public:
    void OnPopupExit() override;
    void OnFocusLost() override;
    void OnFocusRegained() override;
    void OnOutroAnimStarted() override;
    void OnTabOpened(bool isStartingTab) override;
    bool ShouldDisplayTab() const override;

private:
    /// What the player gets to see of new prizes.
    struct Rewards
    {
        int gold = 0;
        std::shared_ptr<const Prize> unlock; // a weapon or dog that was locked until now
    };

    void ShowRungs();
    PrizeLadderStepPrefabUI& Step(size_t rung);
    void SetProgress(int points, int bestPoints, bool animated) const;
    engine::Routine ProcessNewPoints();
    engine::Routine AnimatePoints(int from, int target, int best);
    /// Of the rungs above the first number, up to and including the second.
    Rewards FindRewards(int startPoints, int endPoints) const;
    engine::Routine RevealRewards(Rewards rewards);
    void RevealUnlock(const Prize& prize);

    engine::Ref<engine::SceneObject> m_prizeLadderStepPrefab;
    engine::Ref<engine::SceneObject> m_prizeLadderStepParent;
    engine::Ref<CompanionNameHelper> m_companionNameHelper;
    engine::Ref<EventPrizeLadderBar> m_bar;
    engine::Ref<EventPrizeLadderScoreText> m_score;
    engine::Ref<EventPrizeLadderScoreScrollRect> m_scrollRect;
    engine::Ref<EventPrizeLadderStaticPrize> m_staticPrize;
    float m_delayBeforeProgression = 1.0f; // seconds, like the next two
    float m_progressAnimationDuration = 1.5f;
    float m_delayBeforeRwards = 0.5f;
    engine::Curve m_pointAnimationCurve; // from 0 to 1

    EventPrizeLadderDefinition m_prizeLadderDefinition;
    std::vector<engine::Ref<PrizeLadderStepPrefabUI>> m_prizeLadderStepPrefabs; // more than this ladder may need
};

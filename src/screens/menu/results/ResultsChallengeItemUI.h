#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Animator;
class SpriteImage;
} // namespace engine
class ChallengeDefinition;
class ChallengeRewardDefinition;
class SmartText;

/// One challenge of a run: what it asks, how far the player has come, and the gold that it pays.
class ResultsChallengeItemUI : public engine::Component
{
    ENGINE_TYPE(ResultsChallengeItemUI, engine::Component)

public:
    /// Without a challenge the row hides. `progress` counts towards the next completion, of which each takes `target`.
    void Init(const ChallengeDefinition* challenge, int completions, bool previouslyCompleted, float progress,
              int target, bool includeTargetInProgressText, bool overrideText);
    void SetGoalComplete();
    void SetGoldComplete();
    /// Until the next Init.
    void FastForwardAnims();
    /// For the stage that was played.
    int GetGoldRewardPerStage() const;
    /// For its animations, which name what they show.
    void TriggerAudio(const std::string& eventName);
    /// For the animation of its gold, which then flies to the counter of the results.
    void TriggerGoldLaunch();

protected:
    void OnEnable() override;

private:
    void ShowChallenge(const ChallengeDefinition& challenge, bool isComplete) const;
    void ShowGoldReward(bool show) const;
    void ShowProgress(int completions, float progress, int target) const;
    std::string ProgressText(int amount, int target, bool includeTarget, bool overrideText) const;

    engine::Ref<SmartText> m_challengeDescText;
    engine::Ref<engine::SpriteImage> m_challengeIcon;
    engine::Ref<engine::SceneObject> m_challengeCompleteImage;
    engine::Ref<engine::SceneObject> m_progressRoundelNode;
    engine::Ref<engine::SpriteImage> m_progressRoundelSuccess;
    engine::Ref<engine::SpriteImage> m_progressRoundelFail;
    engine::Ref<SmartText> m_progressText;
    engine::Ref<engine::Animator> m_challengeItemAnimator;
    engine::Ref<SmartText> m_goldReward;                           // on a badge that shows and hides with it
    engine::Ref<ChallengeRewardDefinition> m_challengeDefinitions; // none: it pays nothing
    engine::Ref<engine::SceneObject> m_goldTransform;              // where its gold flies from
    int m_index = 0;                                               // among the rows
};

#pragma once

#include "engine/events/Event.h"
#include "screens/menu/results/ChallengeResultsScreen.h"

#include <string>
#include <vector>

namespace engine
{
class RectTransform;
class SpriteImage;
} // namespace engine
class SmartText;
class UIStateRules;
class XPResultsContainer;

/// What a stage of the story brought: its stars, whose gold flies to the counter, and on a second page what weapons and
/// companion have learnt.
class StageChallengeResultsScreen : public ChallengeResultsScreen
{
    ENGINE_TYPE(StageChallengeResultsScreen, ChallengeResultsScreen)

public:
    /// On entry, with the stage's index in the story and the number of rows.
    static inline engine::Event<int, int> OnChallengesUpdated;

    void OnScreenEnter() override;
    void OnBackButtonHit() override { NextOnClick(); }

    /// To the second page, and from there to the map.
    void NextOnClick();
    void GoToXP();
    void ExitOnClick();
    /// From the row of this number to the counter.
    void LaunchGold(const engine::SceneObject& goldTransform, int index);
    /// For its animations, which name what they show.
    void TriggerAudio(const std::string& eventName);

protected:
    void ShowFinalState() override;

private:
    void ShowGold(int amount) const;
    void ShowStarTotal() const;
    engine::Routine LaunchGoldEffect(engine::Ref<engine::RectTransform> trail, engine::Vector2 start);
    float RandomBend() const;
    void IncrementGoldAmount();

    engine::Ref<SmartText> m_stageNumberText;
    engine::Ref<SmartText> m_stageNameText;
    engine::Ref<engine::SpriteImage> m_stageImage;
    engine::Ref<SmartText> m_goldTotal;
    engine::Ref<SmartText> m_starTotal;  // optional
    engine::Ref<UIStateRules> m_uiState; // "Challenges", "XP"
    engine::Ref<XPResultsContainer> m_xpContainer;
    std::vector<engine::Ref<engine::RectTransform>> m_goldTrails; // anchored like their target
    engine::Ref<engine::RectTransform> m_goldTarget;
    float m_goldSpeed = 1.0f;          // seconds of a flight
    float m_bezierVariationMin = 0.0f; // how far from the anchor a flight is drawn to, on each axis
    float m_bezierVariationMax = 50.0f;

    bool m_showingChallenges = false;
    float m_currentGoldAmount = 0.0f; // on the counter
    int m_earnedGoldAmount = 0;
};

#pragma once

#include "ui/UIScreen.h"

#include <vector>

class ChallengeDefinition;
class ChallengeDefinitions;
class ResultsChallengeItemUI;

/// Counts up what a run did for each of its challenges, row by row, and then pays their gold. It only tells: the run
/// has booked all of it.
class ChallengeResultsScreen : public UIScreen
{
    ENGINE_TYPE(ChallengeResultsScreen, UIScreen)

public:
    void OnScreenEnter() override;
    void OnFocusRegained() override;

    /// Lets the player go on at once. The rows count on meanwhile.
    void ForceSetFinalState();

protected:
    virtual void ShowFinalState() {}

    int NumRows() const { return static_cast<int>(m_challengeItems.size()); }
    /// In this run.
    int NumCompletedRows() const;

private:
    using Challenges = std::vector<const ChallengeDefinition*>; // by slot; none for an unknown one

    struct ChallengeItemData
    {
        int Index; // the slot
        int Completions;
        int Progress; // towards the next completion
        int Target;   // of each
    };

    Challenges ChallengesOfRun() const;
    void FindRowsWithProgress(const Challenges& challenges);
    engine::Routine AnimateProgressItems(Challenges challenges);
    engine::Routine AnimateProgress(const ChallengeDefinition* challenge, engine::Ref<ResultsChallengeItemUI> row,
                                    int completions, int progress, int target);
    engine::Routine PayGold();
    void OfferNext(bool offer) const;

    engine::Ref<ChallengeDefinitions> m_challengeDefinitions;
    engine::Ref<engine::SceneObject> m_nextButton;
    engine::Ref<engine::SceneObject> m_tapToSkipButton;
    std::vector<engine::Ref<ResultsChallengeItemUI>> m_challengeItems; // by slot
    engine::Ref<engine::Animator> m_animator;
    float m_starAnimInitialDelay = 2.0f; // seconds before the first row counts
    float m_starAnimDelay = 0.25f;       // seconds after each
    float m_goldAnimInitialDelay = 2.0f; // seconds before the first row pays
    float m_goldAnimDelay = 0.15f;       // seconds after each
    float m_buttonAppearDelay = 1.0f;    // seconds after the last

    std::vector<ChallengeItemData> m_challengeItemsToAnimate;
};

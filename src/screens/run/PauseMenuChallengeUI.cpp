/*
 * Shows the current challenges in a fixed set of rows during story runs and hides the panel in
 * other modes. Challenges fill the rows from the front, and the rest are cleared.
 */
#include "screens/run/PauseMenuChallengeUI.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "profile/PlayerProfile.h"
#include "screens/menu/results/ResultsChallengeItemUI.h"

namespace
{

/// Some are complete for as long as the player keeps to them.
int CompletionsSoFar(const Challenge& challenge)
{
    const ChallengeDefinition& definition = challenge.ChallengeDefinition();
    // Here the repetitions are an upper limit. With a limit of 3, a progress of 2 counts as one
    // completion and a progress of 4 as none, so it can be lost again during the run.
    if (definition.m_amountType == Challenge::AmountType::LESS_THAN_OR_EQUAL_TO)
        return challenge.Progress() <= definition.m_repetitions ? 1 : 0;
    return challenge.Completions();
}

} // namespace

void PauseMenuChallengeUI::Describe(engine::TypeBuilder<PauseMenuChallengeUI>& type)
{
    type.Field("m_challengeManager", &PauseMenuChallengeUI::m_challengeManager)
        .Field("m_challengeItems", &PauseMenuChallengeUI::m_challengeItems);
}

void PauseMenuChallengeUI::RefreshUI()
{
    const bool isStory = GameContext::Instance()->PlayerProfile->GetCurrentGameMode() == GameMode::Story;
    GetObject()->SetActive(isStory);
    if (!isStory)
        return;
    auto item = m_challengeItems.begin();
    for (const auto& challenge : m_challengeManager->CurrentChallenges())
    {
        // A missing challenge uses up no row, so no gap appears. Challenges beyond the last row
        // are dropped.
        if (!challenge || item == m_challengeItems.end())
            continue;
        const ChallengeDefinition& definition = challenge->ChallengeDefinition();
        (*item)->GetObject()->SetActive(true);
        (*item++)->Init(&definition, CompletionsSoFar(*challenge), false,
                        static_cast<float>(challenge->ProgressInTime()), definition.m_repetitions, true, false);
    }
    // Rows left over get no definition and zero counts in place of what an earlier refresh gave
    // them.
    for (; item != m_challengeItems.end(); ++item)
        (*item)->Init(nullptr, 0, false, 0.0f, 0, true, false);
}

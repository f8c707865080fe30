/*
 * Init finds the rungs on either side of the player's count, turns them into a fraction and a
 * remainder, and hands these to RefreshProgress, which alone touches the bar and its texts. The
 * reward itself is drawn by the unlockable display. With no next rung the object is switched off
 * and nothing else is refreshed.
 */
#include "screens/story/unlocks/ChapterChallengeGachaUI.h"

#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "screens/story/unlocks/UnlockableUIDisplay.h"
#include "text/Localisation.h"
#include "text/SmartText.h"

#include <algorithm>

void ChapterChallengeGachaUI::Describe(engine::TypeBuilder<ChapterChallengeGachaUI>& type)
{
    type.Field("m_mode", &ChapterChallengeGachaUI::m_mode)
        .Field("m_challengeGachaProgressText", &ChapterChallengeGachaUI::m_challengeGachaProgressText)
        .Field("m_challengeGachaProgressImage", &ChapterChallengeGachaUI::m_challengeGachaProgressImage)
        .Field("m_unlockableUIDisplay", &ChapterChallengeGachaUI::m_unlockableUIDisplay)
        .Field("m_toGo", &ChapterChallengeGachaUI::m_toGo);
}

void ChapterChallengeGachaUI::Init(int challengesCompleted)
{
    const Utils::Unlock* next = Utils::NextUnlock(Unlocks(), challengesCompleted);
    const Utils::Unlock* previous = Utils::PreviousUnlock(Unlocks(), challengesCompleted);
    GetObject()->SetActive(next != nullptr);
    if (!next)
        return;
    // With -1 the count comes from the next rung's own condition, so it can be read only after the
    // null check above.
    const int count = challengesCompleted == -1 ? next->ProgressionCondition->Progression() : challengesCompleted;
    const int from = previous ? previous->ProgressionCondition->Target : 0;
    const int target = next->ProgressionCondition->Target;
    // The bar covers just the stretch between two rungs: with rungs at 10 and 30 and a count of
    // 15, it is 5 / 20 = 0.25 full with 15 to go. Two rungs at the same target would divide by
    // zero, and count as full.
    RefreshProgress(target == from ? 1.0f : static_cast<float>(count - from) / static_cast<float>(target - from),
                    target - count);
    m_unlockableUIDisplay->Initialise(*next);
}

void ChapterChallengeGachaUI::RefreshProgress(float fraction, int toGo)
{
    constexpr float LeastFill = 0.01f; // it never looks empty
    // The clamp also catches a count below the previous rung, which gives a negative fraction.
    m_currentProgress = std::clamp(fraction, LeastFill, 1.0f);
    m_challengeGachaProgressImage->SetFillAmount(m_currentProgress);
    const std::string star = m_mode == Utils::RewardType::Story ? "◆" : "";
    m_challengeGachaProgressText->SetText(toGo < 1 ? Localisation::Translate("DAILY_GOAL_COMPLETE")
                                                   : star + std::to_string(toGo));
    if (m_toGo)
        m_toGo->SetEnabled(toGo > 0);
}

/*
 * Fills one row with a chapter challenge and shows it as complete or as a bar with the amount
 * left. Init stores the challenge and hands the count to RefreshProgress, which can then be called
 * again with other values, while SetAnimating and OnComplete only pass signals to the animator.
 */
#include "screens/story/ChapterChallengeItemUI.h"

#include "content/challenges/ChallengeDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"

#include <algorithm>

void ChapterChallengeItemUI::Describe(engine::TypeBuilder<ChapterChallengeItemUI>& type)
{
    type.Field("m_animator", &ChapterChallengeItemUI::m_animator)
        .Field("m_challengeDescText", &ChapterChallengeItemUI::m_challengeDescText)
        .Field("m_challengeCompleteImage", &ChapterChallengeItemUI::m_challengeCompleteImage)
        .Field("m_challengeIncompleteNode", &ChapterChallengeItemUI::m_challengeIncompleteNode)
        .Field("m_challengeCompleteNode", &ChapterChallengeItemUI::m_challengeCompleteNode)
        .Field("m_progressText", &ChapterChallengeItemUI::m_progressText)
        .Field("m_progressImage", &ChapterChallengeItemUI::m_progressImage)
        .Field("m_progressRoundel", &ChapterChallengeItemUI::m_progressRoundel)
        .Field("m_completedImage", &ChapterChallengeItemUI::m_completedImage);
}

void ChapterChallengeItemUI::Init(const ChallengeDefinition* challenge, int progress)
{
    m_challenge = challenge;
    GetObject()->SetActive(challenge != nullptr);
    // Returns before anything reads the challenge, so a hidden row keeps its old texts and
    // progress.
    if (!challenge)
        return;
    for (const auto& text : m_challengeDescText)
        LocaliseTextExtensions::SetText(text, challenge->GetTranslatedDescription());
    RefreshProgress(static_cast<float>(progress));
}

// Needs a challenge from Init, as m_challenge is read without a check. Complete and incomplete
// parts are switched in opposition, so a row can also go back to incomplete.
void ChapterChallengeItemUI::RefreshProgress(float progress) const
{
    const int repetitions = m_challenge->m_repetitions;
    const bool complete = progress >= static_cast<float>(repetitions);
    m_challengeCompleteImage->SetActive(complete);
    m_challengeCompleteNode->SetActive(complete);
    m_challengeIncompleteNode->SetActive(!complete);
    m_progressRoundel->SetActive(!complete);
    if (complete)
        return;
    // A negative count is shown as none done.
    progress = std::max(progress, 0.0f);
    m_progressImage->SetFillAmount(progress / static_cast<float>(repetitions));
    // The cast drops the fraction: with 3.7 of 10 the bar stands at 0.37 and the text says 7.
    // Below completion the number is therefore at least 1.
    const std::string toGo = StringUtils::Format("{0:N0}", repetitions - static_cast<int>(progress));
    LocaliseTextExtensions::SetText(m_progressText,
                                    Localisation::TranslateWithParameter("EVENTS_X_AMOUNT_TO_GO", toGo));
}

void ChapterChallengeItemUI::SetAnimating(bool animating) const
{
    m_animator->SetBool("FillBar", animating);
}

void ChapterChallengeItemUI::OnComplete() const
{
    m_animator->SetTrigger("AwardStar");
}

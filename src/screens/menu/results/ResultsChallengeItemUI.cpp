/*
 * Draws one challenge row and drives its animator. Init sets the whole look from its arguments and
 * is cheap in state: the row remembers none of them, so each call must pass the full values, as
 * the results screen does on every frame of its count. Star and gold are separate triggers, fired
 * later through SetGoalComplete and SetGoldComplete. The gold's animation then calls back into
 * TriggerGoldLaunch, which hands over to the stage results screen.
 */
#include "screens/menu/results/ResultsChallengeItemUI.h"

#include "content/Definitions.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/challenges/ChallengeRewardDefinition.h"
#include "content/sprites/ChallengeSpriteDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/menu/results/StageChallengeResultsScreen.h"
#include "text/SmartText.h"
#include "ui/UIManager.h"

namespace
{

constexpr float SpeedAfterTap = 8.0f;
constexpr float AmountSize = 29.0f; // of the number before the "/"

bool CountsDown(const ChallengeDefinition& challenge)
{
    return challenge.m_amountType == ChallengeDefinition::ChallengeAmountType::LESS_THAN_OR_EQUAL_TO;
}

void ShowRoundel(engine::SpriteImage& roundel, bool show, float amount)
{
    roundel.GetObject()->SetActive(show);
    roundel.SetFillAmount(amount);
}

} // namespace

void ResultsChallengeItemUI::Describe(engine::TypeBuilder<ResultsChallengeItemUI>& type)
{
    type.Field("m_challengeDescText", &ResultsChallengeItemUI::m_challengeDescText)
        .Field("m_challengeIcon", &ResultsChallengeItemUI::m_challengeIcon)
        .Field("m_challengeCompleteImage", &ResultsChallengeItemUI::m_challengeCompleteImage)
        .Field("m_progressRoundelNode", &ResultsChallengeItemUI::m_progressRoundelNode)
        .Field("m_progressRoundelSuccess", &ResultsChallengeItemUI::m_progressRoundelSuccess)
        .Field("m_progressRoundelFail", &ResultsChallengeItemUI::m_progressRoundelFail)
        .Field("m_progressText", &ResultsChallengeItemUI::m_progressText)
        .Field("m_challengeItemAnimator", &ResultsChallengeItemUI::m_challengeItemAnimator)
        .Field("m_goldReward", &ResultsChallengeItemUI::m_goldReward)
        .Field("m_challengeDefinitions", &ResultsChallengeItemUI::m_challengeDefinitions)
        .Field("m_goldTransform", &ResultsChallengeItemUI::m_goldTransform)
        .Field("m_index", &ResultsChallengeItemUI::m_index)
        .Method("TriggerGoldLaunch", &ResultsChallengeItemUI::TriggerGoldLaunch)
        .Method("TriggerAudio", &ResultsChallengeItemUI::TriggerAudio);
}

void ResultsChallengeItemUI::OnEnable()
{
    // A row that was sped up and then hidden comes back at normal speed.
    m_challengeItemAnimator->SetSpeed(1.0f);
}

void ResultsChallengeItemUI::Init(const ChallengeDefinition* challenge, int completions, bool previouslyCompleted,
                                  float progress, int target, bool includeTargetInProgressText, bool overrideText)
{
    GetObject()->SetActive(challenge != nullptr);
    // Nothing else is touched, so a hidden row keeps its old texts and images until it gets a
    // challenge.
    if (!challenge)
        return;
    m_challengeItemAnimator->SetSpeed(1.0f);
    ShowChallenge(*challenge, completions > 0 || previouslyCompleted);
    m_progressRoundelNode->SetActive(!previouslyCompleted);
    m_progressText->GetObject()->SetActive(!previouslyCompleted && target > 1);
    ShowGoldReward(!previouslyCompleted);
    // A challenge from an earlier run ends here: it shows as done, without roundel, number or
    // gold, as there is nothing left to earn.
    if (previouslyCompleted)
    {
        m_challengeItemAnimator->SetTrigger("GoalComplete");
        return;
    }
    m_challengeItemAnimator->SetTrigger("GoalIncomplete");
    m_challengeItemAnimator->SetTrigger("GoldIncomplete");
    ShowProgress(completions, progress, target);
    // A target of one is met or not, so its number is hidden above and needs no text.
    if (target < 2)
        return;
    // Shows the sum over all completions: a target of 10 with 2 completions and a progress of 5
    // reads 25/10. A limit shows its plain progress instead. The cast below cuts fractions, so
    // 25.7 still reads 25 while the count runs.
    const float amount =
        CountsDown(*challenge) ? progress : static_cast<float>(target) * static_cast<float>(completions) + progress;
    m_progressText->SetText(ProgressText(static_cast<int>(amount), target, includeTargetInProgressText, overrideText));
}

// The texts and images checked here are optional, so layouts may leave them out. Icon and
// completion mark take turns, and the sprite is looked up only while the icon shows; if none is
// found the icon keeps the one it has.
void ResultsChallengeItemUI::ShowChallenge(const ChallengeDefinition& challenge, bool isComplete) const
{
    if (m_challengeDescText)
        m_challengeDescText->SetText(challenge.GetTranslatedDescription());
    if (m_challengeIcon)
    {
        m_challengeIcon->SetEnabled(!isComplete);
        const ChallengeSprite* icon =
            isComplete ? nullptr : Utils::GetChallengeSpritesDefinition().FindByChallenge(challenge);
        if (icon)
            m_challengeIcon->SetSprite(icon->m_challengeSprite.get());
    }
    if (m_challengeCompleteImage)
        m_challengeCompleteImage->SetActive(isComplete);
}

void ResultsChallengeItemUI::ShowGoldReward(bool show) const
{
    if (!m_goldReward)
        return;
    m_goldReward->SetText(CurrencyHandler::GetCurrencyString(GetGoldRewardPerStage(), true));
    m_goldReward->GetObject()->Parent()->SetActive(show);
}

void ResultsChallengeItemUI::ShowProgress(int completions, float progress, int target) const
{
    // One completion fills the roundel for good, even as the count goes on. Before that it shows
    // the part reached, so 5 of 20 gives 0.25. Targets below 2 stay empty until they are met,
    // which also keeps a zero target out of the division.
    const float share = completions >= 1 ? 1.0f : target >= 2 ? progress / static_cast<float>(target) : 0.0f;
    ShowRoundel(*m_progressRoundelSuccess, completions >= 1, share);
    ShowRoundel(*m_progressRoundelFail, completions < 1, share);
}

std::string ResultsChallengeItemUI::ProgressText(int amount, int target, bool includeTarget, bool overrideText) const
{
    if (!includeTarget)
        return StringUtils::Format("{0}", amount);
    if (!overrideText)
        return StringUtils::Format("{0}/{1}", amount, target);
    // The size is a ratio to the text's own font size, so the number keeps the same size in any
    // layout: at a font size of 58 it is 29 / 58 = 0.5.
    return StringUtils::Format("<s={0}>{1}</s><c=#D5CFC770>/{2}</c>",
                               AmountSize / static_cast<float>(m_progressText->FontSize()), amount, target);
}

// Depends on the stage and the elite mode of the run, not on the challenge, so the rows of one run
// all name the same amount.
int ResultsChallengeItemUI::GetGoldRewardPerStage() const
{
    if (!m_challengeDefinitions)
        return 0;
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    return m_challengeDefinitions->GetStoryChallengeReward(profile.GetValue(ProfileKeys::RunStageIndex),
                                                           profile.GetValue(ProfileKeys::RunPlayingEliteMode));
}

void ResultsChallengeItemUI::SetGoalComplete()
{
    m_challengeItemAnimator->SetTrigger("GoalComplete");
    Audio::PlaySoundEvent(Audio::GetStarImpact());
}

void ResultsChallengeItemUI::SetGoldComplete()
{
    m_challengeItemAnimator->SetTrigger("GoldComplete");
}

void ResultsChallengeItemUI::FastForwardAnims()
{
    m_challengeItemAnimator->SetSpeed(SpeedAfterTap);
}

void ResultsChallengeItemUI::TriggerAudio(const std::string& eventName)
{
    // Other event names pass without a sound.
    if (eventName == "StarComplete")
        Audio::PlaySoundEvent(Audio::ResultsScreenStarImpact);
}

// Looks up the screen at the moment of the call, because the row can also sit on screens that have
// no gold counter; there, or with nothing shown, it does nothing.
void ResultsChallengeItemUI::TriggerGoldLaunch()
{
    const engine::SceneObject* shown = GameContext::Instance()->UIManager->CurrentScreenOrPopup();
    auto* results = shown ? shown->GetComponent<StageChallengeResultsScreen>() : nullptr;
    if (!results)
        return;
    if (m_index == 1) // one sweep for all rows
        Audio::PlaySoundEvent(Audio::MapNodeStarSweep);
    // The index picks the trail that flies. It is the row's own field, set apart from its place in
    // the screen's list, so the two have to be kept in step.
    results->LaunchGold(*m_goldTransform, m_index);
}

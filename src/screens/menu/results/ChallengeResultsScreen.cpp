/*
 * Plays back the outcome of a run from values that the profile already holds. On entering, the
 * challenges are gathered by slot and each row is set to zero; one routine then counts up the rows
 * that moved, triggers the gold of those completed and at last offers the next button. The slot
 * number ties everything together: it indexes the rows, the gathered challenges and the profile's
 * keys alike. Subclasses hook in through ShowFinalState.
 */
#include "screens/menu/results/ChallengeResultsScreen.h"

#include "content/Definitions.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/results/ResultsChallengeItemUI.h"

#include <algorithm>
#include <cmath>

namespace
{

constexpr float SecondsPerCompletion = 0.5f;

} // namespace

void ChallengeResultsScreen::Describe(engine::TypeBuilder<ChallengeResultsScreen>& type)
{
    type.Field("m_challengeDefinitions", &ChallengeResultsScreen::m_challengeDefinitions)
        .Field("m_nextButton", &ChallengeResultsScreen::m_nextButton)
        .Field("m_tapToSkipButton", &ChallengeResultsScreen::m_tapToSkipButton)
        .Field("m_challengeItems", &ChallengeResultsScreen::m_challengeItems)
        .Field("m_animator", &ChallengeResultsScreen::m_animator)
        .Field("m_starAnimInitialDelay", &ChallengeResultsScreen::m_starAnimInitialDelay)
        .Field("m_starAnimDelay", &ChallengeResultsScreen::m_starAnimDelay)
        .Field("m_goldAnimInitialDelay", &ChallengeResultsScreen::m_goldAnimInitialDelay)
        .Field("m_goldAnimDelay", &ChallengeResultsScreen::m_goldAnimDelay)
        .Field("m_buttonAppearDelay", &ChallengeResultsScreen::m_buttonAppearDelay)
        .Method("ForceSetFinalState", &ChallengeResultsScreen::ForceSetFinalState);
}

void ChallengeResultsScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    Challenges challenges = ChallengesOfRun();
    // Pads with null where the run has fewer challenges than there are rows, which makes Init hide
    // the spare rows, and drops what exceeds the rows. After this each slot is a valid index into
    // both lists.
    challenges.resize(m_challengeItems.size());
    for (int slot = 0; slot < NumRows(); ++slot)
    {
        const auto row = static_cast<size_t>(slot);
        // Starts from no completions and no progress, so that the count has somewhere to rise
        // from. Rows completed before this run show as done at once and are left out of the count.
        m_challengeItems[row]->Init(challenges[row], 0,
                                    m_playerProfile->GetValue(ProfileKeys::RunChallengePrevComplete(slot)), 0.0f,
                                    m_playerProfile->GetValue(ProfileKeys::RunChallengeTarget(slot)), true, true);
    }
    OfferNext(false);
    StartRoutine(AnimateProgressItems(std::move(challenges)));
}

void ChallengeResultsScreen::OnFocusRegained()
{
    // Comes without asking whether the routine has ended, so the player can go on even if rows are
    // still counting.
    OfferNext(true);
}

// Daily runs take their goals from the day, other runs from the level's header, with a separate
// list for elite. An unknown day or header gives an empty list, which the caller pads with nulls.
// The pointers are borrowed, so the definitions must outlive the routine that receives them.
ChallengeResultsScreen::Challenges ChallengeResultsScreen::ChallengesOfRun() const
{
    Challenges challenges;
    if (m_playerProfile->GetCurrentGameMode() == GameMode::Daily)
    {
        if (const DailyModeDefinition* day = DailyModeDefinitions::DayOfRun())
            for (const ChallengeDefinition& goal : day->m_goalData)
                challenges.push_back(&goal);
        return challenges;
    }
    const engine::Ref<LevelDefinitionHeader> header =
        Utils::GetLevelHeader(m_playerProfile->GetValue(ProfileKeys::RunLevelHeaderSelected).ToString());
    if (!header)
        return challenges;
    const bool isElite = m_playerProfile->GetValue(ProfileKeys::RunPlayingEliteMode);
    for (const int id : isElite ? header->m_challengesElite : header->m_challenges)
        challenges.push_back(m_challengeDefinitions->GetChallenge(id));
    return challenges;
}

// Keeps the rows that have a challenge, were not complete before and gained something in this run.
// The list is shorter than the rows: if slots 0 and 2 moved, it holds two entries whose Index is 0
// and 2, so go by Index and not by the position in the list. PayGold and NumCompletedRows read the
// same list, so this has to run first.
void ChallengeResultsScreen::FindRowsWithProgress(const Challenges& challenges)
{
    m_challengeItemsToAnimate.clear();
    for (int slot = 0; slot < NumRows(); ++slot)
    {
        if (!challenges[static_cast<size_t>(slot)] ||
            m_playerProfile->GetValue(ProfileKeys::RunChallengePrevComplete(slot)).ToBoolean())
            continue;
        const ChallengeItemData item{slot, m_playerProfile->GetValue(ProfileKeys::RunChallengeComplete(slot)).ToInt32(),
                                     m_playerProfile->GetValue(ProfileKeys::RunChallengeProgress(slot)).ToInt32(),
                                     m_playerProfile->GetValue(ProfileKeys::RunChallengeTarget(slot)).ToInt32()};
        if (item.Completions > 0 || item.Progress > 0)
            m_challengeItemsToAnimate.push_back(item);
    }
}

// Counts rows, not completions: a challenge completed three times adds one.
int ChallengeResultsScreen::NumCompletedRows() const
{
    return static_cast<int>(std::ranges::count_if(m_challengeItemsToAnimate,
                                                  [](const ChallengeItemData& item) { return item.Completions > 0; }));
}

// Takes the challenges by value because the routine outlives the call that starts it; a reference
// to the caller's local list would dangle after the first wait.
engine::Routine ChallengeResultsScreen::AnimateProgressItems(Challenges challenges)
{
    FindRowsWithProgress(challenges);
    Audio::ResetStarImpact();
    co_await engine::Seconds(m_starAnimInitialDelay);
    // Walks a copy, since the member could be refilled while the routine is suspended, which would
    // invalidate the iteration.
    for (const ChallengeItemData& item : std::vector(m_challengeItemsToAnimate))
    {
        const auto row = static_cast<size_t>(item.Index);
        co_await AnimateProgress(challenges[row], m_challengeItems[row], item.Completions, item.Progress, item.Target);
        co_await engine::Seconds(m_starAnimDelay);
    }
    co_await engine::Seconds(m_goldAnimInitialDelay);
    co_await PayGold();
    co_await engine::Seconds(m_buttonAppearDelay);
    ShowFinalState();
    OfferNext(true);
}

engine::Routine ChallengeResultsScreen::AnimateProgress(const ChallengeDefinition* challenge,
                                                        engine::Ref<ResultsChallengeItemUI> row, int completions,
                                                        int progress, int target)
{
    const bool isDoneAtOneGo = completions >= 1 && target <= 1;
    const bool isALimit = challenge->m_amountType == ChallengeDefinition::ChallengeAmountType::LESS_THAN_OR_EQUAL_TO;
    // These cases jump straight to the result: a single goal that was met, a limit, for which
    // counting upwards makes no sense, and a target of zero or less, which must not reach the
    // divisions below.
    if (isDoneAtOneGo || isALimit || target <= 0)
    {
        row->Init(challenge, completions, false, static_cast<float>(progress), target, true, true);
        if (completions > 0 || target >= 1)
            row->SetGoalComplete();
        co_return;
    }

    const auto each = static_cast<float>(target);
    // The count runs over all completions in one go. With a target of 10, 2 completions and a
    // progress of 5 it rises to 25 and takes 25 / 10 * 0.5 = 1.25 seconds.
    const float end = static_cast<float>(progress) + each * static_cast<float>(completions);
    const float duration = end / each * SecondsPerCompletion;
    int shownCompletions = 0;
    // Splits the running amount into whole completions and a rest: 12 with a target of 10 gives 1
    // and 2. The star is set off at the first completion only, however many follow.
    const auto show = [&](float amount) {
        const auto reached = static_cast<int>(std::floor(amount / each));
        if (shownCompletions == 0 && reached > 0)
            row->SetGoalComplete();
        shownCompletions = reached;
        row->Init(challenge, reached, false, std::fmod(amount, each), target, true, true);
    };
    for (float time = 0.0f; time < duration; time += engine::Time::Delta())
    {
        show(time / duration * end);
        co_await engine::EndOfFrame();
    }
    // The loop stops short of the full duration, so this last call puts the exact final numbers on
    // the row.
    show(end);
}

engine::Routine ChallengeResultsScreen::PayGold()
{
    for (const ChallengeItemData& item : std::vector(m_challengeItemsToAnimate))
    {
        if (item.Completions <= 0)
            continue;
        m_challengeItems[static_cast<size_t>(item.Index)]->SetGoldComplete();
        co_await engine::Seconds(m_goldAnimDelay);
    }
    // The sound and the pop belong to the total, so they come once after all rows, and not at all
    // when no row was completed.
    if (NumCompletedRows() == 0)
        co_return;
    Audio::PlaySoundEvent(Audio::GachaPremiumCurrency);
    m_animator->SetTrigger("CurrencyPop");
}

// Does not stop the running routine, which calls ShowFinalState and OfferNext again when it ends.
// Overrides of ShowFinalState must therefore bear being called twice.
void ChallengeResultsScreen::ForceSetFinalState()
{
    for (const engine::Ref<ResultsChallengeItemUI>& row : m_challengeItems)
        row->FastForwardAnims();
    ShowFinalState();
    OfferNext(true);
}

void ChallengeResultsScreen::OfferNext(bool offer) const
{
    m_nextButton->SetActive(offer);
    m_tapToSkipButton->SetActive(!offer);
}

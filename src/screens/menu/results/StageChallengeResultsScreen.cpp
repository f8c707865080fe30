/*
 * Shows the results of a story stage in two steps, first the challenges and then the XP. The run's
 * gold is already in the balance, so the counter starts below it and climbs back: the base class
 * pays the rows, each row's animation calls LaunchGold, and a trail that reaches the target adds
 * its share. ShowFinalState sets the counter to the real balance, whatever the trails have added.
 * NextOnClick moves between the steps by m_showingChallenges.
 */
#include "screens/menu/results/StageChallengeResultsScreen.h"

#include "base/Math.h"
#include "content/progression/ProgressionCondition.h"
#include "content/sprites/StageImageSpriteDefinitions.h"
#include "engine/controls/Images.h"
#include "engine/controls/RectTransform.h"
#include "engine/maths/Random.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "presentation/sound/Audio.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/prizes/Unlocks.h"
#include "screens/menu/results/XPResultsContainer.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/UIManager.h"
#include "ui/background/UIBackground.h"
#include "ui/widgets/states/UIStateRules.h"
#include "utils/maths/Angles.h"
#include "utils/maths/BezierHelper.h"

#include <algorithm>

void StageChallengeResultsScreen::Describe(engine::TypeBuilder<StageChallengeResultsScreen>& type)
{
    type.Field("m_stageNumberText", &StageChallengeResultsScreen::m_stageNumberText)
        .Field("m_stageNameText", &StageChallengeResultsScreen::m_stageNameText)
        .Field("m_stageImage", &StageChallengeResultsScreen::m_stageImage)
        .Field("m_goldTotal", &StageChallengeResultsScreen::m_goldTotal)
        .Field("m_starTotal", &StageChallengeResultsScreen::m_starTotal)
        .Field("m_uiState", &StageChallengeResultsScreen::m_uiState)
        .Field("m_xpContainer", &StageChallengeResultsScreen::m_xpContainer)
        .Field("m_goldTrails", &StageChallengeResultsScreen::m_goldTrails)
        .Field("m_goldTarget", &StageChallengeResultsScreen::m_goldTarget)
        .Field("m_goldSpeed", &StageChallengeResultsScreen::m_goldSpeed)
        .Field("m_bezierVariationMin", &StageChallengeResultsScreen::m_bezierVariationMin)
        .Field("m_bezierVariationMax", &StageChallengeResultsScreen::m_bezierVariationMax)
        .Method("NextOnClick", &StageChallengeResultsScreen::NextOnClick)
        .Method("GoToXP", &StageChallengeResultsScreen::GoToXP)
        .Method("ExitOnClick", &StageChallengeResultsScreen::ExitOnClick)
        .Method("TriggerAudio", &StageChallengeResultsScreen::TriggerAudio);
}

void StageChallengeResultsScreen::OnScreenEnter()
{
    const int chapter = m_playerProfile->GetValue(ProfileKeys::RunChapterIndex);
    const int stage = m_playerProfile->GetValue(ProfileKeys::RunStageChapterIndex);
    const int stageIndex = m_playerProfile->GetValue(ProfileKeys::RunStageIndex);
    GameContext::Instance()->UIManager->UIBackground()->SetModeBackgroundVisible(GameMode::Story, nullptr);
    const bool isReadFromRight = Localisation::GlobalBidiMode() == BidiMode::RightToLeft;
    // Stage index 4 reads "5." or, from right to left, ".5". The sibling index swaps the order of
    // the objects to match.
    m_stageNumberText->SetText(StringUtils::Format(isReadFromRight ? ".{0}" : "{0}.", stageIndex + 1));
    m_stageNumberText->GetObject()->SetSiblingIndex(isReadFromRight ? 1 : 0);
    // Both numbers count from one and have two digits: chapter 0 with stage 2 gives
    // LEVEL_TITLE_01_03.
    LocaliseTextExtensions::SetText(m_stageNameText,
                                    StringUtils::Format("LEVEL_TITLE_{0,2:00}_{1,2:00}", chapter + 1, stage + 1));
    m_earnedGoldAmount = m_playerProfile->GetValue(ProfileKeys::RunGoldEarnt);
    // Goes back to the balance before the run's gold: 500 now with 60 earned starts the counter at
    // 440.
    m_currentGoldAmount = static_cast<float>(m_currencyHandler->Get(CurrencyType::Premium) - m_earnedGoldAmount);
    ShowGold(base::RoundToInt(m_currentGoldAmount));
    ShowStarTotal();
    m_stageImage->SetSprite(StageImageSpriteDefinitions::GetStageSprite(chapter, stage));

    // Comes after the gold is set up, because it starts the routine whose trails add to
    // m_currentGoldAmount.
    ChallengeResultsScreen::OnScreenEnter();
    OnChallengesUpdated.Raise(stageIndex, NumRows());
    m_showingChallenges = true;
    m_uiState->ApplyRulesWithTag("Challenges");
    CloudSaveManager::Save(); // since the line was crossed, kills and metres have been counted
}

void StageChallengeResultsScreen::ShowGold(int amount) const
{
    m_goldTotal->SetText(CurrencyHandler::GetCurrencyString(amount, true));
}

// Shows the progression asked by the unlock that NextUnlock picks, or by the last of the ladder
// when it finds none. An empty ladder has to leave early, as it has no last entry to fall back on.
void StageChallengeResultsScreen::ShowStarTotal() const
{
    const std::vector<Utils::Unlock>& ladder = Utils::GetUnlocksOrdered(Utils::RewardType::Story);
    if (!m_starTotal || ladder.empty())
        return;
    const Utils::Unlock* next = Utils::NextUnlock(ladder, -1);
    m_starTotal->SetText(std::to_string((next ? *next : ladder.back()).ProgressionCondition->Progression()));
}

// Writes only the text and leaves m_currentGoldAmount as it is.
void StageChallengeResultsScreen::ShowFinalState()
{
    ShowGold(m_currencyHandler->Get(CurrencyType::Premium));
}

void StageChallengeResultsScreen::LaunchGold(const engine::SceneObject& goldTransform, int index)
{
    // Wraps round when there are more rows than trails: with 3 trails, index 4 takes trail 1. At
    // least one trail must be set, or the modulo divides by zero.
    const engine::Ref<engine::RectTransform> trail = m_goldTrails.at(static_cast<size_t>(index) % m_goldTrails.size());
    // Placed by the row's world position first, then read back as an anchored position, the space
    // in which the flight to the target is computed.
    trail->Transform().SetPosition(goldTransform.Transform().Position());
    StartRoutine(LaunchGoldEffect(trail, trail->AnchoredPosition()));
}

engine::Routine StageChallengeResultsScreen::LaunchGoldEffect(engine::Ref<engine::RectTransform> trail,
                                                              engine::Vector2 start)
{
    trail->GetObject()->SetActive(true);
    const engine::Vector2 end = m_goldTarget->AnchoredPosition();
    // Drawn once before the loop, so the curve keeps its shape for the whole flight.
    const engine::Vector3 control{RandomBend(), RandomBend(), 0.0f};
    for (float share = 0.0f; share < 1.0f;)
    {
        co_await engine::PhysicsStep();
        // m_goldSpeed divides, so it is the length of the flight in seconds and a larger value is
        // slower: at 0.5 with steps of 0.02 each step adds 0.04, about 25 steps. The cap at 1
        // makes the last step land on the target.
        share = std::min(share + engine::Time::PhysicsStep() / m_goldSpeed, 1.0f);
        const engine::Vector3 place =
            BezierHelper::CalculateBezierPoint({start.x, start.y, 0.0f}, control, {end.x, end.y, 0.0f}, share);
        trail->SetAnchoredPosition({place.x, place.y});
    }
    IncrementGoldAmount();
}

float StageChallengeResultsScreen::RandomBend() const
{
    // Distance and side are drawn apart, so with a range of 100 to 200 the bend lies that far out
    // on either side and not in between.
    const float distance = engine::Random::Range(m_bezierVariationMin, m_bezierVariationMax);
    return distance * static_cast<float>(Utils::RandomSign());
}

// Each landing adds an equal share: 60 gold over 3 completed rows takes 440 to 460, 480 and 500.
// The sum stays a float and is rounded for display only, so uneven shares do not lose gold on the
// way. Needs at least one completed row, or it divides by zero.
void StageChallengeResultsScreen::IncrementGoldAmount()
{
    m_currentGoldAmount += static_cast<float>(m_earnedGoldAmount) / static_cast<float>(NumCompletedRows());
    ShowGold(base::RoundToInt(m_currentGoldAmount));
}

void StageChallengeResultsScreen::NextOnClick()
{
    if (m_showingChallenges)
        GoToXP();
    else
        ExitOnClick();
}

void StageChallengeResultsScreen::GoToXP()
{
    // Cleared at once, so the next click leaves the screen even while the XP routine is running.
    m_showingChallenges = false;
    m_uiState->ApplyRulesWithTag("XP");
    StartRoutine(m_xpContainer->Init());
}

void StageChallengeResultsScreen::ExitOnClick()
{
    Trigger("ExitOnClick");
}

void StageChallengeResultsScreen::TriggerAudio(const std::string& eventName)
{
    if (eventName == "TitleImpact")
        Audio::PlaySoundEvent(Audio::ResultsScreenSlam);
}

/*
 * Shows the outcome of the last run along with the stage to play next, and starts either of them.
 * On entry it reads both stages from the player profile, decides from them which parts and buttons
 * are visible, and fills the texts, the stars and the picture. No stage is kept in the screen: the
 * click handlers read the profile again and pass the stage to Run, which hands it over and leads
 * into the game. Chapter and stage indices count from 0 and are raised by one only for text keys.
 */
#include "screens/story/RoundScreen.h"

#include "content/Definitions.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/sprites/StageImageSpriteDefinitions.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/RunOutcome.h"
#include "game/StoryRun.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/results/ResultsChallengeItemUI.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"

namespace
{

// An outcome that is neither won nor left counts as lost, so an unknown value still gets a text.
std::string_view ResultKey(int outcome)
{
    return outcome == RunOutcome::Won ? "ROUND_WON" : outcome == RunOutcome::Left ? "ROUND_LEFT" : "ROUND_LOST";
}

// Chapter 0 and stage 4 turn the title format into LEVEL_TITLE_01_05.
std::string StageText(std::string_view format, const StoryStage& stage)
{
    return StringUtils::Format(format, stage.chapter + 1, stage.stage + 1);
}

/// A stage below 0 when the player has not run yet.
StoryStage LastStage(const PlayerProfile& profile)
{
    return {profile.GetValue(ProfileKeys::RunPrevChapterIndex).ToInt32(),
            profile.GetValue(ProfileKeys::RunPrevStageChapterIndex).ToInt32()};
}

} // namespace

void RoundScreen::Describe(engine::TypeBuilder<RoundScreen>& type)
{
    type.Field("m_lastRun", &RoundScreen::m_lastRun)
        .Field("m_lastStageText", &RoundScreen::m_lastStageText)
        .Field("m_resultText", &RoundScreen::m_resultText)
        .Field("m_stars", &RoundScreen::m_stars)
        .Field("m_noStarHint", &RoundScreen::m_noStarHint)
        .Field("m_againButton", &RoundScreen::m_againButton)
        .Field("m_nextButtonText", &RoundScreen::m_nextButtonText)
        .Field("m_nextStageText", &RoundScreen::m_nextStageText)
        .Field("m_descriptionText", &RoundScreen::m_descriptionText)
        .Field("m_picture", &RoundScreen::m_picture)
        .Method("NextOnClick", &RoundScreen::NextOnClick)
        .Method("AgainOnClick", &RoundScreen::AgainOnClick);
}

void RoundScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    const StoryStage last = LastStage(*m_playerProfile);
    const StoryStage next = StoryStage::Newest(*m_playerProfile);
    const bool hasRun = last.stage >= 0;
    // When the last stage is also the newest, the next button itself means playing it again, so
    // its label changes and the separate again button is hidden.
    const bool isSameStage = last.chapter == next.chapter && last.stage == next.stage;
    m_lastRun->SetActive(hasRun);
    m_againButton->SetActive(hasRun && !isSameStage);
    LocaliseTextExtensions::SetText(m_nextButtonText, isSameStage ? "ROUND_AGAIN" : "ROUND_NEXT");
    // ShowLastRun uses the indices to address the chapter and stage lists, so it must not run with
    // the negative stage of a player without a run.
    if (hasRun)
        ShowLastRun(last);
    ShowNextStage(next);
}

void RoundScreen::ShowLastRun(const StoryStage& stage) const
{
    LocaliseTextExtensions::SetText(m_lastStageText, StageText("LEVEL_TITLE_{0:00}_{1:00}", stage));
    const int outcome = m_playerProfile->GetValue(ProfileKeys::RunResult);
    LocaliseTextExtensions::SetText(m_resultText, ResultKey(outcome));
    const ChapterProgress& chapter = m_playerProfile->ChapterProgress()[static_cast<size_t>(stage.chapter)];
    // The hint needs a won run on a stage that still lies above the highest completed one: winning
    // stage 4 while the highest is 3 shows it.
    m_noStarHint->SetActive(outcome == RunOutcome::Won && stage.stage > chapter.HighestStageCompleted());
    ShowStars(chapter, stage.stage);
}

void RoundScreen::ShowStars(const ChapterProgress& chapter, int stage) const
{
    const std::string& level = chapter.ChapterDefinition().m_stageNames[static_cast<size_t>(stage)];
    const LevelDefinitionHeader& header = *AssetBundleManager::Instance()->LoadAsset<LevelDefinitionHeader>(
        "definitions", StringUtils::Format(Constants::LevelHeaderPath, level + "Header"));
    // The slot is one index for the star widgets, the header's challenges and the profile keys, so
    // the header needs at least as many challenges as there are widgets.
    for (int slot = 0; slot < static_cast<int>(m_stars.size()); ++slot)
    {
        const auto place = static_cast<size_t>(slot);
        const ChallengeDefinition* challenge =
            Utils::GetChallengesDefinition()->GetChallenge(header.m_challenges[place]);
        const int completions = m_playerProfile->GetValue(ProfileKeys::RunChallengeComplete(slot));
        // Completions from the run win over older ones: a star counts as earned before only if the
        // run added none. The false asks for the normal challenge, not the elite one.
        const bool wasEarnedBefore = completions == 0 && chapter.IsChallengeComplete(stage, slot, false);
        m_stars[place]->Init(challenge, completions, wasEarnedBefore,
                             m_playerProfile->GetValue(ProfileKeys::RunChallengeProgress(slot)),
                             challenge ? challenge->m_repetitions : 0, true, true);
        if (completions > 0)
            m_stars[place]->GetComponent<engine::Animator>()->SetTrigger("GoldComplete");
    }
}

void RoundScreen::ShowNextStage(const StoryStage& stage) const
{
    LocaliseTextExtensions::SetText(m_nextStageText, StageText("LEVEL_TITLE_{0:00}_{1:00}", stage));
    LocaliseTextExtensions::SetText(m_descriptionText, StageText("LEVEL_DESC_{0:00}_{1:00}", stage));
    m_picture->SetSprite(StageImageSpriteDefinitions::GetStageSprite(stage.chapter, stage.stage));
}

void RoundScreen::NextOnClick()
{
    Run(StoryStage::Newest(*m_playerProfile));
}

void RoundScreen::AgainOnClick()
{
    Run(LastStage(*m_playerProfile));
}

void RoundScreen::Run(const StoryStage& stage)
{
    // The stage is handed over before the trigger, so the choice is settled by the time the flow
    // moves on.
    HandOverStoryRun(*m_playerProfile, stage);
    GameContext::Instance()->UIManager->EnableLoadingScreen(true, false, false);
    Trigger("ForceIntoGame");
}

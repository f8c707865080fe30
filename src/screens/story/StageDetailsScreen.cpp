/*
 * Presents the chosen stage before a run and passes control on through the flow trigger
 * NextOnClick. Entering the screen reads the elite flag, the level header and the stage indices
 * from the player profile, and the three fill methods then work from these members. An ordinary
 * stage lists its challenges; the final one shows star totals and buttons for the endings, and
 * both ways onward from it first store the ending to play. Regaining focus or using the debug
 * completion refreshes the challenge rows without reading the stage again.
 */
#include "screens/story/StageDetailsScreen.h"

#include "content/Definitions.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/sprites/StageImageSpriteDefinitions.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/StoryQueries.h"
#include "screens/story/StageDetailsChallengeUI.h"
#include "screens/story/StageSelectScreen.h"
#include "screens/story/unlocks/PopupEndingUnlocked.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "tutorial/NUFStep.h"
#include "ui/widgets/buttons/BrenzoButton.h"
#include "utils/Constants.h"

void StageDetailsScreen::EndingDetails::Describe(engine::TypeBuilder<EndingDetails>& type)
{
    type.Field("m_progressText", &EndingDetails::m_progressText)
        .Field("m_totalText", &EndingDetails::m_totalText)
        .Field("m_button", &EndingDetails::m_button);
}

void StageDetailsScreen::Describe(engine::TypeBuilder<StageDetailsScreen>& type)
{
    type.Field("m_stageNumberText", &StageDetailsScreen::m_stageNumberText)
        .Field("m_chapterNumberText", &StageDetailsScreen::m_chapterNumberText)
        .Field("m_stageNameText", &StageDetailsScreen::m_stageNameText)
        .Field("m_stageDescText", &StageDetailsScreen::m_stageDescText)
        .Field("m_stageImage", &StageDetailsScreen::m_stageImage)
        .Field("m_distanceText", &StageDetailsScreen::m_distanceText)
        .Field("m_challengeItems", &StageDetailsScreen::m_challengeItems)
        .Field("m_eliteText", &StageDetailsScreen::m_eliteText)
        .Field("m_challengesParent", &StageDetailsScreen::m_challengesParent)
        .Field("m_multipleEndingsParent", &StageDetailsScreen::m_multipleEndingsParent)
        .Field("m_endings", &StageDetailsScreen::m_endings)
        .Field("m_nextButton", &StageDetailsScreen::m_nextButton)
        .Field("m_debugLevelNameText", &StageDetailsScreen::m_debugLevelNameText)
        .Field("m_debugMenu", &StageDetailsScreen::m_debugMenu)
        .Field("m_challengeDefinitions", &StageDetailsScreen::m_challengeDefinitions)
        .Method("NextOnClick", &StageDetailsScreen::NextOnClick)
        .Method("PlayEndingOnClick", &StageDetailsScreen::PlayEndingOnClick)
        .Method("ToggleDebugMenu", &StageDetailsScreen::ToggleDebugMenu)
        .Method("DebugCompleteChallenge", &StageDetailsScreen::DebugCompleteChallenge);
}

void StageDetailsScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    if (m_debugMenu)
        m_debugMenu->SetActive(false);
    // The members are set before the fill methods run, because those choose the challenge list by
    // m_eliteMode and the visible half of the screen by m_finalStage.
    m_eliteMode = m_playerProfile->GetValue(ProfileKeys::RunPlayingEliteMode);
    m_eliteText->SetActive(m_eliteMode);
    const std::string header = m_playerProfile->GetValue(ProfileKeys::RunLevelHeaderSelected).ToString();
    m_level = Utils::GetLevelHeader(header);
    m_stage = {m_playerProfile->GetValue(ProfileKeys::UIChapterIndex).ToInt32(),
               m_playerProfile->GetValue(ProfileKeys::UIStageChapterIndex).ToInt32()};
    m_finalStage = m_stage == StoryStage::Final();
    LocaliseTextExtensions::SetText(m_debugLevelNameText, header);
    ShowStage();
    InitChallenges();
    InitMultipleEndingsUI();
}

void StageDetailsScreen::OnFocusRegained()
{
    // Completion may have changed while something else had the focus; the stage itself is kept
    // from OnScreenEnter.
    InitChallenges();
}

void StageDetailsScreen::ShowStage() const
{
    using LocaliseTextExtensions::SetText;
    const int chapter = m_stage.chapter + 1;
    const int stage = m_stage.stage + 1;
    SetText(m_chapterNumberText, "STORY_CHAPTER_NUMBER", {chapter});
    // The stage number comes from RunStageIndex, a different profile value from the stage within
    // the chapter that the title and description keys use.
    SetText(m_stageNumberText, "STORY_STAGE_AFTER_CHAPTER",
            {m_playerProfile->GetValue(ProfileKeys::RunStageIndex).ToInt32() + 1});
    // The keys count from 1 and pad to two digits: chapter 0, stage 4 gives LEVEL_TITLE_01_05.
    SetText(m_stageNameText, StringUtils::Format("LEVEL_TITLE_{0,2:00}_{1,2:00}", chapter, stage));
    SetText(m_stageDescText, StringUtils::Format("LEVEL_DESC_{0,2:00}_{1,2:00}", chapter, stage));
    SetText(m_distanceText,
            StringUtils::Format("{0:N0}", m_level->m_runLength) + Localisation::Translate("DISTANCE_POSTFIX"));
    m_stageImage->SetSprite(StageImageSpriteDefinitions::GetStageSprite(m_stage.chapter, m_stage.stage));
}

void StageDetailsScreen::InitChallenges() const
{
    m_challengesParent->SetActive(!m_finalStage);
    if (m_finalStage)
        return;
    // The chapter must be an index for which the profile holds progress.
    const ChapterProgress& progress = m_playerProfile->ChapterProgress().at(static_cast<size_t>(m_stage.chapter));
    const auto& ids = m_eliteMode ? m_level->m_challengesElite : m_level->m_challenges;
    // The level's list may be shorter than the rows: with 3 rows and 2 ids, the third row gets a
    // null challenge and hides itself. Ids beyond the last row are not shown. The row number is
    // also the slot under which completion is looked up.
    for (size_t row = 0; row < m_challengeItems.size(); ++row)
        if (row < ids.size())
            m_challengeItems[row]->Init(
                m_challengeDefinitions->GetChallenge(ids[row]),
                progress.IsChallengeComplete(m_stage.stage, static_cast<int>(row), m_eliteMode));
        else
            m_challengeItems[row]->Init(nullptr, false);
}

void StageDetailsScreen::InitMultipleEndingsUI() const
{
    m_multipleEndingsParent->SetActive(m_finalStage);
    if (!m_finalStage)
        return;
    const PlayerProfile::StageChallenges story = m_playerProfile->GetTotalNumStageChallengesCompleted();
    const int bestEnding = m_playerProfile->GetEndingCutsceneNum(m_stage.chapter, m_stage.stage);
    // Both rows share one total and differ in the stars they count. A button appears once the best
    // ending reaches its number, so a higher ending keeps the lower button available too.
    const auto show = [&](const EndingDetails& row, int completed, int ending) {
        row.m_progressText->SetText(std::to_string(completed));
        row.m_totalText->SetText("/" + std::to_string(story.total));
        row.m_button->SetActive(bestEnding >= ending);
    };
    // Needs at least two entries in m_endings, the normal ending first and the elite one second.
    show(m_endings.at(0), story.completed, PopupEndingUnlocked::NormalEnding);
    show(m_endings.at(1), story.eliteCompleted, PopupEndingUnlocked::EliteEnding);
}

void StageDetailsScreen::NextOnClick()
{
    // Without a choice of ending, the final stage plays the best one reached.
    if (m_finalStage)
        PlayEndingOnClick(m_playerProfile->GetEndingCutsceneNum(m_stage.chapter, m_stage.stage));
    else
        Trigger("NextOnClick");
}

void StageDetailsScreen::PlayEndingOnClick(int ending)
{
    // The number is stored before the trigger, so the next step can already read it.
    m_playerProfile->SetValue(ProfileKeys::RunEndGameCutsceneNumToShow, ending);
    Trigger("NextOnClick");
}

engine::Animator* StageDetailsScreen::GetNufButtonAnimator(int step, int index)
{
    // Null means that no button here belongs to the tutorial step; only index 0 of
    // FirstPreRunEquip has one.
    return step == static_cast<int>(NUFStep::FirstPreRunEquip) && index == 0 ? m_nextButton->Animator() : nullptr;
}

void StageDetailsScreen::ToggleDebugMenu()
{
    if (m_debugMenu)
        m_debugMenu->SetActive(!m_debugMenu->ActiveSelf());
}

void StageDetailsScreen::DebugCompleteChallenge(int challenge)
{
    // A number that is neither -1 nor a slot matches nothing, and only the refresh below happens.
    for (int slot = 0; slot < Constants::ChallengesPerStage; ++slot)
        if (challenge == -1 || challenge == slot)
            Utils::DebugCompleteStageChallengeInMenu(slot, m_eliteMode);
    InitChallenges();
    // The map may not exist at this moment; when it does, its stars have to follow the change.
    if (StageSelectScreen::Instance)
        StageSelectScreen::Instance->RefreshUIState();
}

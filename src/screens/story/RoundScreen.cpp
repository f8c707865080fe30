#include "screens/story/RoundScreen.h"

#include "content/sprites/StageImageSpriteDefinitions.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "utils/StringUtils.h"

#include <array>

using engine::Colour;

namespace
{

const Colour Earned = Colour::FromBytes(0xFF, 0xB3, 0x47);
const Colour Missing = Colour::FromBytes(0x7A, 0x88, 0x91);

constexpr std::array ResultKeys{"ROUND_WON", "ROUND_LOST", "ROUND_LEFT"}; // as "RunResultKey" counts them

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
        .Field("m_againButton", &RoundScreen::m_againButton)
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
    const bool hasRun = last.stage >= 0;
    m_lastRun->SetActive(hasRun);
    m_againButton->SetActive(hasRun);
    if (hasRun)
        ShowLastRun(last);
    ShowNextStage(StoryStage::Newest(*m_playerProfile));
}

void RoundScreen::ShowLastRun(const StoryStage& stage) const
{
    LocaliseTextExtensions::SetText(m_lastStageText, StageText("LEVEL_TITLE_{0:00}_{1:00}", stage));
    const auto result = static_cast<size_t>(m_playerProfile->GetValue(ProfileKeys::RunResult).ToInt32());
    LocaliseTextExtensions::SetText(m_resultText, ResultKeys[result < ResultKeys.size() ? result : 1]);
    const ChapterProgress& chapter = m_playerProfile->ChapterProgress()[static_cast<size_t>(stage.chapter)];
    for (size_t star = 0; star < m_stars.size(); ++star)
        m_stars[star]->SetColour(chapter.IsChallengeComplete(stage.stage, static_cast<int>(star), false) ? Earned
                                                                                                         : Missing);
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
    HandOverStoryRun(*m_playerProfile, stage);
    GameContext::Instance()->UIManager->EnableLoadingScreen(true, false, false);
    Trigger("ForceIntoGame");
}

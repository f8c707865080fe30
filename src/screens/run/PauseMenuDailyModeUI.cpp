/*
 * Shows the goals of a daily run with their prizes and marks those reached. RefreshUI finds the
 * day's definition, reads the progress from the profile and the count of this run, and hands each
 * goal with its prize to ShowGoal. Outside daily runs the panel is hidden.
 */
#include "screens/run/PauseMenuDailyModeUI.h"

#include "content/dailymode/DailyModeDefinitions.h"
#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Prize.h"
#include "screens/daily/DailyTexts.h"
#include "screens/rewards/PrizeIconUI.h"
#include "text/SmartText.h"
#include "ui/widgets/states/UIStateRules.h"

#include <algorithm>

namespace
{

/// What the goals of the day count, in this run.
int CurrentCount()
{
    // A profile value for the run decides what is counted: kills if it is set, otherwise the
    // current Z with its fraction cut off. The kills need a PlayerStats in the scene.
    if (!Game::Profile().GetValue(ProfileKeys::RunDailyModeKills))
        return static_cast<int>(GameContext::Instance()->GameModeManager->GetCurrentZ());
    return static_cast<int>(engine::FindComponent<PlayerStats>()->GetCurrentRunStat(ProfileKeys::StatZombiesKilled));
}

} // namespace

void PauseMenuDailyModeUI::DailyPrizeUI::Describe(engine::TypeBuilder<DailyPrizeUI>& type)
{
    type.Field("UIStateRules", &DailyPrizeUI::UIStateRules)
        .Field("Icon", &DailyPrizeUI::Icon)
        .Field("Quantity", &DailyPrizeUI::Quantity)
        .Field("EarnedNode", &DailyPrizeUI::EarnedNode)
        .Field("PrizeDescriptions", &DailyPrizeUI::PrizeDescriptions)
        .Field("ChallengeDescriptions", &DailyPrizeUI::ChallengeDescriptions)
        .Field("PrizeNode", &DailyPrizeUI::PrizeNode);
}

void PauseMenuDailyModeUI::Describe(engine::TypeBuilder<PauseMenuDailyModeUI>& type)
{
    type.Field("m_dailyPrizeUI", &PauseMenuDailyModeUI::m_dailyPrizeUI);
}

void PauseMenuDailyModeUI::RefreshUI()
{
    const bool isDaily = Game::Profile().GetCurrentGameMode() == GameMode::Daily;
    GetObject()->SetActive(isDaily);
    // The day is looked up only in a daily run, and may be missing even then; the places then keep
    // their content.
    const DailyModeDefinition* today = isDaily ? DailyModeDefinitions::DayOfRun() : nullptr;
    if (!today)
        return;
    const int done = Game::Profile().GetValue(ProfileKeys::DailyModeProgress);
    const int current = CurrentCount();
    // Places and goals are paired by index, and the shorter list sets the end.
    for (size_t i = 0; i < std::min(m_dailyPrizeUI.size(), today->m_goalData.size()); ++i)
    {
        const ChallengeDefinition& goal = today->m_goalData[i];
        // A goal is earned through stored progress or through this run. With a progress of 1 and a
        // count of 40, goal 0 is earned whatever its target, while goal 1 with a target of 50 is
        // not until the count reaches 50. The prize pointer is used only during the call.
        const auto number = static_cast<int>(i);
        ShowGoal(m_dailyPrizeUI[i], goal, today->GetPrize(number).get(),
                 number < done || current >= DailyTexts::Target(goal));
    }
}

void PauseMenuDailyModeUI::ShowGoal(const DailyPrizeUI& place, const ChallengeDefinition& goal, const Prize* prize,
                                    bool isEarned)
{
    // The rules are optional and are chosen by the text of the goal's action, so their tags must
    // match those enum names.
    if (place.UIStateRules)
        place.UIStateRules->ApplyRulesWithTag(base::EnumToText(goal.m_action));
    place.EarnedNode->SetActive(isEarned);
    // Earned mark and prize never show together, and a goal without a prize shows no prize node
    // either.
    place.PrizeNode->SetActive(!isEarned && prize);
    place.ChallengeDescriptions->SetEnabled(true);
    place.ChallengeDescriptions->SetText(DailyTexts::TargetText(goal));
    if (!prize)
        return;
    place.Icon->SetPrize(*prize);
    place.Quantity->SetEnabled(true);
    place.Quantity->SetText(StringUtils::Format("{0}", prize->m_quantity));
    place.PrizeDescriptions->SetText(DailyTexts::PrizeName(*prize));
}

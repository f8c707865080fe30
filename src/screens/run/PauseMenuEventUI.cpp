/*
 * Lists what completion and kills are worth in the next stage of an event. RefreshUI works out the
 * points of a basic kill once, and the weapon and companion rows multiply it by their challenge's
 * bonus. The panel hides itself outside event mode, in side story events and when there is no next
 * stage.
 */
#include "screens/run/PauseMenuEventUI.h"

#include "core/text/StringUtils.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"

#include <cmath>

void PauseMenuEventUI::EventChallengeGameUI::Describe(engine::TypeBuilder<EventChallengeGameUI>& type)
{
    type.Field("Container", &EventChallengeGameUI::Container)
        .Field("Icon", &EventChallengeGameUI::Icon)
        .Field("DescriptionText", &EventChallengeGameUI::DescriptionText)
        .Field("PointsText", &EventChallengeGameUI::PointsText);
}

void PauseMenuEventUI::EventChallengeGameUI::ShowPoints(int points) const
{
    // Switches the row on again, since ShowChallenge may have hidden it on an earlier refresh.
    // Icon and description are left alone, so rows without a challenge keep those of the layout.
    Container->SetActive(true);
    LocaliseTextExtensions::SetText(PointsText, "EVENT_POINTS", {StringUtils::FormatThousandSeperator(points)});
}

void PauseMenuEventUI::EventChallengeGameUI::ShowChallenge(const EventChallenge* challenge, int pointsOfAKill) const
{
    if (!challenge)
        return Container->SetActive(false);
    Icon->SetSprite(challenge->GetIcon());
    DescriptionText->SetText(challenge->GetChallengeString());
    // Rounds up, so a fraction counts in the player's favour: a bonus of 2.5 on 7 points makes
    // 17.5 and shows 18.
    ShowPoints(static_cast<int>(std::ceil(challenge->m_bonusMultiplier * static_cast<float>(pointsOfAKill))));
}

void PauseMenuEventUI::Describe(engine::TypeBuilder<PauseMenuEventUI>& type)
{
    type.Field("m_completionChallengeUI", &PauseMenuEventUI::m_completionChallengeUI)
        .Field("m_weapon01ChallengeUI", &PauseMenuEventUI::m_weapon01ChallengeUI)
        .Field("m_weapon02ChallengeUI", &PauseMenuEventUI::m_weapon02ChallengeUI)
        .Field("m_companionChallengeUI", &PauseMenuEventUI::m_companionChallengeUI)
        .Field("m_otherKillsUI", &PauseMenuEventUI::m_otherKillsUI);
}

void PauseMenuEventUI::RefreshUI()
{
    const auto game = GameContext::Instance();
    const auto events = game->SurvivalEventManager;
    const bool countsPoints =
        game->PlayerProfile->GetCurrentGameMode() == GameMode::Event && !events->IsSideStoryEvent();
    // The stage is asked for only when points count, so one null check covers all the reasons to
    // hide.
    const EventStageDefinition* stage = countsPoints ? events->GetNextEventStage() : nullptr;
    GetObject()->SetActive(stage != nullptr);
    if (!stage)
        return;
    const auto lowestValue = static_cast<float>(events->CurrentEvent()->GetZombiePointValue(ZombieProxy::Trivial));
    // The fraction is cut off before any bonus applies: a multiplier of 1.5 on a value of 5 makes
    // 7.5 and gives 7, and the challenge rows start from that 7.
    const auto pointsOfAKill = static_cast<int>(events->GetKillPointsMultiplier(*stage) * lowestValue);
    m_completionChallengeUI.ShowPoints(stage->m_pointsForCompletion);
    m_weapon01ChallengeUI.ShowChallenge(events->EventProgress().GetWeaponChallenge(0), pointsOfAKill);
    m_weapon02ChallengeUI.ShowChallenge(events->EventProgress().GetWeaponChallenge(1), pointsOfAKill);
    m_companionChallengeUI.ShowChallenge(events->EventProgress().GetCompanionChallenge(), pointsOfAKill);
    // Kills that meet no challenge bring the plain value, without a bonus.
    m_otherKillsUI.ShowPoints(pointsOfAKill);
}

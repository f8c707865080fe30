#include "screens/events/info/EventInfoHubPrizeLadderUI.h"

#include "companions/CompanionQueries.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/EventProgress.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "screens/events/info/EventPrizeLadder.h"
#include "screens/rewards/GenericRewardRevealPopup.h"
#include "ui/UIManager.h"
#include "ui/shield/RaisedShield.h"
#include "utils/Constants.h"

#include <algorithm>

using engine::Routine;

namespace
{

size_t OpenPopups()
{
    return GameContext::Instance()->UIManager->PopupStack().size();
}

/// Whether it is a weapon or a dog that the player has yet to get.
bool IsLocked(const Prize& prize)
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    if (prize.m_type == PrizeType::Weapon)
        return profile.GetValue(ProfileKeys::WeaponLevel(prize.m_prizeData)).ToInt32() == Constants::WeaponLevelLocked;
    return prize.m_type == PrizeType::Companion && Utils::GetCompanionDefinition(prize.m_prizeData) &&
           profile.GetCompanionLevel(prize.m_prizeData) == Constants::CompanionLevelLocked;
}

} // namespace

void EventInfoHubPrizeLadderUI::Describe(engine::TypeBuilder<EventInfoHubPrizeLadderUI>& type)
{
    type.Field("m_prizeLadderStepPrefab", &EventInfoHubPrizeLadderUI::m_prizeLadderStepPrefab)
        .Field("m_prizeLadderStepParent", &EventInfoHubPrizeLadderUI::m_prizeLadderStepParent)
        .Field("m_companionNameHelper", &EventInfoHubPrizeLadderUI::m_companionNameHelper)
        .Field("m_bar", &EventInfoHubPrizeLadderUI::m_bar)
        .Field("m_score", &EventInfoHubPrizeLadderUI::m_score)
        .Field("m_scrollRect", &EventInfoHubPrizeLadderUI::m_scrollRect)
        .Field("m_staticPrize", &EventInfoHubPrizeLadderUI::m_staticPrize)
        .Field("m_delayBeforeProgression", &EventInfoHubPrizeLadderUI::m_delayBeforeProgression)
        .Field("m_progressAnimationDuration", &EventInfoHubPrizeLadderUI::m_progressAnimationDuration)
        .Field("m_delayBeforeRwards", &EventInfoHubPrizeLadderUI::m_delayBeforeRwards)
        .Field("m_pointAnimationCurve", &EventInfoHubPrizeLadderUI::m_pointAnimationCurve);
}

bool EventInfoHubPrizeLadderUI::ShouldDisplayTab() const
{
    const EventPrizeLadderDefinition* ladder = EventLeaderboardPopup::CurrentEventDef()->PrizeLadderDef();
    return ladder && !ladder->m_prizeLadderTiers.empty();
}

void EventInfoHubPrizeLadderUI::OnPopupExit()
{
    m_staticPrize->RemoveModel();
}

void EventInfoHubPrizeLadderUI::OnFocusLost()
{
    m_staticPrize->ShowModel(false);
}

void EventInfoHubPrizeLadderUI::OnFocusRegained()
{
    m_staticPrize->ShowModel(true);
}

void EventInfoHubPrizeLadderUI::OnOutroAnimStarted()
{
    m_staticPrize->ShowModel(false); // it does not fade with the page
}

void EventInfoHubPrizeLadderUI::OnTabOpened(bool isStartingTab)
{
    EventInfoHubTabUI::OnTabOpened(isStartingTab);
    if (!GetObject()->ActiveInHierarchy() || !ShouldDisplayTab()) // the hub has closed
        return;
    m_prizeLadderDefinition = *EventLeaderboardPopup::CurrentEventDef()->PrizeLadderDef();
    m_prizeLadderDefinition.Sort();
    ShowRungs();
    const EventProgress& progress = EventLeaderboardPopup::EventProgress();
    m_bar->SetProgress(0, 0, false); // from where the list follows its tip
    m_scrollRect->OnTabOpened();
    SetProgress(progress.LastPointsProcessed(), progress.LastBestPointsProcessed(), false);
    if (EventLeaderboardPopup::IsCurrentEvent && progress.ShouldShowPointsUpdate())
        StartRoutine(ProcessNewPoints());
}

void EventInfoHubPrizeLadderUI::ShowRungs()
{
    const auto& rungs = m_prizeLadderDefinition.m_prizeLadderTiers;
    for (size_t i = 0; i < std::max(rungs.size(), m_prizeLadderStepPrefabs.size()); ++i)
    {
        PrizeLadderStepPrefabUI& step = Step(i);
        step.GetObject()->SetActive(i < rungs.size());
        if (i >= rungs.size())
            continue;
        step.Init(rungs[i]);
        if (rungs[i].CheckForPrizeType(PrizeType::Companion) || rungs[i].CheckForPrizeType(PrizeType::Weapon))
            m_staticPrize->Init(rungs[i]);
    }
}

PrizeLadderStepPrefabUI& EventInfoHubPrizeLadderUI::Step(size_t rung)
{
    while (m_prizeLadderStepPrefabs.size() <= rung)
    {
        const engine::SceneObject* made = engine::Instantiate(*m_prizeLadderStepPrefab, m_prizeLadderStepParent.get());
        m_prizeLadderStepPrefabs.emplace_back(made->GetComponent<PrizeLadderStepPrefabUI>());
    }
    return *m_prizeLadderStepPrefabs[rung];
}

void EventInfoHubPrizeLadderUI::SetProgress(int points, int bestPoints, bool animated) const
{
    m_bar->SetProgress(points, bestPoints, animated);
    m_score->SetProgress(points, bestPoints, animated);
    m_scrollRect->SetProgress(points, bestPoints, animated);
    for (size_t i = 0; i < m_prizeLadderDefinition.m_prizeLadderTiers.size(); ++i)
        m_prizeLadderStepPrefabs[i]->SetProgress(points, bestPoints, animated);
}

// New points

Routine EventInfoHubPrizeLadderUI::ProcessNewPoints()
{
    EventProgress& progress = EventLeaderboardPopup::EventProgress();
    const int target = progress.JourneyPoints();
    const int best = progress.LastBestPointsProcessed();
    const Rewards rewards = FindRewards(best, target); // before they are the player's
    {
        Utils::SetInputShieldLock(false);
        const Utils::RaisedShield shield(true);
        co_await engine::Seconds(m_delayBeforeProgression);
        co_await AnimatePoints(progress.LastPointsProcessed(), target, best);
        co_await engine::Seconds(m_delayBeforeRwards);
    }
    progress.ProcessPoints(); // first: the reveal counts up to the gold that there is
    co_await RevealRewards(rewards);
}

Routine EventInfoHubPrizeLadderUI::AnimatePoints(int from, int target, int best)
{
    const float start = EventPrizeLadderBar::GetNumBarsAchieved(from);
    const float way = EventPrizeLadderBar::GetNumBarsAchieved(target) - start;
    const engine::RoutineHandle sound =
        StartRoutine(Audio::LoopAudio(std::string(Audio::DailyRewardKillCount), m_progressAnimationDuration,
                                      Audio::DailyRewardCountIncrementInterval));
    for (float time = 0.0f; time < m_progressAnimationDuration; time += engine::Time::Delta())
    {
        const float share = std::clamp(m_pointAnimationCurve.Evaluate(time / m_progressAnimationDuration), 0.0f, 1.0f);
        SetProgress(EventPrizeLadderBar::GetNumPointsAchieved(start + way * share), best, true);
        co_await engine::NextFrame();
    }
    StopRoutine(sound);
    SetProgress(target, best, true);
}

EventInfoHubPrizeLadderUI::Rewards EventInfoHubPrizeLadderUI::FindRewards(int startPoints, int endPoints) const
{
    Rewards rewards;
    for (const std::shared_ptr<Prize>& prize : m_prizeLadderDefinition.GetPrizesAchieved(
             startPoints, endPoints, EventPrizeLadderDefinition::LadderPrizeType::Regular))
    {
        if (prize->m_type == PrizeType::PremiumCurrency)
            rewards.gold += prize->m_quantity;
        else if (IsLocked(*prize))
            rewards.unlock = prize;
    }
    return rewards;
}

Routine EventInfoHubPrizeLadderUI::RevealRewards(Rewards rewards)
{
    if (rewards.gold > 0)
    {
        Prize sum;
        sum.m_type = PrizeType::PremiumCurrency;
        sum.m_quantity = sum.m_prizeData = rewards.gold;
        const size_t before = OpenPopups();
        GenericRewardRevealPopup::LaunchPrizeFlow(sum, false, IncrementContext::NotRelevant);
        {
            const Utils::RaisedShield shield(true); // or back may close it before it is seen here
            co_await engine::Until([before] { return OpenPopups() > before; });
        }
        co_await engine::Until([before] { return OpenPopups() <= before; });
    }
    if (rewards.unlock)
        RevealUnlock(*rewards.unlock);
}

void EventInfoHubPrizeLadderUI::RevealUnlock(const Prize& prize)
{
    m_staticPrize->ShowModel(false);
    if (prize.m_type == PrizeType::Weapon)
    {
        Audio::PlaySoundEvent(Audio::WeaponBuildButtonPush);
        GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::UIArmorySelectedWeapon, prize.m_prizeData);
        GameContext::Instance()->UIManager->Trigger("WeaponBuild");
    }
    else
    {
        m_companionNameHelper->PrepEditNamePopup(*Utils::GetCompanionDefinition(prize.m_prizeData));
        GameContext::Instance()->UIManager->Trigger("LaunchCompanionUnlock");
    }
}

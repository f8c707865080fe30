/*
 * Picks a tip when the UI manager begins a phase change, then raises OnTipRefresh for whoever
 * shows it. Creation only subscribes; Initialise needs the profile, because sorting reads the
 * forced flags from it. The tips a player may see are the front part of the sorted list, up to
 * m_lastValidIndex, and both forced and random choices draw from that part. Three flags carry over
 * to a later phase change: a tip chosen by hand, a first boot and a reload.
 */
#include "ui/loading/LoadingScreenTipManager.h"

#include "content/sprites/LoadingScreenTipList.h"
#include "engine/assets/Preferences.h"
#include "engine/controls/Sprite.h"
#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "profile/ProfileKeys.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/loading/LoadingBarContext.h"
#include "ui/loading/LoadingBarInstance.h"
#include "ui/loading/PicturesAhead.h"

#include <algorithm>
#include <limits>

namespace
{

// Kept in the engine's preferences and not in the profile, so another save does not bring the
// first tip back.
constexpr std::string_view FirstBootDone = "FirstBootDone";
constexpr double FirstBootTipShare = 0.4; // of the loading bar

} // namespace

void LoadingScreenTipManager::Describe(engine::TypeBuilder<LoadingScreenTipManager>& type)
{
    type.Field("m_defaultImages", &LoadingScreenTipManager::m_defaultImages)
        .Field("m_tips", &LoadingScreenTipManager::m_tips);
}

void LoadingScreenTipManager::OnCreate()
{
    PlayerProfile::OnDefaultsInitialised.Add(this, &LoadingScreenTipManager::AddProfileDefaults);
    UIManager::OnInitialised.Add(this, &LoadingScreenTipManager::FollowUIManager);
}

void LoadingScreenTipManager::AddProfileDefaults(PlayerProfile::Values& defaults)
{
    // Without an entry here, LoadHasBeenForcedState would find an empty value for the tip and log
    // a warning.
    for (const LoadingScreenTip& tip : m_tips->m_tips)
        defaults.Set(tip.HasBeenForcedKey(), false);
}

void LoadingScreenTipManager::FollowUIManager()
{
    // Removed at once, so that a second raise could not subscribe to the phase changes twice.
    UIManager::OnInitialised.Remove(this, &LoadingScreenTipManager::FollowUIManager);
    GameContext::Instance()->UIManager->OnPhaseChangeBegin.Add(this, &LoadingScreenTipManager::OnPhaseChangeBegin);
}

void LoadingScreenTipManager::Initialise()
{
    Sort();
    m_currentTip = LoadingScreenTip::Default();
}

void LoadingScreenTipManager::Sort()
{
    m_tips->Sort();
    for (LoadingScreenTip& tip : m_tips->m_tips)
        tip.LoadHasBeenForcedState();
    // UpdateLastValidIndex only moves forward. After a new order, or with a save that is less far,
    // the old index could let in tips too early.
    m_lastValidIndex = 0;
    UpdateLastValidIndex();
}

const engine::Sprite* LoadingScreenTipManager::CurrentTipImageSprite() const
{
    const LoadingScreenTipImages* images = m_currentTip.Images();
    // Images() already falls back when the tip has no set; this covers a set that lacks the
    // picture.
    if (!images || !images->m_imageSprite)
        images = DefaultImages();
    return images ? images->m_imageSprite.get() : nullptr;
}

const engine::Sprite* LoadingScreenTipManager::CurrentTipIconSprite() const
{
    const LoadingScreenTipImages* images = m_currentTip.Images();
    return images ? images->m_iconSprite.get() : nullptr;
}

// An index outside the list is clamped: of 10 tips, −3 gives the first and 25 the last. An empty
// list changes nothing. Nobody is told, so the caller raises the refresh with
// TriggerExternalAction.
void LoadingScreenTipManager::SetTip(int index)
{
    if (const auto& tips = m_tips->m_tips; !tips.empty())
        m_currentTip = tips[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(tips.size()) - 1))];
}

void LoadingScreenTipManager::ForceChangePhase(std::string_view phaseName)
{
    OnPhaseChangeBegin(phaseName, false, {});
    // Set after the call, which would otherwise consume the flag itself and return without
    // choosing. The real phase change then clears it and keeps this tip.
    m_justChangedPhaseManually = true;
}

engine::Routine LoadingScreenTipManager::ShowBeforeRun()
{
    constexpr float TimeToDraw = 0.1f; // seconds
    // Chosen before the screen is switched on, so that the screen finds the new tip when it first
    // asks.
    ForceChangePhase(Constants::GamePhaseName);
    GameContext::Instance()->UIManager->EnableLoadingScreen(true, false, false);
    co_await engine::Seconds(TimeToDraw);
}

void LoadingScreenTipManager::OnPhaseChangeBegin(std::string_view phaseName, bool, std::string_view)
{
    if (std::exchange(m_justChangedPhaseManually, false))
        return;
    if (std::exchange(m_justDidFirstBoot, false))
    {
        // The first phase change after the first boot. With a loading bar the first tip stays
        // until the bar is far enough; without one, the phase counts as the menu whatever its
        // name, which means a random tip.
        if (WaitForFirstBootLoadingBar())
            return;
        phaseName = Constants::MenuPhaseName;
    }
    if (!ChooseTip(phaseName))
        return;
    // Started before the refresh, so that unpacking has a head start on the images that will show
    // the picture.
    if (const engine::Sprite* image = CurrentTipImageSprite())
        PicturesAhead::Read(*image);
    OnTipRefresh.Raise();
}

// A phase that no branch knows leaves the tip alone but still returns true, so listeners refresh
// with the same one.
bool LoadingScreenTipManager::ChooseTip(std::string_view phaseName)
{
    if (phaseName == "Boot")
    {
        if (engine::Preferences::GetInt(FirstBootDone) != 0)
            return false;
        m_currentTip = LoadingScreenTip::FirstBootTip();
        m_justDidFirstBoot = true;
        engine::Preferences::SetInt(FirstBootDone, 1);
    }
    else if (phaseName == Constants::MenuPhaseName)
        m_currentTip = RandomTip();
    else if (phaseName == Constants::ReloadPhaseName)
    {
        m_currentTip = GetLoadingScreenTip(CurrentStageNumber());
        // The next game phase consumes this and keeps the tip. Choosing again there could replace
        // a forced tip that is already marked as seen.
        m_justReloaded = true;
    }
    else if (phaseName == Constants::GamePhaseName && !std::exchange(m_justReloaded, false))
        m_currentTip = GetLoadingScreenTip(CurrentStageNumber());
    return true;
}

bool LoadingScreenTipManager::WaitForFirstBootLoadingBar()
{
    m_loadingBar = GameContext::Instance()->LoadingBarContext->FirstNonNullInstance();
    if (m_loadingBar)
        m_loadingBar->OnProgressChange.Add(this, &LoadingScreenTipManager::OnFirstBootLoadingBarChange);
    return static_cast<bool>(m_loadingBar);
}

void LoadingScreenTipManager::OnFirstBootLoadingBarChange(float currentValue, float maxValue)
{
    // With a maximum of 200, the first tip stays while the value is below 80.
    if (static_cast<double>(currentValue) < FirstBootTipShare * static_cast<double>(maxValue))
        return;
    // Unsubscribed first, so that further progress does not choose yet another tip. What follows
    // picks one as for a run.
    m_loadingBar->OnProgressChange.Remove(this, &LoadingScreenTipManager::OnFirstBootLoadingBarChange);
    OnPhaseChangeBegin(Constants::GamePhaseName, false, {});
}

// A forced tip goes first, that of the endgame variant before that of the stage; if none is left
// to force, a random one is taken.
LoadingScreenTip LoadingScreenTipManager::GetLoadingScreenTip(int stage)
{
    UpdateLastValidIndex();
    auto& tips = m_tips->m_tips;
    const auto force = [&](const auto& isWanted) -> LoadingScreenTip* {
        // With m_lastValidIndex at 4 this searches entries 0 to 4. The minimum matters for an
        // empty list, where the index is still 0 and the end would lie one past it.
        const auto end = tips.begin() + std::min<ptrdiff_t>(m_lastValidIndex + 1, std::ssize(tips));
        const auto found = std::find_if(
            tips.begin(), end, [&](const LoadingScreenTip& tip) { return !tip.m_hasBeenForced && isWanted(tip); });
        if (found == end)
            return nullptr;
        // Marks the entry in the list itself, not just the copy that is returned, so the next
        // search passes over it.
        found->SetHasBeenForced(true);
        return &*found;
    };
    if (stage >= 0)
    {
        if (CompetitiveEndgameModeManager::IsEnabled())
            if (const LoadingScreenTip* tip = force([](const LoadingScreenTip& each) { return each.m_forceForZQ1E; }))
                return *tip;
        // A stage already completed forces nothing: with 5 stages done the next is 6, and a replay
        // of stage 3 gets a random tip.
        if (stage >= GetNextIncompleteStage())
            if (const LoadingScreenTip* tip =
                    force([&](const LoadingScreenTip& each) { return each.m_forceOnStage == stage; }))
                return *tip;
    }
    return RandomTip();
}

LoadingScreenTip LoadingScreenTipManager::RandomTip() const
{
    if (m_tips->m_tips.empty())
        return LoadingScreenTip::Default();
    // The + 1 counts on an upper bound that is itself not drawn: an index of 4 gives entries 0 to
    // 4.
    return m_tips->m_tips[static_cast<size_t>(engine::Random::Range(0, m_lastValidIndex + 1))];
}

// Moves on until the first tip that is not yet valid, so it relies on the order Sort has made.
// With unlock stages 1, 1, 3 and 5 and stage 3 next, it stops at index 2. The first entry is never
// tested and always counts as valid.
void LoadingScreenTipManager::UpdateLastValidIndex()
{
    const auto& tips = m_tips->m_tips;
    // With the story complete there is no next stage, and the largest int lets every unlock stage
    // pass.
    const int nextStage = AllStoryStagesCompleted() ? std::numeric_limits<int>::max() : GetNextIncompleteStage();
    const bool isEndgame = CompetitiveEndgameModeManager::IsEnabled(); // its tips come first, from whatever stage
    const auto isValid = [&](const LoadingScreenTip& tip) {
        return nextStage >= tip.m_unlockStage || (isEndgame && tip.m_forceForZQ1E);
    };
    while (m_lastValidIndex + 1 < std::ssize(tips) && isValid(tips[static_cast<size_t>(m_lastValidIndex) + 1]))
        ++m_lastValidIndex;
}

int LoadingScreenTipManager::CurrentStageNumber()
{
    // The profile counts stages from 0, so index 4 is stage 5.
    return GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::RunStageIndex).ToInt32() + 1;
}

int LoadingScreenTipManager::GetNextIncompleteStage()
{
    return GameContext::Instance()->PlayerProfile->GetNumStoryStagesCompleted() + 1;
}

bool LoadingScreenTipManager::AllStoryStagesCompleted()
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    return profile.GetLastCompleteChapter() == std::ssize(profile.ChapterProgress());
}

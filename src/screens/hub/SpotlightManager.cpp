#include "screens/hub/SpotlightManager.h"

#include "base/Sort.h"
#include "core/log/Log2.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/RemoteSpotlightOverride.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/hub/HubModeButton.h"
#include "screens/hub/HubQueries.h"
#include "tutorial/NUFManager.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"
#include "utils/Constants.h"

#include <functional>

namespace
{

using ModeState = SpotlightModeStates;

constexpr int StagesOfStoryAlone = 5;

template <typename... Arguments>
void NoteSpotlight(std::string_view message, const Arguments&... arguments)
{
    Log2::Log(LogLevel::Info, Log2::Spotlight, message, arguments...);
}

std::optional<int> CheckForOrbaltOverride(SpotlightModes mode)
{
    const auto game = GameContext::Instance();
    return game && game->RemoteSpotlightOverride ? game->RemoteSpotlightOverride->CheckForOnlineOverride(mode)
                                                 : std::nullopt;
}

ModeState GetStoryState(const PlayerProfile& profile)
{
    if (profile.GetNumStoryStagesCompleted() < StagesOfStoryAlone)
        return ModeState::NufOverride;
    if (CheckForOrbaltOverride(SpotlightModes::Story))
        return ModeState::OnlineOverride;
    const std::string lastEnding = ProfileKeys::HasSeenEndGameCutscene(Constants::NumEndGameCutscenes);
    const bool isNothingLeft = profile.IsFinalCompleted() && profile.GetValue(lastEnding).ToBoolean();
    return isNothingLeft ? ModeState::Completed : ModeState::Playing;
}

ModeState GetDailyState(const PlayerProfile& profile)
{
    if (profile.GetNumStoryStagesCompleted() < Constants::DailyModeUnlockStage)
        return ModeState::Locked;
    if (CheckForOrbaltOverride(SpotlightModes::Daily))
        return ModeState::OnlineOverride;
    if (profile.GetValue(ProfileKeys::DailyModeNumAttempts).ToInt32() < 1)
        return ModeState::New;
    const int goals = profile.GetValue(ProfileKeys::DailyModeProgress);
    return goals < Constants::DailyModePrizesPerDay ? ModeState::Playing : ModeState::Completed;
}

ModeState GetEventState(const GameContext& game)
{
    const EventTrackType track = SurvivalEventManager::EventOverride;
    if (game.NUFManager->CurrentNUFStep() <= NUFStep::UnlockEventMode || HubQueries::NeedsNewerGame(track))
        return ModeState::Locked;
    if (CheckForOrbaltOverride(SpotlightModes::Event))
        return ModeState::OnlineOverride;
    if (!game.PlayerProfile->GetValue(ExtensionMethods::EventHasPlayedCurrentKey(track)).ToBoolean())
        return ModeState::New;
    if (!HubQueries::EventOn(track))
        return ModeState::Completed;
    const EventProgress& progress = game.SurvivalEventManager->GetEvent(track).EventProgress;
    if (progress.IsMilestoneCrateAvailable())
        return ModeState::Rewards;
    return progress.JourneyInProgress() ? ModeState::Playing : ModeState::Completed;
}

ModeState GetSideStoryState(const GameContext& game)
{
    const EventTrackType track = EventTrackType::SideStory;
    if (game.NUFManager->CurrentNUFStep() < NUFStep::ShowSideStoryMode || HubQueries::NeedsNewerGame(track))
        return ModeState::Locked;
    if (CheckForOrbaltOverride(SpotlightModes::SideStories))
        return ModeState::OnlineOverride;
    const bool isUnderWay =
        HubQueries::EventOn(track) && game.SurvivalEventManager->SideStoryEventProgress().JourneyInProgress();
    return isUnderWay ? ModeState::Playing : ModeState::Completed;
}

} // namespace

void SpotlightManager::Describe(engine::TypeBuilder<SpotlightManager>& type)
{
    type.Field("m_definition", &SpotlightManager::m_definition)
        .Method("SpotlightDeepLink", &SpotlightManager::SpotlightDeepLink);
}

void SpotlightManager::OnCreate()
{
    if (!m_definition)
        return;
    for (const SpotlightPriority& priority : m_definition->m_spotlightPriorities)
        m_weightedModes.push_back({priority});
    if (!GameContext::Initialised()) // the hub may be the first scene
        return;
    GetPriorityMode();
    DebugLogWeights();
}

SpotlightModeStates SpotlightManager::GetStateForMode(SpotlightModes mode)
{
    const GameContext& game = *GameContext::Instance();
    switch (mode)
    {
    case SpotlightModes::Story:
        return GetStoryState(*game.PlayerProfile);
    case SpotlightModes::Daily:
        return GetDailyState(*game.PlayerProfile);
    case SpotlightModes::Event:
        return GetEventState(game);
    case SpotlightModes::SideStories:
        return GetSideStoryState(game);
    default:
        Log2::Log(LogLevel::Error, Log2::Spotlight,
                  "ERROR: No state can be determined for mode: {0}. Returning locked case.", mode);
        return ModeState::Locked;
    }
}

int SpotlightManager::GetWeightForMode(const SpotlightPriority& priority) const
{
    const int own = priority.BasePriority;
    switch (GetStateForMode(priority.SpotlightMode))
    {
    case ModeState::Locked:
        return m_definition->m_lockedWeight;
    case ModeState::Playing:
        return own + m_definition->m_playingWeight;
    case ModeState::New:
        return own + m_definition->m_newWeight;
    case ModeState::Completed:
        return own + m_definition->m_completedWeight;
    case ModeState::Rewards:
        return own + m_definition->m_rewardsWeight;
    case ModeState::NufOverride:
        return own + m_definition->m_NufOverrideWeight;
    case ModeState::OnlineOverride:
        return own + CheckForOrbaltOverride(priority.SpotlightMode).value_or(0);
    }
    return own;
}

void SpotlightManager::AssignWeights()
{
    if (m_weightedModes.empty())
        return;
    for (auto& mode : m_weightedModes)
        mode.SpotlightWeight = GetWeightForMode(mode.SpotlightModePriority);
    base::StableSort(m_weightedModes, std::greater());
    OnSpotlightModeChange.Raise(m_isUsingOverride ? m_modeOverride
                                                  : m_weightedModes.front().SpotlightModePriority.SpotlightMode);
}

SpotlightModes SpotlightManager::GetPriorityMode()
{
    if (m_isUsingOverride)
        return m_modeOverride;
    AssignWeights();
    return m_weightedModes.empty() ? SpotlightModes::None : m_weightedModes.front().SpotlightModePriority.SpotlightMode;
}

const SpotlightManager::WeightedSpotlights& SpotlightManager::GetSpotlightPriorityList()
{
    AssignWeights();
    return m_weightedModes;
}

const SpotlightManager::SpotlightPriority* SpotlightManager::GetSpotlightOverride() const
{
    if (!m_definition || !m_isUsingOverride)
        return nullptr;
    NoteSpotlight("Using for override {0}", m_modeOverride);
    for (const SpotlightPriority& priority : m_definition->m_spotlightPriorities)
        if (priority.SpotlightMode == m_modeOverride)
            return &priority;
    NoteSpotlight("Could not find override.");
    return nullptr;
}

void SpotlightManager::SpotlightDeepLink()
{
    NoteSpotlight("==== SPOTLIGHT DEEP LINK ====");
    const auto game = GameContext::Instance();
    FrameScreen* frame = game->UIManager->Frame();
    if (!frame)
    {
        Log2::Log(LogLevel::Error, Log2::Spotlight, "ERROR: Could not deep link via spotlight - Frame not found.");
        return;
    }
    NoteSpotlight("Deep Link to {0}", m_currentPriority);
    SurvivalEventManager& events = *game->SurvivalEventManager;
    switch (const SpotlightModes mode = m_isUsingOverride ? m_modeOverride : m_currentPriority)
    {
    case SpotlightModes::Story:
    case SpotlightModes::Daily:
        frame->GotoTab(TabOf(mode));
        break;
    case SpotlightModes::Event:
        events.SwitchEventTrack(SurvivalEventManager::EventOverride);
        frame->GotoTab(events.EventTrackPendingRewardMessage(events.ActiveTrack()) ? FrameButton::Event
                                                                                   : FrameButton::EventStageSelect);
        break;
    case SpotlightModes::SideStories:
        events.SwitchEventTrack(EventTrackType::SideStory);
        frame->GotoTab(FrameButton::EventStageSelect);
        break;
    case SpotlightModes::None:
        break;
    }
}

void SpotlightManager::DebugLogWeights() const
{
    std::string text = "==== LOGGING EXPECTED SPOTLIGHT WEIGHTS ====\n";
    for (const SpotlightPriority& priority : m_definition->m_spotlightPriorities)
        text +=
            base::Format("\tMode [{0}] has the progress state [{1}] and a weighted priority of [{2}] ",
                         priority.SpotlightMode, GetStateForMode(priority.SpotlightMode), GetWeightForMode(priority));
    NoteSpotlight(text + "===========================================");
}

void SpotlightManager::DebugSpotlightOrderedList() const
{
    std::string text = "==== LOGGING SPOTLIGHT MANAGER WEIGHTED NODES ====";
    for (int index = 0; const auto& mode : m_weightedModes)
        text += base::Format("Index [{0}] - Mode for [{1}] has a weighted priority of [{2}]", index++,
                             mode.SpotlightModePriority.SpotlightMode, mode.SpotlightWeight);
    NoteSpotlight(text + "=================================================");
}

/*
 * Picks the run of event tracks that the hub offers and finds the condition that opens a track,
 * both from one ordered list.
 */
#include "liveops/events/EventTrackUnlock.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"

#include <algorithm>

void EventTrackUnlock::UnlockData::Describe(engine::TypeBuilder<UnlockData>& type)
{
    type.Field("m_eventTrackType", &UnlockData::m_eventTrackType).Field("m_unlockData", &UnlockData::m_unlockData);
}

void EventTrackUnlock::Describe(engine::TypeBuilder<EventTrackUnlock>& type)
{
    type.Field("m_unlockData", &EventTrackUnlock::m_unlockData);
}

std::span<const EventTrackUnlock::UnlockData> EventTrackUnlock::GetUnlockEvents(int limit) const
{
    const std::span all(m_unlockData);
    // A negative limit counts as 0, and one beyond the list is cut to its length.
    const size_t count = std::min(static_cast<size_t>(std::max(limit, 0)), all.size());
    const SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    const auto isBeingPlayed = [&](const UnlockData& track) {
        return events.GetEvent(track.m_eventTrackType).EventProgress.JourneyInProgress();
    };
    if (std::ranges::any_of(all.first(count), isBeingPlayed))
        return all.first(count);

    const auto later = all.subspan(count);
    // A track without a condition counts as closed.
    const auto closed = std::ranges::find_if(later, [](const UnlockData& track) {
        return !track.UnlockCriteria() || !track.UnlockCriteria()->IsComplete();
    });
    // The window moves by the number of open tracks that directly follow the first ones. With five
    // tracks and a limit of 2, an open third and a closed fourth give the second and third. If all
    // are open it ends at the last track, not past it.
    return all.subspan(static_cast<size_t>(closed - later.begin()), count);
}

const ProgressionCondition* EventTrackUnlock::GetTrackUnlockCondition(EventTrackType track) const
{
    const auto found = std::ranges::find(m_unlockData, track, &UnlockData::m_eventTrackType);
    return found != m_unlockData.end() ? found->UnlockCriteria() : nullptr;
}

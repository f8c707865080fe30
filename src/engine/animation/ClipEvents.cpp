/*
 * Collects the events that a played stretch of a clip has passed, for the player to call later.
 */
#include "engine/animation/ClipEvents.h"

namespace engine
{

void AppendEvents(const AnimationClip& clip, const PlayedStretch& stretch,
                  std::vector<const AnimationClip::Event*>& events)
{
    // An event at `from` is left out by default, since the stretch that ended there had it
    // already.
    const auto append = [&](float from, float to, bool withFrom) {
        for (const AnimationClip::Event& event : clip.Events())
            if ((event.time > from || (withFrom && event.time == from)) && event.time <= to)
                events.push_back(&event);
    };
    if (clip.Events().empty())
        return;
    if (!stretch.wentRound)
        return append(stretch.from, stretch.to, stretch.fromStart);
    // From 1.8 round to 0.3 in a clip of 2 seconds: first 1.8 to 2, then 0 to 0.3, with 0 itself.
    append(stretch.from, clip.Length(), stretch.fromStart);
    append(0.0f, stretch.to, true);
}

} // namespace engine

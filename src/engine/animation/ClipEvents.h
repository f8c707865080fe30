#pragma once

#include "engine/animation/AnimationClip.h"

#include <vector>

namespace engine
{

/// A stretch of a clip that was just played, in its own seconds.
struct PlayedStretch
{
    float from;
    float to;
    bool fromStart = false; // `from` itself counts too: the clip has only begun
    bool wentRound = false; // passed its end on the way, once or more often
};

/// Adds the calls that a clip makes in this stretch, in their order. Each is made at most twice, however often a short
/// loop went round within one frame.
void AppendEvents(const AnimationClip& clip, const PlayedStretch& stretch,
                  std::vector<const AnimationClip::Event*>& events);

} // namespace engine

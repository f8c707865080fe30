/*
 * Passes the frame's animation step on to all players that are switched on.
 */
#include "engine/animation/AnimationModule.h"

#include "engine/animation/AnimationPlayer.h"

namespace engine
{

void AnimationModule::Animate()
{
    AnimationPlayer::AdvanceAll();
}

} // namespace engine

/*
 * Answers questions about animation timing with fixed values: −1 for a clip's length, 0 for the
 * fire time, 1 for the fire speed.
 */
#include "base/StandIn.h"
#include "player/PlayerAnimation.h"

// Nothing moves in time with the weapon yet.

STAND_IN float PlayerAnimation::GetClipLength(std::string_view) const
{
    return -1.0f;
}

STAND_IN void PlayerAnimation::SetAnimationClipLength(std::string_view, engine::NameHash, float) {}

STAND_IN float PlayerAnimation::GetFireAnimationTime(bool, std::string_view) const
{
    return 0.0f;
}

STAND_IN float PlayerAnimation::GetFireSpeed(bool) const
{
    return 1.0f;
}

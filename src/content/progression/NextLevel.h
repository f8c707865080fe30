#pragma once

#include "content/progression/ProgressionCondition.h"

/// Progress or target of the way to the next level, counted from the level before where both measure the same.
inline int FromLevelBefore(int value, const ProgressionCondition& next, const ProgressionCondition* before)
{
    return before && before->GetType() == next.GetType() ? value - before->Target : value;
}

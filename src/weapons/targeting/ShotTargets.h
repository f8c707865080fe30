#pragma once

#include "weapons/WeaponComponent.h"

#include <algorithm>

/// The one that a weapon aims at; none when it aims at nothing.
inline engine::SceneObject* FirstTarget(const WeaponTargets& targets)
{
    return targets.empty() ? nullptr : targets.front().get();
}

inline void AddMissing(WeaponTargets& targets, const WeaponTargets& more)
{
    for (const auto& target : more)
        if (std::ranges::find(targets, target) == targets.end())
            targets.push_back(target);
}

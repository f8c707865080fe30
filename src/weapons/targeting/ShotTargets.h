#pragma once

#include "weapons/WeaponBehaviour.h"

#include <algorithm>

/// The one that the weapon aims at; none when it aims at nothing.
inline engine::SceneObject* FirstTarget(const WeaponBehaviour& weapon)
{
    return weapon.CurrentTargets().empty() ? nullptr : weapon.CurrentTargets().front().get();
}

inline void AddMissing(WeaponTargets& targets, const WeaponTargets& more)
{
    for (const auto& target : more)
        if (std::ranges::find(targets, target) == targets.end())
            targets.push_back(target);
}

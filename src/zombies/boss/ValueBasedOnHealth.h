#pragma once

#include "engine/objects/Ref.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <vector>

class ZombieSpawnSection;

/// Of the boss of this level: 0 while it is well, more as it weakens.
int CurrentBossHealthTier();

/// What changes as the boss weakens: one value for each tier of its health. The last also serves all further ones.
template <typename T>
struct ValueBasedOnHealth
{
    ENGINE_RECORD(ValueBasedOnHealth)

    T Value() const
    {
        const int last = static_cast<int>(Values.size()) - 1;
        return last < 0 ? T() : Values[static_cast<size_t>(std::clamp(CurrentBossHealthTier(), 0, last))];
    }

    std::vector<T> Values;
};

template <typename T>
void ValueBasedOnHealth<T>::Describe(engine::TypeBuilder<ValueBasedOnHealth>& type)
{
    type.Field("Values", &ValueBasedOnHealth::Values);
}

using ValueBasedOnHealthInt = ValueBasedOnHealth<int>;
using ValueBasedOnHealthFloat = ValueBasedOnHealth<float>;
using ValueBasedOnHealthZombies = ValueBasedOnHealth<engine::Ref<ZombieSpawnSection>>;

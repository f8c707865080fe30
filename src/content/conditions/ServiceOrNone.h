#pragma once

#include "game/GameContext.h"

/// Conditions may be asked at any time, also before the game has made what they are about. Then they are not met.
template <typename T>
T* ServiceOrNone(engine::Ref<T> GameContext::* service)
{
    const engine::Ref<GameContext> game = GameContext::Instance();
    return game ? ((*game).*service).get() : nullptr;
}

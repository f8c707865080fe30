#include "player/RegisterTypes.h"

#include "player/GamepadManager.h"

void RegisterPlayerTypes()
{
    engine::TypeRegistry::Add<GamepadManager>();
}

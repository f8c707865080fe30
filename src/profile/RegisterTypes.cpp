/*
 * Adds PlayerStats to the engine's type registry, where content finds it.
 */
#include "profile/RegisterTypes.h"

#include "profile/PlayerStats.h"

void RegisterProfileTypes()
{
    engine::TypeRegistry::Add<PlayerStats>();
}

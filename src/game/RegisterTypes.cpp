#include "game/RegisterTypes.h"

#include "game/world/FootstepSurface.h"

void RegisterRunTypes()
{
    engine::TypeRegistry::Add<FootstepSurface>();
}

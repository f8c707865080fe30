/*
 * Adds the road's four component types to the engine's registry; new ones belong in the same list.
 */
#include "app/road/RegisterTypes.h"

#include "app/road/HeldPistol.h"
#include "app/road/RoadInterface.h"
#include "app/road/Shambler.h"
#include "app/road/Walker.h"
#include "engine/types/Type.h"

namespace road
{

void RegisterTypes()
{
    engine::TypeRegistry::Add<HeldPistol, RoadInterface, Shambler, Walker>();
}

} // namespace road

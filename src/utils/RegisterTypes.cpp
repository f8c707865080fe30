/*
 * Adds UpdateableManager to the engine's type registry when it is called.
 */
#include "utils/RegisterTypes.h"

#include "utils/timing/UpdateableManager.h"

void RegisterUtilsTypes()
{
    engine::TypeRegistry::Add<UpdateableManager>();
}

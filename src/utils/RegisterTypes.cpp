#include "utils/RegisterTypes.h"

#include "utils/UpdateableManager.h"

void RegisterUtilsTypes()
{
    engine::TypeRegistry::Add<UpdateableManager>();
}

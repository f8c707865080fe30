#include "devtools/RegisterTypes.h"

#include "devtools/soak/SoakManager.h"

void RegisterDeveloperToolTypes()
{
    engine::TypeRegistry::Add<SoakManager>();
}

#include "tutorial/RegisterTypes.h"

#include "tutorial/NUFManager.h"

void RegisterTutorialTypes()
{
    engine::TypeRegistry::Add<NUFManager>();
}

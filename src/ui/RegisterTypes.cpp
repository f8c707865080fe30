#include "ui/RegisterTypes.h"

#include "ui/LoadingScreenTipManager.h"

void RegisterUITypes()
{
    engine::TypeRegistry::Add<LoadingScreenTipManager>();
}

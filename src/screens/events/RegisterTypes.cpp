#include "screens/RegisterTypes.h"

#include "screens/events/TierReveal.h"

void RegisterEventScreenTypes()
{
    engine::TypeRegistry::Add<TierReveal>();
}

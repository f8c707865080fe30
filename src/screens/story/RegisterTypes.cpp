#include "screens/RegisterTypes.h"

#include "screens/story/RoundScreen.h"

void RegisterStoryScreenTypes()
{
    engine::TypeRegistry::Add<RoundScreen>();
}

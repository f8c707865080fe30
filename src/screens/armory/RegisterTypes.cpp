#include "screens/RegisterTypes.h"

#include "engine/types/Type.h"

void RegisterArmoryScreenTypes()
{
    // One type a line, sorted.
}

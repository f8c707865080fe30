#include "screens/RegisterTypes.h"

#include "engine/types/Type.h"

void RegisterEventScreenTypes()
{
    // One type a line, sorted.
}

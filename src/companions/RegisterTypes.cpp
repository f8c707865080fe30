#include "companions/RegisterTypes.h"

#include "engine/types/Type.h"

void RegisterCompanionTypes()
{
    // One type a line, sorted.
}

#include "app/GameTypes.h"

#include "app/road/RegisterTypes.h"
#include "content/RegisterTypes.h"
#include "core/RegisterTypes.h"
#include "game/RegisterTypes.h"
#include "platform/RegisterTypes.h"
#include "utils/RegisterTypes.h"

// Each folder of the game lists its own types in its RegisterTypes.cpp; they are called here.
void RegisterGameTypes()
{
    Brenzo::Core::RegisterTypes();
    platform::RegisterTypes();
    RegisterUtilsTypes();
    RegisterRunTypes();
    road::RegisterTypes();
    RegisterContentTypes();
}

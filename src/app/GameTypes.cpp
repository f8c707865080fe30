/*
 * Calls the registration function of each listed folder, one after the other. Main does this after
 * reading the options and before it constructs Program, so the types are known by the time content
 * is loaded. A folder whose function is not called here leaves its types unknown to content.
 */
#include "app/GameTypes.h"

#include "companions/RegisterTypes.h"
#include "content/RegisterTypes.h"
#include "core/RegisterTypes.h"
#include "devtools/RegisterTypes.h"
#include "game/RegisterTypes.h"
#include "graphics/RegisterTypes.h"
#include "liveops/RegisterTypes.h"
#include "online/RegisterTypes.h"
#include "platform/RegisterTypes.h"
#include "player/RegisterTypes.h"
#include "presentation/RegisterTypes.h"
#include "profile/RegisterTypes.h"
#include "screens/RegisterTypes.h"
#include "telemetry/RegisterTypes.h"
#include "text/RegisterTypes.h"
#include "tutorial/RegisterTypes.h"
#include "ui/RegisterTypes.h"
#include "utils/RegisterTypes.h"
#include "weapons/RegisterTypes.h"
#include "zombies/RegisterTypes.h"

// Each folder of the game lists its own types in its RegisterTypes.cpp; they are called here.
void RegisterGameTypes()
{
    // The first two share the name RegisterTypes and are kept apart by their namespaces; the
    // others are global, so each needs a name of its own.
    Brenzo::Core::RegisterTypes();
    platform::RegisterTypes();
    RegisterUtilsTypes();
    RegisterRunTypes();
    RegisterCompanionTypes();
    RegisterContentTypes();
    RegisterDeveloperToolTypes();
    RegisterGraphicsTypes();
    RegisterLiveOpsTypes();
    RegisterOnlineTypes();
    RegisterPlayerTypes();
    RegisterPresentationTypes();
    RegisterProfileTypes();
    RegisterScreenTypes();
    RegisterTelemetryTypes();
    RegisterTextTypes();
    RegisterTutorialTypes();
    RegisterUITypes();
    RegisterWeaponTypes();
    RegisterZombieTypes();
}

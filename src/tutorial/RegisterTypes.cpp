#include "tutorial/RegisterTypes.h"

#include "tutorial/ControlPointer.h"
#include "tutorial/ControlsText.h"
#include "tutorial/NUFManager.h"
#include "tutorial/NUFPromptAudioLoopComponent.h"
#include "tutorial/NUFRemoteOverride.h"

void RegisterTutorialTypes()
{
    engine::TypeRegistry::Add<ControlPointer>();
    engine::TypeRegistry::Add<ControlsText>();
    engine::TypeRegistry::Add<NUFManager>();
    engine::TypeRegistry::Add<NUFPromptAudioLoopComponent>();
    engine::TypeRegistry::Add<NUFRemoteOverride>();
}

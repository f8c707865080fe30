#include "tutorial/RegisterTypes.h"

#include "tutorial/NUFManager.h"
#include "tutorial/NUFPromptAudioLoopComponent.h"

void RegisterTutorialTypes()
{
    engine::TypeRegistry::Add<NUFManager>();
    engine::TypeRegistry::Add<NUFPromptAudioLoopComponent>();
}

#include "presentation/RegisterTypes.h"

#include "presentation/AudioManager.h"
#include "presentation/AudioMiddlewareManager.h"
#include "presentation/CutsceneManager.h"

void RegisterPresentationTypes()
{
    engine::TypeRegistry::Add<AudioManager, AudioMiddlewareManager, CutsceneManager>();
}

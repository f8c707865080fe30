#include "presentation/RegisterTypes.h"

#include "presentation/AudioManager.h"
#include "presentation/AudioMiddlewareManager.h"
#include "presentation/ButtonAudioTrigger.h"
#include "presentation/CrateAudioManager.h"
#include "presentation/CutsceneManager.h"
#include "presentation/InGameAudio.h"
#include "presentation/InGameAudioTrigger.h"
#include "presentation/InGameAudioTriggerManager.h"
#include "presentation/InMenuAudio.h"
#include "presentation/OptimisedEventListComponent.h"
#include "presentation/OptimisedEventManagerHack.h"

void RegisterPresentationTypes()
{
    engine::TypeRegistry::Add<AudioManager, AudioMiddlewareManager, CrateAudioManager, CutsceneManager, InGameAudio,
                              InGameAudioTrigger, InGameAudioTriggerManager, InMenuAudio>();
    engine::TypeRegistry::Add<ButtonAudioTrigger, OptimisedEventListComponent, OptimisedEventManagerHack>();
}

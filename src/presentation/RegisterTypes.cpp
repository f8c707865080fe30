#include "presentation/RegisterTypes.h"

#include "presentation/AudioManager.h"
#include "presentation/AudioMiddlewareManager.h"
#include "presentation/ButtonAudioTrigger.h"
#include "presentation/CrateAudioManager.h"
#include "presentation/CutsceneManager.h"
#include "presentation/InGameAudio.h"
#include "presentation/InGameAudioTrigger.h"
#include "presentation/InGameAudioTriggerManager.h"
#include "presentation/InGameDialogueEventAudio.h"
#include "presentation/InGameDialogueManager.h"
#include "presentation/InGameDialogueTrigger.h"
#include "presentation/InMenuAudio.h"
#include "presentation/OptimisedEventListComponent.h"
#include "presentation/OptimisedEventManagerHack.h"

void RegisterPresentationTypes()
{
    engine::TypeRegistry::Add<AudioManager>();
    engine::TypeRegistry::Add<AudioMiddlewareManager>();
    engine::TypeRegistry::Add<ButtonAudioTrigger>();
    engine::TypeRegistry::Add<CrateAudioManager>();
    engine::TypeRegistry::Add<CutsceneManager>();
    engine::TypeRegistry::Add<InGameAudio>();
    engine::TypeRegistry::Add<InGameAudioTrigger>();
    engine::TypeRegistry::Add<InGameAudioTriggerManager>();
    engine::TypeRegistry::Add<InGameDialogueEventAudio>();
    engine::TypeRegistry::Add<InGameDialogueManager>();
    engine::TypeRegistry::Add<InGameDialogueTrigger>();
    engine::TypeRegistry::Add<InMenuAudio>();
    engine::TypeRegistry::Add<OptimisedEventListComponent>();
    engine::TypeRegistry::Add<OptimisedEventManagerHack>();
}

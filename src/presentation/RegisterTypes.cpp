#include "presentation/RegisterTypes.h"

#include "presentation/AttachedProp.h"
#include "presentation/AudioManager.h"
#include "presentation/AudioMiddlewareManager.h"
#include "presentation/AudioTriggerer.h"
#include "presentation/ButtonAudioTrigger.h"
#include "presentation/CameraMirror.h"
#include "presentation/CrateAudioManager.h"
#include "presentation/CutsceneLight.h"
#include "presentation/CutsceneManager.h"
#include "presentation/CutsceneStage.h"
#include "presentation/FootstepVolumeOverrides.h"
#include "presentation/GameEndCutsceneManager.h"
#include "presentation/InGameAudio.h"
#include "presentation/InGameAudioTrigger.h"
#include "presentation/InGameAudioTriggerManager.h"
#include "presentation/InGameDialogueEventAudio.h"
#include "presentation/InGameDialogueManager.h"
#include "presentation/InGameDialogueTrigger.h"
#include "presentation/InMenuAudio.h"
#include "presentation/IntroCutsceneManager.h"
#include "presentation/OptimisedEventListComponent.h"
#include "presentation/OptimisedEventManagerHack.h"
#include "presentation/SoundEventPrefabMapping.h"
#include "presentation/places/AtmosSoundManager.h"
#include "presentation/places/AtmosSoundTrigger.h"
#include "presentation/places/AudioSnapshotTrigger.h"
#include "presentation/places/AudioSustainTrigger.h"
#include "presentation/places/EnvironmentAtmosOverride.h"
#include "presentation/places/MovingAudioSource.h"

void RegisterPresentationTypes()
{
    engine::TypeRegistry::Add<AtmosSoundManager>();
    engine::TypeRegistry::Add<AtmosSoundTrigger>();
    engine::TypeRegistry::Add<AttachPlayerProp>();
    engine::TypeRegistry::Add<AttachPropToCamera>();
    engine::TypeRegistry::Add<AudioManager>();
    engine::TypeRegistry::Add<AudioMiddlewareManager>();
    engine::TypeRegistry::Add<AudioPlayOnEnable>();
    engine::TypeRegistry::Add<AudioSnapshotTrigger>();
    engine::TypeRegistry::Add<AudioSustainTrigger>();
    engine::TypeRegistry::Add<AudioSustainTriggerManager>();
    engine::TypeRegistry::Add<AudioTriggerer>();
    engine::TypeRegistry::Add<ButtonAudioTrigger>();
    engine::TypeRegistry::Add<CameraMirror>();
    engine::TypeRegistry::Add<CompanionAudioTriggerer>();
    engine::TypeRegistry::Add<CrateAudioManager>();
    engine::TypeRegistry::Add<CutsceneLight>();
    engine::TypeRegistry::Add<CutsceneManager>();
    engine::TypeRegistry::Add<CutsceneStage>();
    engine::TypeRegistry::Add<EnvironmentAtmosOverride>();
    engine::TypeRegistry::Add<FootstepVolumeOverrides>();
    engine::TypeRegistry::Add<GameEndCutsceneEvents>();
    engine::TypeRegistry::Add<GameEndCutsceneManager>();
    engine::TypeRegistry::Add<GenericMenuSFX>();
    engine::TypeRegistry::Add<InGameAudio>();
    engine::TypeRegistry::Add<InGameAudioTrigger>();
    engine::TypeRegistry::Add<InGameAudioTriggerManager>();
    engine::TypeRegistry::Add<InGameDialogueEventAudio>();
    engine::TypeRegistry::Add<InGameDialogueManager>();
    engine::TypeRegistry::Add<InGameDialogueTrigger>();
    engine::TypeRegistry::Add<InMenuAudio>();
    engine::TypeRegistry::Add<IntroCutsceneManager>();
    engine::TypeRegistry::Add<MenuAudioTrigger>();
    engine::TypeRegistry::Add<MovingAudioSource>();
    engine::TypeRegistry::Add<MovingAudioSourceSpawner>();
    engine::TypeRegistry::Add<OptimisedEventListComponent>();
    engine::TypeRegistry::Add<OptimisedEventManagerHack>();
    engine::TypeRegistry::Add<SoundEventPrefabMapping>();
}

#include "presentation/RegisterTypes.h"

#include "presentation/cutscenes/AttachedProp.h"
#include "presentation/cutscenes/CameraMirror.h"
#include "presentation/cutscenes/CutsceneLight.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/cutscenes/CutsceneStage.h"
#include "presentation/cutscenes/GameEndCutsceneManager.h"
#include "presentation/cutscenes/IntroCutsceneManager.h"
#include "presentation/dialogue/InGameAudioTrigger.h"
#include "presentation/dialogue/InGameAudioTriggerManager.h"
#include "presentation/dialogue/InGameDialogueEventAudio.h"
#include "presentation/dialogue/InGameDialogueManager.h"
#include "presentation/dialogue/InGameDialogueTrigger.h"
#include "presentation/places/AtmosSoundManager.h"
#include "presentation/places/AtmosSoundTrigger.h"
#include "presentation/places/AudioSnapshotTrigger.h"
#include "presentation/places/AudioSustainTrigger.h"
#include "presentation/places/EnvironmentAtmosOverride.h"
#include "presentation/places/MovingAudioSource.h"
#include "presentation/sound/AudioManager.h"
#include "presentation/sound/AudioMiddlewareManager.h"
#include "presentation/sound/AudioTriggerer.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "presentation/sound/CrateAudioManager.h"
#include "presentation/sound/FootstepVolumeOverrides.h"
#include "presentation/sound/InGameAudio.h"
#include "presentation/sound/InMenuAudio.h"
#include "presentation/sound/OptimisedEventListComponent.h"
#include "presentation/sound/OptimisedEventManagerHack.h"
#include "presentation/sound/SoundEventPrefabMapping.h"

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

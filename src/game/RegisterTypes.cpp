/*
 * Adds the component types of the run to the engine's type registry, one call for each type. It
 * makes no objects and keeps no state of its own; it only tells the registry which classes there
 * are. A new component needs its header among the includes and a line in RegisterRunTypes.
 */
#include "game/RegisterTypes.h"

#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/InGameScreenSleepManager.h"
#include "game/LevelAdaptiveDifficultyManager.h"
#include "game/PreBoot.h"
#include "game/RunIntensityManager.h"
#include "game/WorldManager.h"
#include "game/behaviours/ChosenTemplates.h"
#include "game/behaviours/LookBehaviours.h"
#include "game/behaviours/LookByChance.h"
#include "game/behaviours/PlacingBehaviours.h"
#include "game/behaviours/SceneSwitches.h"
#include "game/minigame/TinyInvaders.h"
#include "game/pools/WeightedGameObjectPoolDefinition.h"
#include "game/props/AnimatedProp.h"
#include "game/props/CrowsProp.h"
#include "game/props/DestructibleProp.h"
#include "game/props/Flock.h"
#include "game/props/FlockScarer.h"
#include "game/props/FollowLastFramesLateUpdate.h"
#include "game/props/FootstepSurface.h"
#include "game/props/ImpactMaterial.h"
#include "game/props/MovesWithEnd.h"
#include "game/props/PropMover.h"
#include "game/props/PropSound.h"
#include "game/props/Raft.h"
#include "game/props/ScreenShakeEffect.h"
#include "game/props/Searchlight.h"
#include "game/props/SeenFromAfar.h"
#include "game/props/SlantedCorners.h"
#include "game/props/SuppliesBeacon.h"
#include "game/props/TracerSpawn.h"
#include "game/props/TrainAudioComponent.h"
#include "game/props/Waypoint.h"
#include "game/triggers/EventTrigger.h"
#include "game/triggers/FreeAimTrigger.h"
#include "game/triggers/IsBehindPlayerTrigger.h"
#include "game/triggers/JumpAcross.h"
#include "game/triggers/PlayerCollisionTrigger.h"
#include "game/triggers/PlayerLookAtTrigger.h"
#include "game/triggers/PropCollisionTrigger.h"
#include "game/triggers/ProximityTrigger.h"
#include "game/triggers/SetTriggerOnMessage.h"
#include "game/triggers/TriggerAfterTime.h"
#include "game/triggers/TriggerBehaviour.h"
#include "game/triggers/TriggerPlayerAnimation.h"
#include "game/triggers/VehicleCollisionTrigger.h"
#include "game/world/PendingProp.h"
#include "game/world/PropDespawnCondition.h"
#include "game/world/PropDespawnVehicle.h"
#include "game/world/PropSpawner.h"
#include "game/world/PropsTileDefinition.h"
#include "game/world/TileDefinition.h"

void RegisterRunTypes()
{
    // The lines go roughly by name, not by who uses whom: RunIntensityManager stands before
    // WorldManager although it listens to that class's events. Each type stands here once, so look
    // for its name before adding a line.
    engine::TypeRegistry::Add<AnimatedProp>();
    // No header above is named after this type. It comes in with one that bears another name, as
    // do DisableGrass, DontDespawn, LODFadeIn, ScaleOverTime and several more, so an include that
    // seems to match no line here may still be needed.
    engine::TypeRegistry::Add<CowRandomiser>();
    engine::TypeRegistry::Add<CrowsProp>();
    engine::TypeRegistry::Add<DestructibleProp>();
    engine::TypeRegistry::Add<DisableGrass>();
    engine::TypeRegistry::Add<DontDespawn>();
    engine::TypeRegistry::Add<EventTrigger>();
    engine::TypeRegistry::Add<Flock>();
    engine::TypeRegistry::Add<FlockScarer>();
    engine::TypeRegistry::Add<FollowLastFramesLateUpdate>();
    engine::TypeRegistry::Add<FootstepSurface>();
    engine::TypeRegistry::Add<FreeAimTrigger>();
    // The managers of the run are registered in the same way as its props and triggers.
    // RunIntensityManager, for one, enters itself in the GameContext when it is created, which is
    // a matter of the objects and not of the order of these lines.
    engine::TypeRegistry::Add<GameContext>();
    engine::TypeRegistry::Add<GameModeManager>();
    engine::TypeRegistry::Add<GroundTile>();
    engine::TypeRegistry::Add<GroundTileDefinition>();
    engine::TypeRegistry::Add<ImpactMaterial>();
    engine::TypeRegistry::Add<InGameScreenSleepManager>();
    engine::TypeRegistry::Add<InvisibleCollision>();
    engine::TypeRegistry::Add<IsBehindPlayerTrigger>();
    engine::TypeRegistry::Add<JumpAcross>();
    engine::TypeRegistry::Add<KeepAnimatorControllerStateOnDisable>();
    engine::TypeRegistry::Add<LateUpdateParticles>();
    engine::TypeRegistry::Add<LevelAdaptiveDifficultyManager>();
    engine::TypeRegistry::Add<LODFadeIn>();
    engine::TypeRegistry::Add<LookAlongLine>();
    engine::TypeRegistry::Add<LookAtPlayer>();
    engine::TypeRegistry::Add<LookByPlace>();
    engine::TypeRegistry::Add<LookFromPositionTowardsPlayer>();
    engine::TypeRegistry::Add<MaterialSetter>();
    engine::TypeRegistry::Add<ModeSpecificLoader>();
    engine::TypeRegistry::Add<MoveToSurface>();
    engine::TypeRegistry::Add<MovesWithEnd>();
    engine::TypeRegistry::Add<MovingProp>();
    engine::TypeRegistry::Add<PendingProp>();
    engine::TypeRegistry::Add<PendingPropGroup>();
    engine::TypeRegistry::Add<PlayerCollisionTrigger>();
    engine::TypeRegistry::Add<PlayerLastChanceCameraCorrect>();
    engine::TypeRegistry::Add<PlayerLookAtTrigger>();
    // Declared with ENGINE_TYPE_PLAIN and without a Describe, unlike RunIntensityManager: it has
    // no fields to fill, but it needs its line here all the same.
    engine::TypeRegistry::Add<PreBoot>();
    engine::TypeRegistry::Add<PrefabInstantiatorConditional>();
    engine::TypeRegistry::Add<PropCollisionTrigger>();
    engine::TypeRegistry::Add<PropDespawnCondition>();
    engine::TypeRegistry::Add<PropDespawnVehicle>();
    engine::TypeRegistry::Add<PropMover>();
    engine::TypeRegistry::Add<PropSound>();
    engine::TypeRegistry::Add<PropSpawner>();
    engine::TypeRegistry::Add<PropsTileDefinition>();
    engine::TypeRegistry::Add<ProximityTrigger>();
    engine::TypeRegistry::Add<Raft>();
    engine::TypeRegistry::Add<RandAnimatorStartTime>();
    engine::TypeRegistry::Add<RandAnimStartTime>();
    engine::TypeRegistry::Add<RandomActivate>();
    engine::TypeRegistry::Add<RemoveUndergroundTerrain>();
    engine::TypeRegistry::Add<ResetTrailNode>();
    // Only the component itself has a line. The records in its fields, ThreshholdIntensity,
    // ThreshholdDistance and SmoothVariable, are no components; they have a Describe of their own
    // and are reached through the fields that the manager describes.
    engine::TypeRegistry::Add<RunIntensityManager>();
    engine::TypeRegistry::Add<ScaleOverTime>();
    engine::TypeRegistry::Add<SceneCameraMirror>();
    engine::TypeRegistry::Add<ScreenShakeEffect>();
    engine::TypeRegistry::Add<Searchlight>();
    engine::TypeRegistry::Add<SeenFromAfar>();
    engine::TypeRegistry::Add<SetTriggerOnMessage>();
    engine::TypeRegistry::Add<SlantedCorners>();
    engine::TypeRegistry::Add<SuppliesBeacon>();
    engine::TypeRegistry::Add<TileDefinition>();
    engine::TypeRegistry::Add<TinyInvaders>();
    engine::TypeRegistry::Add<TracerSpawn>();
    engine::TypeRegistry::Add<TrainAudioComponent>();
    engine::TypeRegistry::Add<TreeLookAt>();
    engine::TypeRegistry::Add<TriggerAfterTime>();
    engine::TypeRegistry::Add<TriggerBehaviour>();
    engine::TypeRegistry::Add<TriggerPlayerAnimation>();
    engine::TypeRegistry::Add<VehicleCollisionTrigger>();
    engine::TypeRegistry::Add<Waypoint>();
    engine::TypeRegistry::Add<WeightedGameObjectPoolDefinition>();
    engine::TypeRegistry::Add<WorldManager>();
}

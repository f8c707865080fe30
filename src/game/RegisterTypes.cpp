#include "game/RegisterTypes.h"

#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/InGameScreenSleepManager.h"
#include "game/LevelAdaptiveDifficultyManager.h"
#include "game/PreBoot.h"
#include "game/RunIntensityManager.h"
#include "game/WorldManager.h"
#include "game/world/AnimatedProp.h"
#include "game/world/CrowsProp.h"
#include "game/world/DestructibleProp.h"
#include "game/world/EventTrigger.h"
#include "game/world/Flock.h"
#include "game/world/FlockScarer.h"
#include "game/world/FollowLastFramesLateUpdate.h"
#include "game/world/FootstepSurface.h"
#include "game/world/FreeAimTrigger.h"
#include "game/world/ImpactMaterial.h"
#include "game/world/IsBehindPlayerTrigger.h"
#include "game/world/PendingProp.h"
#include "game/world/PlayerCollisionTrigger.h"
#include "game/world/PlayerLookAtTrigger.h"
#include "game/world/PropCollisionTrigger.h"
#include "game/world/PropDespawnCondition.h"
#include "game/world/PropDespawnVehicle.h"
#include "game/world/PropMover.h"
#include "game/world/PropSpawner.h"
#include "game/world/PropsTileDefinition.h"
#include "game/world/ProximityTrigger.h"
#include "game/world/ScreenShakeEffect.h"
#include "game/world/SetTriggerOnMessage.h"
#include "game/world/SuppliesBeacon.h"
#include "game/world/TileDefinition.h"
#include "game/world/TracerSpawn.h"
#include "game/world/TrainAudioComponent.h"
#include "game/world/TriggerAfterTime.h"
#include "game/world/TriggerBehaviour.h"
#include "game/world/TriggerPlayerAnimation.h"
#include "game/world/VehicleCollisionTrigger.h"
#include "game/world/Waypoint.h"

void RegisterRunTypes()
{
    engine::TypeRegistry::Add<PendingProp, PendingPropGroup>();
    engine::TypeRegistry::Add<DestructibleProp, DontDespawn, FootstepSurface, EventTrigger, GameContext,
                              GameModeManager, GroundTile, ImpactMaterial, PlayerCollisionTrigger, PropCollisionTrigger,
                              Waypoint, GroundTileDefinition, InGameScreenSleepManager, LevelAdaptiveDifficultyManager,
                              RunIntensityManager, MovingProp, PreBoot, PropDespawnCondition, PropMover, PropSpawner,
                              PropsTileDefinition, TileDefinition, WorldManager>();
    engine::TypeRegistry::Add<AnimatedProp, CrowsProp, Flock, FlockScarer, SuppliesBeacon, TracerSpawn,
                              TrainAudioComponent, IsBehindPlayerTrigger, ProximityTrigger, ScreenShakeEffect,
                              TriggerAfterTime, TriggerBehaviour, TriggerPlayerAnimation>();
    engine::TypeRegistry::Add<FollowLastFramesLateUpdate, FreeAimTrigger, PlayerLookAtTrigger, PropDespawnVehicle,
                              SetTriggerOnMessage, VehicleCollisionTrigger>();
}

#include "game/RegisterTypes.h"

#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/InGameScreenSleepManager.h"
#include "game/LevelAdaptiveDifficultyManager.h"
#include "game/PreBoot.h"
#include "game/RunIntensityManager.h"
#include "game/WorldManager.h"
#include "game/props/AnimatedProp.h"
#include "game/props/CrowsProp.h"
#include "game/props/DestructibleProp.h"
#include "game/props/Flock.h"
#include "game/props/FlockScarer.h"
#include "game/props/FollowLastFramesLateUpdate.h"
#include "game/props/FootstepSurface.h"
#include "game/props/ImpactMaterial.h"
#include "game/props/PropMover.h"
#include "game/props/ScreenShakeEffect.h"
#include "game/props/SuppliesBeacon.h"
#include "game/props/TracerSpawn.h"
#include "game/props/TrainAudioComponent.h"
#include "game/props/Waypoint.h"
#include "game/triggers/EventTrigger.h"
#include "game/triggers/FreeAimTrigger.h"
#include "game/triggers/IsBehindPlayerTrigger.h"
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

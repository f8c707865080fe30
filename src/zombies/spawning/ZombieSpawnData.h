#pragma once

#include "content/spawning/ZombieProxy.h"
#include "engine/maths/Quaternion.h"
#include "engine/objects/Ref.h"

class ZombieDefinition;
class ZombieMovementDefinition;
class ZombieSpawnHose;

/// A zombie that is wanted. What is left out is chosen when it comes.
struct ZombieSpawnData
{
    engine::Vector3 NewZombiePos{};
    engine::Quaternion NewZombieRot{}; // the identity: any
    float NewZombieSpeed = -1.0f;      // metres per second
    ZombieProxy ZombieProx = ZombieProxy::Undefined;
    engine::Ref<const ZombieDefinition> ZombieDef{};
    float LyingDownChanceOverride = -1.0f;
    float StandupDistance = -1.0f; // from which it hears the player while it lies or eats
    float EatingChanceOverride = -1.0f;
    bool UseNearestSection = false; // where no section rules, the first one does
    bool IsHoseSpawn = false;       // it first walks to the position below
    engine::Vector3 HoseSpawnPosition{};
    engine::Ref<ZombieSpawnHose> SpawnHoseBehaviour{};
    float AlertOverride = -1.0f; // chance that it faces the player
    engine::Ref<ZombieMovementDefinition> MovementOverride{};
    engine::Ref<ZombieMovementDefinition> MovementAlertOverride{};
};

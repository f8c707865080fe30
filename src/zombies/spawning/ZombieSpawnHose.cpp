/*
 * Lets zombies out of one point, one at a time, while the player approaches. OnPlayerAt runs the
 * countdown and calls Release, which fills in a ZombieSpawnData and passes it to the manager. The
 * ground under the point is looked up until it is found and then kept until the next activation,
 * which also sets the count back to 0.
 */
#include "zombies/spawning/ZombieSpawnHose.h"

#include "engine/time/Time.h"
#include "utils/random/RNGUtils.h"
#include "utils/timing/Timers.h"
#include "zombies/ZombieManager.h"

using engine::Vector3;

void ZombieSpawnHose::OnActivated()
{
    ZombieSpawnZone::OnActivated();
    m_zombiesSpawned = 0;
    m_worldSpaceSpawn.reset();
}

void ZombieSpawnHose::OnPlayerAt(float playerZ)
{
    // With a spawn distance of 60, a centre at z 100 and a depth of 20, this holds from player z
    // 30 to 100.
    const bool isAhead =
        playerZ + Manager().SpawnZDistanceFromPlayer() >= NearEdgeZ() && playerZ <= Transform().Position().z;
    if (m_zombiesSpawned >= m_maxHoseZombies || !isAhead)
        return;
    Utils::UpdateTimer(m_timeUntilSpawn, engine::Time::Delta());
    if (Utils::IsTimerRunning(m_timeUntilSpawn))
        return;
    Release();
    m_timeUntilSpawn = NextInterval();
}

float ZombieSpawnHose::NextInterval() const
{
    const bool varies = m_hoseMinRandSpawnTime >= 0.0f && m_hoseMaxRandSpawnTime >= 0.0f;
    const float seconds = varies ? RNGUtils::Range(m_hoseMinRandSpawnTime, m_hoseMaxRandSpawnTime) : m_hoseSpawnTime;
    return seconds * Manager().HoseSpawnMultiplier();
}

void ZombieSpawnHose::Release()
{
    if (!m_worldSpaceSpawn)
        m_worldSpaceSpawn = GroundAt(Transform().Position() + m_hoseSpawnPoint);
    if (!m_worldSpaceSpawn)
        return;
    const Vector3 target = RandomOffset();
    ZombieSpawnData zombie;
    zombie.NewZombiePos = *m_worldSpaceSpawn;
    // Zombies walk against their forward axis.
    zombie.NewZombieRot = engine::Quaternion::LookRotation((m_hoseSpawnPoint - target).Normalised());
    zombie.NewZombieSpeed = RandomSpeed();
    zombie.LyingDownChanceOverride = m_lyingDownChance;
    zombie.StandupDistance = -m_standupDistance;
    zombie.EatingChanceOverride = m_eatingChance;
    zombie.IsHoseSpawn = true;
    zombie.HoseSpawnPosition = Transform().Position() + target;
    zombie.SpawnHoseBehaviour = this;
    // A refusal by the manager is not counted, so the hose tries again after the next interval.
    if (Manager().SpawnHoseZombie(zombie, m_zombieOptions))
        ++m_zombiesSpawned;
}

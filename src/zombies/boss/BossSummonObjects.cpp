/*
 * A cast starts a routine that drops pooled objects one after another, with a pause after each.
 * Each drop takes an object first, then tries random places near the boss until one is far enough
 * from the last x and has ground below. A placed object is handed to GiveBackBehindPlayer; one
 * without a place is given back at once. The pool, the latest crate and the last x are shared by
 * all casts.
 */
#include "zombies/boss/BossSummonObjects.h"

#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "game/world/Raycasts.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "utils/random/RNGUtils.h"
#include "weapons/crates/WeaponCrateManager.h"

#include <cmath>

using engine::Vector3;

namespace
{

// Bounds the search: where no place fits, the drop is skipped instead of looping on.
constexpr int PlacesToTry = 10;
// Height in the world where the search for ground starts, not an offset from the boss.
constexpr float AboveAll = 100.0f; // metres

} // namespace

void BossSummonObjects::Describe(engine::TypeBuilder<BossSummonObjects>& type)
{
    using Self = BossSummonObjects;
    type.Field("m_objectPoolResourceHD", &Self::m_objectPoolResourceHD)
        .Field("m_objectPoolResourceLD", &Self::m_objectPoolResourceLD)
        .Field("m_numObjectsToSpawn", &Self::m_numObjectsToSpawn)
        .Field("m_xVarience", &Self::m_xVarience)
        .Field("m_zAdditon", &Self::m_zAdditon)
        .Field("m_timeBetweenObjects", &Self::m_timeBetweenObjects)
        .Field("m_objectRadius", &Self::m_objectRadius)
        .Field("m_crateDistanceCheck", &Self::m_crateDistanceCheck)
        .Field("m_minXDistanceBetweenObjects", &Self::m_minXDistanceBetweenObjects);
}

void BossSummonObjects::OnCreate()
{
    // Without a quality manager the device counts as strong and gets the HD pool.
    const bool isWeak =
        GameContext::Instance()->DeviceQualityManager && DeviceQualityManager::CurrentQuality() == QualitySetting::Low;
    if (const auto* definition = (isWeak ? m_objectPoolResourceLD : m_objectPoolResourceHD).Load(true))
        m_objectPool.SetPrefabOptions(definition->ObjectPool().PrefabOptions());
    // The last ones may still lie about when he does it again.
    const auto& counts = m_numObjectsToSpawn.Values;
    // Room for two casts at the largest tier: counts of 3, 5 and 4 give 10 objects. The empty
    // check is needed because the maximum of an empty range is undefined.
    m_objectPool.Initialise(counts.empty() ? 0 : 2 * std::ranges::max(counts));
    WeaponCrateManager::WeaponCrateSpawned.Add(this, [this](engine::SceneObject& crate) { previousCrate = &crate; });
}

void BossSummonObjects::OnDestroy()
{
    // The instances go before the resources that their prefabs came from.
    m_objectPool.Destroy();
    m_objectPoolResourceHD.Unload();
    m_objectPoolResourceLD.Unload();
}

engine::Routine BossSummonObjects::DropAll()
{
    // The count is read once, for the health tier at the cast; damage during the routine does not
    // change it.
    for (int left = m_numObjectsToSpawn.Value(); left > 0; --left)
    {
        Drop();
        co_await engine::Seconds(m_timeBetweenObjects);
    }
}

void BossSummonObjects::Drop()
{
    // Taken before a place is sought, so a search that fails has to give it back.
    GameObjectPoolReference object = m_objectPool.AllocateGameObject();
    if (!object.IsValid())
    {
        engine::Log::Error("BossSummonObjects: ran out of objects");
        return;
    }
    for (int attempt = 0; attempt < PlacesToTry; ++attempt)
        if (const auto place = FindPlace())
        {
            object.Instance()->Transform().SetPosition(*place);
            // Kept only after a success, so the next object is spaced from one that really fell.
            previousX = place->x;
            StartRoutine(GiveBackBehindPlayer(object));
            return;
        }
    object.Dispose();
}

std::optional<Vector3> BossSummonObjects::FindPlace()
{
    const Vector3 boss = Transform().Position();
    // A width of 5 puts x at most 2.5 metres to either side of the boss.
    Vector3 place(boss.x + RNGUtils::Range(-m_xVarience / 2.0f, m_xVarience / 2.0f), AboveAll, boss.z + m_zAdditon);
    // Shifted before the spacing test, which must judge the final x. The shift can carry it out of
    // the strip.
    place.x = BesideCrate(place);
    if (std::abs(place.x - previousX) < static_cast<float>(m_minXDistanceBetweenObjects))
        return std::nullopt;
    bool hitGround = false;
    const Vector3 ground = Utils::RaycastToGround(place, true, hitGround);
    return hitGround ? std::optional(ground) : std::nullopt;
}

/// The same x, unless it would bury the crate that lies there or come in its way.
float BossSummonObjects::BesideCrate(const Vector3& place) const
{
    if (!previousCrate || !previousCrate->ActiveInHierarchy())
        return place.x;
    const Vector3 crate = previousCrate->Transform().Position();
    // The window reaches much further to higher z: with the defaults, a place at z 100 minds a
    // crate from z 95 to 150.
    const bool isNear = crate.z >= place.z - m_objectRadius && crate.z <= place.z + m_crateDistanceCheck &&
                        std::abs(crate.x - place.x) <= m_objectRadius;
    if (!isNear)
        return place.x;
    // Moves to the side it already leans to: x 1 beside a crate at 0 becomes 5, and x -1 becomes
    // -5. Equal x goes to the lower side.
    return place.x > crate.x ? crate.x + m_objectRadius : crate.x - m_objectRadius;
}

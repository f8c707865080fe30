// The gravestones of the endgame variant.

#include "engine/objects/Objects.h"
#include "engine/physics/Terrain.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/GroundTile.h"
#include "game/world/Raycasts.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/daily/DailyModeDefinition.h"
#include "liveops/daily/GravestoneBonus.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/daily/DailyModeScreen.h"
#include "weapons/crates/WeaponCrateManager.h"

#include <algorithm>

using engine::Vector3;

namespace
{

constexpr std::string_view LastDeath = "LastDeath";
constexpr std::string_view BestDeath = "BestDeath";
// Equals the default of spawnAtDepth. Only distances above 0 are ever stored, so no decided depth
// can be mistaken for it.
constexpr float NotDecided = -1.0f;
constexpr float CullDistance = 50.0f; // behind the player

Vector3 PlayerPosition()
{
    return GameContext::Instance()->WorldManager->m_playerPhysics->Transform().Position();
}

} // namespace

bool CompetitiveEndgameModeManager::UseGravestones()
{
    // An empty optional means that nobody has asked yet. PurgeAssets leaves the answer alone, so
    // it outlasts the level; a day without a definition counts as no.
    if (!m_useGravestones)
    {
        const DailyModeDefinition* today = DailyModeScreen::CurrentDayDefintion(false);
        m_useGravestones = today && today->m_useGravestones;
    }
    return *m_useGravestones;
}

CompetitiveEndgameModeManager::GravestoneTable& CompetitiveEndgameModeManager::Gravestones()
{
    // Refilled on first use after PurgeAssets. LastDeath stands first, so it gets the stone when
    // both distances are equal.
    if (m_graveStones.empty())
        m_graveStones = {{std::string(LastDeath), {}}, {std::string(BestDeath), {}}};
    return m_graveStones;
}

void CompetitiveEndgameModeManager::UpdateProps()
{
    if (!UseGravestones())
        return;
    CullProps();
    CheckSpawnProps();
}

/// One that was passed keeps its depth, so that it does not come back in this run.
void CompetitiveEndgameModeManager::CullProps()
{
    // With the player at z = 200, stones at 150 or less are removed.
    const float behind = PlayerPosition().z - CullDistance;
    for (auto& [name, stone] : Gravestones())
        if (const auto& object = stone.gravestoneObj;
            object && object->InPlay() && object->Transform().Position().z <= behind)
            engine::Destroy(object->GetObject());
}

void CompetitiveEndgameModeManager::CheckSpawnProps()
{
    for (auto& [name, stone] : Gravestones())
    {
        if (stone.spawnAtDepth != NotDecided || stone.gravestoneObj)
            continue;
        const float distance = DistanceOfGravestone(name);
        // A distance of 0 leaves the entry undecided, and it is asked again at the next look. If
        // both distances are 340, the second entry finds 340 taken and gets no stone.
        if (distance <= 0.0f || ContainsGravestoneForDistance(distance))
            continue;
        engine::SceneObject* object = engine::Instantiate(*m_gravestonePrefab->GetObject());
        object->SetActive(false);
        stone = {object->GetComponent<GravestoneBonus>(), distance};
    }
    // With the player at z = 100 and a spawn distance of 60, stones with a depth up to 160 are
    // placed. Those created in the loop above can be placed in the same call.
    const float ahead = PlayerPosition().z + SpawnDistanceFromPlayer();
    for (auto& [name, stone] : Gravestones())
        if (stone.gravestoneObj && stone.spawnAtDepth >= 0.0f && !stone.gravestoneObj->InPlay() &&
            ahead >= stone.spawnAtDepth)
            PlaceGravestone(*stone.gravestoneObj, stone.spawnAtDepth);
}

float CompetitiveEndgameModeManager::DistanceOfGravestone(const std::string& name) const
{
    // m_lastDistanceRun is 0 until PurgeAssets has run once, so the first level after the start
    // has no stone for the last run.
    return name == BestDeath
               ? GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::DailyModeDistanceHighScore).ToSingle()
               : m_lastDistanceRun;
}

/// False where there is no ground yet, or no room: the next look tries again.
bool CompetitiveEndgameModeManager::PlaceGravestone(GravestoneBonus& stone, float depth) const
{
    Vector3 place(PlayerPosition().x, WeaponCrateManager::AboveAll, depth);
    bool hitGround = false;
    Utils::RaycastToGround(place, true, hitGround);
    if (!hitGround || !GameContext::Instance()->WeaponCrateManager->FindSpawnPosNear(place))
        return false;
    // The ground is measured again after the search for room, so that the height belongs to the
    // spot as it now stands.
    stone.AddToPlay(Utils::RaycastToGround(place, true, hitGround));
    return true;
}

bool CompetitiveEndgameModeManager::ContainsGravestoneForDistance(float distance)
{
    // Exact comparison is enough to catch one run that is both last and best; distances that
    // differ slightly get a stone each. Undecided entries hold −1 and never match the positive
    // distances asked for.
    return std::ranges::any_of(Gravestones(),
                               [distance](const auto& entry) { return entry.second.spawnAtDepth == distance; });
}

float CompetitiveEndgameModeManager::SpawnDistanceFromPlayer()
{
    const WorldManager& world = *GameContext::Instance()->WorldManager;
    return WorldManager::PropSpawnDistance * world.CurrentPropSpawnDistanceFactor();
}

float CompetitiveEndgameModeManager::GetGroundHeight(const Vector3& position)
{
    const auto& tiles = GameContext::Instance()->WorldManager->m_groundTiles;
    return !tiles.empty() && tiles.front()->m_terrain ? tiles.front()->m_terrain->HeightAt(position) : 0.0f;
}

void CompetitiveEndgameModeManager::PurgeAssets()
{
    // Goes over the member itself, since Gravestones() would fill an empty table again.
    for (auto& [name, stone] : m_graveStones)
        if (stone.gravestoneObj)
            engine::Destroy(stone.gravestoneObj->GetObject());
    // Forgets the depths too, so the next run decides both anew.
    m_graveStones.clear();
    // Keeps the distance of the run that ends here, which becomes the LastDeath depth of the next
    // one.
    m_lastDistanceRun = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::RunDistanceRun).ToSingle();
}

/*
 * Calls the squad's supporters to the player's aid, and for a short while lets them save the
 * player from death. Apply opens that window, lists the zombies in a box ahead and gives each ally
 * a starting spot, with a zombie to attack while there are any left and a place ahead to hold
 * otherwise. Spots are drawn from working copies of the two configured lists, so that no two
 * allies share an entry within a call and the next call has them all again. CoWaitToStop closes
 * the window first, then dismisses allies and leader when the duration is over.
 */
#include "companions/abilities/SquadAbilitySummonAllies.h"

#include "base/Sort.h"
#include "companions/abilities/AbilityActors.h"
#include "companions/behaviour/SquadLeaderCompanionBehaviour.h"
#include "companions/behaviour/SupportCompanionBehaviour.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "player/running/PlayerMovement.h"
#include "ui/hud/SquadAbilityHUDButtons.h"
#include "ui/hud/UIHUD.h"
#include "utils/collections/ListUtils.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using engine::SceneObject;
using engine::Vector3;

namespace
{

// One bit for each layer that counts as ground when IsUsable tests a spot.
constexpr uint32_t GroundLayers =
    1u << Constants::LayerGround | 1u << Constants::LayerZombieSurface | 1u << Constants::LayerProp;
/// Metres above the player. Beside a road that climbs, who came at the player's height would fall through the hill.
constexpr float Steepest = 6.0f;

} // namespace

void SquadAbilityDataSummonAllies::Describe(engine::TypeBuilder<SquadAbilityDataSummonAllies>& type)
{
    type.Field("m_saveTimeout", &SquadAbilityDataSummonAllies::m_saveTimeout)
        .Field("m_alliesAttackBoxCenter", &SquadAbilityDataSummonAllies::m_alliesAttackBoxCenter)
        .Field("m_alliesAttackBoxSize", &SquadAbilityDataSummonAllies::m_alliesAttackBoxSize)
        .Field("m_alliesSpawnPositions", &SquadAbilityDataSummonAllies::m_alliesSpawnPositions)
        .Field("m_alliesFallbackPositions", &SquadAbilityDataSummonAllies::m_alliesFallbackPositions)
        .Field("m_collisionLayerMask", &SquadAbilityDataSummonAllies::m_collisionLayerMask);
}

OwnedAbility SquadAbilityDataSummonAllies::Create()
{
    return MakeAbility<SquadAbilitySummonAllies>(*this);
}

SquadAbilitySummonAllies::SquadAbilitySummonAllies(SquadAbilityDataSummonAllies& data) : SquadAbility(data)
{
    World().OnSquadInitialized.Add(this, &SquadAbilitySummonAllies::OnSquadInitialized);
}

// Stays subscribed, so the list is cleared before it is filled; otherwise a second announcement
// would enter the allies twice.
void SquadAbilitySummonAllies::OnSquadInitialized()
{
    m_squadLeader = AbilityActors::OfPlayerOrFirstMember<SquadLeaderCompanionBehaviour>();
    m_allies.clear();
    for (const auto& member : SquadMembers)
        if (auto* ally = dynamic_cast<SupportCompanionBehaviour*>(member.get()))
            m_allies.emplace_back(ally);
}

float SquadAbilitySummonAllies::CooldownAfterUse() const
{
    return SquadAbility::CooldownAfterUse() - (m_squadLeader ? m_squadLeader->AbilityCooldownReduction() : 0.0f);
}

// One filled list of spots is enough, since SelectSpawnSpot can work from either. The leader is
// required because Apply uses it unchecked.
bool SquadAbilitySummonAllies::CanApply() const
{
    return m_squadLeader && !(Data().m_alliesSpawnPositions.empty() && Data().m_alliesFallbackPositions.empty());
}

// The call

void SquadAbilitySummonAllies::Apply()
{
    m_squadLeader->PlaySpecialAudio();
    // Opened for all allies before spots are given out, so one that finds no spot can still save
    // the player.
    OpenSaveWindow(true);
    const std::vector<SceneObject*> targets = FindTargets();
    Spots spots = Data().m_alliesSpawnPositions;
    Spots fallbacks = Data().m_alliesFallbackPositions;
    size_t next = 0;
    for (const auto& ally : m_allies)
    {
        if (!ally)
            continue;
        // Targets go out in the order of FindTargets, one per ally. With two zombies and three
        // allies, the third gets null and is sent to a place ahead. A target counts as given out
        // even if no spot is found for it.
        SceneObject* target = next < targets.size() ? targets[next++] : nullptr;
        const auto from = SelectSpawnSpot(spots, fallbacks, target);
        if (!from)
            continue; // stays where it is
        if (target)
            ally->SetAttackTarget(*from, *target);
        else
            ally->SetTargetPosition(*from, DrawPlaceAhead());
    }
    m_squadLeader->OnAbilityActivated();
}

void SquadAbilitySummonAllies::OpenSaveWindow(bool open) const
{
    for (const auto& ally : m_allies)
        if (ally)
            ally->SetCanSavePlayerFromDeath(open);
    if (const UIHUD* display = GameContext::Instance()->HUD.get())
        display->SquadAbilityHUDButtons()->CallOut(open);
}

// Sorted by z alone, so distance to the side plays no part. The plain pointers are meant for
// immediate use: Apply is done with them before a frame passes.
std::vector<SceneObject*> SquadAbilitySummonAllies::FindTargets() const
{
    constexpr float Height = 4.0f;
    const Vector3& size = Data().m_alliesAttackBoxSize;
    std::vector<SceneObject*> targets;
    for (const auto& zombie : GameContext::Instance()->ZombieManager->GetZombiesInBox(
             PlayerPosition() + Data().m_alliesAttackBoxCenter, engine::Quaternion::Identity(), size.x, size.z / 2.0f,
             -size.z / 2.0f, Height, size.x, true))
        targets.push_back(zombie.get());
    base::StableSort(targets,
                     [](auto* a, auto* b) { return a->Transform().Position().z < b->Transform().Position().z; });
    return targets;
}

// Lands anywhere across the box, but in the last 15 percent of its depth. With the centre 15 m
// ahead and a depth of 20 m, that is 22 to 25 m ahead of the player. The height is the player's
// own.
Vector3 SquadAbilitySummonAllies::DrawPlaceAhead() const
{
    const Vector3& centre = Data().m_alliesAttackBoxCenter;
    const Vector3& size = Data().m_alliesAttackBoxSize;
    const float aside = RNGUtils::RandomValue() - 0.5f;
    const float ahead = 0.35f + RNGUtils::RandomValue() * 0.15f; // the far end of the box
    return PlayerPosition() + Vector3(centre.x + aside * size.x, 0.0f, centre.z + ahead * size.z);
}

// A spot needs a clear line to the target, or to the centre of the attack box when there is none,
// and free ground around it. Both ends of the line are raised by one metre, so that it does not
// run along the ground.
bool SquadAbilitySummonAllies::IsUsable(const Vector3& spot, const SceneObject* target) const
{
    constexpr float Room = 0.5f;
    const Vector3 start = PlayerPosition() + spot + Vector3::Up();
    const Vector3 end =
        (target ? target->Transform().Position() : PlayerPosition() + Data().m_alliesAttackBoxCenter) + Vector3::Up();
    engine::PhysicsHit ground;
    return !engine::Physics::CastLine(start, end, Data().m_collisionLayerMask) &&
           Utils::IsGroundUnoccupied(start, Room, ground, GroundLayers);
}

// Tries the regular spots first and takes the first usable one; those that fail stay listed, since
// they may suit the next ally's target. After that a fallback is taken without the IsUsable test,
// so an ally comes even when every regular spot is blocked.
std::optional<Vector3> SquadAbilitySummonAllies::SelectSpawnSpot(Spots& spots, Spots& fallbacks,
                                                                 const SceneObject* target) const
{
    const Vector3 player = PlayerPosition();
    // The spot is copied before the erase, which would shift another entry into its place.
    const auto take = [&](Spots& from, size_t index) {
        const Vector3 spot = from[index];
        from.erase(from.begin() + static_cast<std::ptrdiff_t>(index));
        return AbilityActors::OnGround(player + spot, Steepest);
    };
    if (target)
    {
        // Made relative to the player, as the spots are. For a target at (3, 0, 12), the spot (4,
        // 0, 10) is about 2.2 m off and (-4, 0, 10) about 7.3 m, so the former is tried first.
        const Vector3 place = target->Transform().Position() - player;
        base::StableSort(spots.empty() ? fallbacks : spots,
                         [&](const Vector3& a, const Vector3& b) { return Distance(a, place) < Distance(b, place); });
    }
    for (size_t i = 0; i < spots.size(); ++i)
        if (IsUsable(spots[i], target))
            return take(spots, i);
    if (fallbacks.empty())
        return std::nullopt;
    // The fallbacks were sorted only if no regular spots were left, and only then is index 0 the
    // nearest. In the other cases one is drawn at random.
    const bool nearest = target && spots.empty();
    return take(fallbacks, nearest ? 0 : static_cast<size_t>(RNGUtils::Next(ListUtils::CountOf(fallbacks))));
}

// Both waits count from the moment of use, not from each other: with 2 and 10 seconds, the allies
// stay 8 more after the window closes. References are tested again at the end, because companions
// may have gone meanwhile.
engine::Routine SquadAbilitySummonAllies::CoWaitToStop()
{
    while (TimeSinceUse() <= Data().m_saveTimeout)
        co_await engine::NextFrame();
    OpenSaveWindow(false);
    while (TimeSinceUse() <= Duration())
        co_await engine::NextFrame();
    for (const auto& ally : m_allies)
        if (ally)
            ally->OnAbilityRunOff();
    if (m_squadLeader)
        m_squadLeader->OnAbilityRunOff();
    Finish();
}

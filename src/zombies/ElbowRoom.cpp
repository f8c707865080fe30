#include "zombies/ElbowRoom.h"

#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Layers.h"
#include "zombies/WalkedAround.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <vector>

using engine::Vector2;
using engine::Vector3;

namespace
{

constexpr float Sight = 25.0f;      // metres ahead of the player; beyond that they all look alike
constexpr float Nearest = 1.5f;     // metres ahead; closer ones are about to pass
constexpr float LeastStep = 0.002f; // metres

/// Where the player sees it: ahead, and to the right for each metre ahead.
struct Neighbour
{
    Neighbour(ZombieBehaviour& who, const Vector3& way)
        : zombie(who), ahead(std::max(way.z, Nearest)), seenAt((way.x + who.Aside()) / ahead),
          side((way.x + 0.3f * who.Aside()) / ahead)
    {}

    ZombieBehaviour& zombie;
    float ahead;
    float seenAt;
    float side;        // as seenAt, but steadier: a small change calls nobody back who has stepped aside
    float push = 0.0f; // towards +X
};

bool IsOnItsFeet(const ZombieBehaviour& zombie)
{
    return zombie.State() != ZombieState::LYING_DOWN && zombie.State() != ZombieState::EATING &&
           !zombie.BeingKnockedBack();
}

/// Two that hide each other part; whoever walks far enough behind may be hidden.
void PushApart(Neighbour& one, Neighbour& other, float room)
{
    const float depth = one.ahead - other.ahead;
    if (std::abs(depth) >= room)
        return;
    const float side = one.side >= other.side ? 1.0f : -1.0f;
    const float gap = std::max(side * (one.seenAt - other.seenAt), 0.0f) * std::midpoint(one.ahead, other.ahead);
    const float push = side * std::max(2.0f - 2.0f * Vector2(gap, depth).Length() / room, 0.0f);
    one.push += push;
    other.push -= push;
}

/// The same way aside, or another that leads past a crate or a body. They make for it before they are there.
float WayAround(const ZombieBehaviour& zombie, float way)
{
    constexpr float Turns = 1.8f, IsAside = 0.7f; // metres before and behind its middle
    for (const auto& obstacle : WalkedAround::All())
    {
        if (obstacle->GetObject() == zombie.GetObject()) // it gets up
            continue;
        const Vector3 place = zombie.Transform().Position() - obstacle->Transform().Position();
        const float side = place.x + zombie.Aside() >= 0.0f ? 1.0f : -1.0f;
        const float missing = obstacle->Room() - side * (place.x + way);
        if (missing > 0.0f)
            way += side * missing * engine::Clamp01((Turns - std::abs(place.z)) / (Turns - IsAside));
    }
    return way;
}

/// As much of the way as there is before the next wall.
float FreeWay(const ZombieBehaviour& zombie, float way)
{
    constexpr float HalfWidth = 0.25f; // of a body
    constexpr uint32_t Obstacles = 1u << Constants::LayerGround | 1u << Constants::LayerShootable |
                                   1u << Constants::LayerZombieSurface | 1u << Constants::LayerProp;
    const Vector3 side = Vector3::Right() * std::copysign(1.0f, way);
    const auto wall = engine::Physics::CastRay(zombie.Transform().Position() + Vector3::Up(), side,
                                               std::abs(way) + HalfWidth, Obstacles);
    return wall ? side.x * std::max(wall->distance - HalfWidth, 0.0f) : way;
}

/// Whoever dies before a crate would fall into it.
void FallBeside(ZombieBehaviour& dead)
{
    constexpr float HalfBody = 0.3f, Height = 2.0f; // metres
    for (const auto& obstacle : WalkedAround::All())
    {
        const Vector3& place = obstacle->Transform().Position();
        const float halfWidth = obstacle->Room() - HalfBody;
        if (std::abs(dead.Transform().Position().z - place.z) > Height + halfWidth ||
            obstacle->GetComponent<ZombieBehaviour>()) // bodies may lie on each other
            continue;
        const auto [nearest, farthest] = dead.Reach(place, Vector3::Forward());
        if (nearest < halfWidth && farthest > -halfWidth)
            dead.SlideOff(place, Vector3::Right(), halfWidth);
    }
}

} // namespace

void ElbowRoom::Describe(engine::TypeBuilder<ElbowRoom>& type)
{
    type.Field("m_room", &ElbowRoom::m_room)
        .Field("m_farthest", &ElbowRoom::m_farthest)
        .Field("m_haste", &ElbowRoom::m_haste);
}

void ElbowRoom::OnUpdate()
{
    const auto* manager = GetComponent<ZombieManager>();
    if (manager->ZombiesPaused()) // one of them may hold the player
        return;
    const Vector3 player = manager->PlayerPhysics()->Transform().Position();
    std::vector<Neighbour> crowd;
    crowd.reserve(manager->Zombies().size());
    for (const GameObjectPoolReference& handle : manager->Zombies())
    {
        auto* zombie = handle.IsValid() ? handle.Instance()->GetComponent<ZombieBehaviour>() : nullptr;
        if (!zombie || !IsOnItsFeet(*zombie))
            continue;
        const Vector3 way = zombie->Transform().Position() - player;
        if (way.z < Sight)
            crowd.emplace_back(*zombie, way);
    }
    for (size_t i = 0; i < crowd.size(); ++i)
        for (size_t j = 0; j < i; ++j)
            PushApart(crowd[i], crowd[j], m_room);

    const float share = std::min(m_haste * engine::Time::Delta(), 1.0f);
    for (const Neighbour& one : crowd)
    {
        const float wanted = WayAround(one.zombie, m_farthest * std::clamp(one.push, -1.0f, 1.0f));
        const float way = wanted != 0.0f ? FreeWay(one.zombie, wanted) : 0.0f;
        if (std::abs(way - one.zombie.Aside()) > LeastStep)
            one.zombie.SetAside(engine::Lerp(one.zombie.Aside(), way, share));
    }

    for (const GameObjectPoolReference& handle : manager->DeadZombies())
        if (auto* dead = handle.IsValid() ? handle.Instance()->GetComponent<ZombieBehaviour>() : nullptr)
            FallBeside(*dead);
}

#include "zombies/Wading.h"

#include "content/levels/LevelDefinition.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/props/FootstepSurface.h"
#include "game/world/Layers.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <array>
#include <utility>

using engine::PhysicsHit;
using engine::Vector3;

namespace
{

constexpr float FeetSeen = 40.0f; // metres ahead of the player; beyond that nobody sees feet

/// How far below what carries somebody the bed lies: 0 on planks and on dry land.
float WaterBelow(const Vector3& place)
{
    constexpr float Foot = 0.2f; // metres around: who has a foot on the planks stands on them
    constexpr float Above = 1.0f, Reach = 4.0f;
    std::array<PhysicsHit, 8> buffer;
    const int count = engine::Physics::CastSphere(buffer, place + Above * Vector3::Up(), Foot, -Vector3::Up(), Reach,
                                                  1u << Constants::LayerGround);
    if (count == 0)
        return 0.0f;
    const auto floors = std::span(buffer).first(static_cast<size_t>(count));
    const auto floor = std::ranges::min_element(floors, {}, &PhysicsHit::distance);
    const auto is = [](const PhysicsHit& hit, FootstepSurface::SurfaceType wanted) {
        const auto* surface = hit.Object()->GetComponent<FootstepSurface>();
        return surface && surface->Surface() == wanted;
    };
    const auto isWoodUnderfoot = [&](const PhysicsHit& hit) {
        return hit.distance < floor->distance + Foot && is(hit, FootstepSurface::SurfaceType::FSWood);
    };
    const bool carries =
        !is(*floor, FootstepSurface::SurfaceType::FSWater) || std::ranges::any_of(floors, isWoodUnderfoot);
    // The highest that is seen. Unseen slopes sound like water; where planks are missing there is nothing else.
    const auto bed = std::ranges::min_element(floors, {}, [&](const PhysicsHit& hit) {
        const bool isUnseen = is(hit, FootstepSurface::SurfaceType::FSWater);
        return std::pair(isUnseen, isUnseen ? -hit.distance : hit.distance);
    });
    return carries ? 0.0f : bed->distance - floor->distance;
}

} // namespace

void Wading::OnUpdate()
{
    const auto& level = GameContext::Instance()->WorldManager->m_levelDefinition;
    const auto* manager = GetComponent<ZombieManager>();
    if (!level || !level->m_containsWater || manager->ZombiesPaused()) // one of them may hold the player
        return;
    const float farthest = manager->PlayerPhysics()->Transform().Position().z + FeetSeen;
    for (const auto* handles : {&manager->Zombies(), &manager->DeadZombies()})
        for (const GameObjectPoolReference& handle : *handles)
        {
            auto* zombie = handle.IsValid() ? handle.Instance()->GetComponent<ZombieBehaviour>() : nullptr;
            if (zombie && zombie->Transform().Position().z < farthest)
                LetDown(*zombie);
        }
}

void Wading::LetDown(ZombieBehaviour& zombie)
{
    constexpr float Haste = 3.0f; // metres per second
    const engine::SceneObject& hips = zombie.HipsRoot() ? *zombie.HipsRoot() : *zombie.GetObject();
    const Vector3& middle = hips.Transform().Position();
    const float lift = -WaterBelow({middle.x, zombie.Transform().Position().y, middle.z});
    const bool isHidden = zombie.State() == ZombieState::LYING_DOWN;
    zombie.SetLift(isHidden ? lift : engine::MoveTowards(zombie.Lift(), lift, Haste * engine::Time::Delta()));
}

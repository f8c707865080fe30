/*
 * Clears the player's view during a struggle by sliding hunting zombies out of its middle to
 * either side. The bystanders and their ways out are worked out once, when the routine first runs;
 * after that each frame applies a share of those ways. The attacker is neither moved nor counted
 * as an obstacle.
 */
#include "player/dying/StruggleView.h"

#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

using engine::Quaternion;
using engine::Vector3;

namespace
{

constexpr float Aside = 1.5f; // metres from the middle of the view
constexpr float Apart = 0.9f; // metres: nobody stands in anybody else

struct Bystander
{
    engine::Ref<engine::SceneObject> zombie;
    Vector3 way; // out of the view
};

/// Where nobody stands yet, as near to its edge as can be.
void FindRoom(std::vector<Bystander>& bystanders, std::vector<Vector3> taken, const Vector3& player,
              const Vector3& right)
{
    // Each step leads further out on the zombie's own side, so the search ends. With one already
    // at 1.5 m and 0.5 m nearer the player, the next tries 1.5, then 1.95, and settles at 2.4.
    const auto isTaken = [&](const Vector3& place) {
        return std::ranges::any_of(taken, [&](const Vector3& other) { return Distance(place, other) < Apart; });
    };
    for (auto& [zombie, way] : bystanders)
    {
        const Vector3 place = zombie->Transform().Position();
        const Vector3 outwards = right * std::copysign(Apart / 2.0f, Dot(place - player, right));
        while (isTaken(place + way))
            way += outwards;
        // Later bystanders must keep clear of this one's destination, not of where it stands now.
        taken.push_back(place + way);
    }
}

std::vector<Bystander> FindBystanders(const Vector3& player, const Quaternion& faced, const ZombieBehaviour* attacker)
{
    constexpr float Depth = 3.5f;  // metres: a companion begins within it
    constexpr float Height = 4.0f; // metres
    std::vector<Bystander> bystanders;
    std::vector<Vector3> taken;
    const Vector3 right = faced * Vector3::Right();
    const auto& zombies = GameContext::Instance()->ZombieManager;
    for (const auto& zombie : zombies->GetZombiesInBox(player, faced, 4.0f * Aside, Depth, 0.0f, Height, 0.0f, true))
    {
        const auto* behaviour = zombie->GetComponent<ZombieBehaviour>();
        if (!behaviour || behaviour == attacker)
            continue;
        const Vector3 place = zombie->Transform().Position();
        const float offset = Dot(place - player, right);
        const bool hunts = behaviour->State() == ZombieState::ALERT || behaviour->State() == ZombieState::ATTACKING;
        // An offset of -0.4 gives a way of -1.1, ending at -1.5. Zombies that stay put become
        // obstacles instead.
        if (hunts && std::abs(offset) < Aside)
            bystanders.push_back({zombie, right * (std::copysign(Aside, offset) - offset)});
        else
            taken.push_back(place);
    }
    FindRoom(bystanders, std::move(taken), player, right);
    return bystanders;
}

} // namespace

// Parameters are taken by value because the routine outlives the call across frames.
engine::Routine ClearStruggleView(Vector3 player, Quaternion faced, engine::Ref<ZombieBehaviour> attacker)
{
    constexpr float Duration = 0.35f; // seconds
    const std::vector<Bystander> bystanders = FindBystanders(player, faced, attacker.get());
    for (float left = Duration; left > 0.0f;)
    {
        // Capping the last step makes the shares add up to exactly the whole way.
        const float step = std::min(engine::Time::Delta(), left);
        // A zombie may disappear between frames, so its reference is tested each time.
        for (const auto& [zombie, way] : bystanders)
            if (zombie)
                zombie->Transform().SetPosition(zombie->Transform().Position() + way * (step / Duration));
        left -= step;
        co_await engine::NextFrame();
    }
}

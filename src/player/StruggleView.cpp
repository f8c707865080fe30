/*
 * Slides alert or attacking zombies out of the space before the player, except the attacker, over
 * about a third of a second. The routine picks them once at its start and then moves them a little
 * each frame.
 */
#include "player/StruggleView.h"

#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>
#include <vector>

using engine::Vector3;

// The arguments are taken by value because the routine lives on over many frames, when references
// to the caller's variables could be dead.
engine::Routine ClearStruggleView(Vector3 player, engine::Quaternion faced, engine::Ref<ZombieBehaviour> attacker)
{
    constexpr float Depth = 3.5f;  // metres: a companion begins within it
    constexpr float Aside = 1.5f;  // metres
    constexpr float Height = 4.0f; // metres
    constexpr float Duration = 0.35f;
    struct Bystander
    {
        engine::Ref<engine::SceneObject> zombie;
        Vector3 way;
    };
    std::vector<Bystander> bystanders;
    const Vector3 right = faced * Vector3::Right();
    const auto& zombies = GameContext::Instance()->ZombieManager;
    for (const auto& zombie : zombies->GetZombiesInBox(player, faced, 2.0f * Aside, Depth, 0.0f, Height, 0.0f, true))
    {
        const auto* behaviour = zombie->GetComponent<ZombieBehaviour>();
        if (!behaviour || behaviour == attacker.get())
            continue;
        if (behaviour->State() != ZombieState::ALERT && behaviour->State() != ZombieState::ATTACKING)
            continue;
        const float offset = Dot(zombie->Transform().Position() - player, right);
        // The way leads to 1.5 metres on the side where the zombie already stands: an offset of
        // 0.5 gives 1.0 to the right, −0.2 gives 1.3 to the left.
        bystanders.push_back({zombie, right * (std::copysign(Aside, offset) - offset)});
    }
    for (float left = Duration; left > 0.0f;)
    {
        // Capping the step at the time left makes the shares add up to one whole way, even if a
        // single frame outlasts the duration.
        const float step = std::min(engine::Time::Delta(), left);
        for (const auto& [zombie, way] : bystanders)
            if (zombie)
                zombie->Transform().SetPosition(zombie->Transform().Position() + way * (step / Duration));
        left -= step;
        co_await engine::NextFrame();
    }
}

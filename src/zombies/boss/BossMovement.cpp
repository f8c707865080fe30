/*
 * Moves the boss relative to the player and reports when it has reached the distance of its phase.
 * A state change makes ChooseDistance pick a new target and mark a transition; OnUpdate then works
 * out where the boss is and should be, leans the animation that way and moves it. Move raises
 * OnTransitionFinished on arrival, which lets BossAbilityHandler begin. The position is kept as a
 * distance from the player, so the player's own running needs no catching up.
 */
#include "zombies/boss/BossMovement.h"

#include "engine/animation/Animator.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/RunState.h"
#include "player/running/PlayerMovement.h"
#include "utils/random/RNGUtils.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossHealth.h"
#include "zombies/boss/BossStateManager.h"

#include <algorithm>
#include <utility>

using engine::Vector3;

namespace
{

constexpr float Still = 0.1f; // metres that do not count as movement

Vector3 PlayerPosition()
{
    return GameContext::Instance()->PlayerMovement->Transform().Position();
}

} // namespace

void BossMovement::MovementDefinition::Describe(engine::TypeBuilder<MovementDefinition>& type)
{
    type.Field("ZFromPlayer", &MovementDefinition::ZFromPlayer)
        .Field("ZVarience", &MovementDefinition::ZVarience)
        .Field("XVarience", &MovementDefinition::XVarience)
        .Field("YHeight", &MovementDefinition::YHeight)
        .Field("DefaultFlyAnimValue", &MovementDefinition::DefaultFlyAnimValue);
}

void BossMovement::Describe(engine::TypeBuilder<BossMovement>& type)
{
    constexpr int AfterPlayer = 10; // or it would trail behind by a frame
    type.ExecutionOrder(AfterPlayer);
    type.Field("m_boss", &BossMovement::m_boss)
        .Field("m_animator", &BossMovement::m_animator)
        .Field("m_movementSpeed", &BossMovement::m_movementSpeed)
        .Field("m_strafeSpeed", &BossMovement::m_strafeSpeed);
}

void BossMovement::OnStart()
{
    // Has to come first, since GetTargetPos uses the distance chosen here. It also marks a
    // transition, so the first arrival is reported although the boss is already placed at its
    // target.
    ChooseDistance();
    Transform().SetPosition(GetTargetPos());
    m_currentZDistanceFromPlayer = m_zTarget;
    m_boss->StateManager()->OnStateChanged.Add(this, [this](const auto&) { ChooseDistance(); });
}

void BossMovement::ChooseDistance()
{
    const MovementDefinition& movement = CurrentMovement();
    // A distance of 50 with a variance of 5 gives something from 45 to 55.
    m_zTarget = movement.ZFromPlayer + RNGUtils::Range(-movement.ZVarience, movement.ZVarience);
    m_transitioning = true;
}

const BossMovement::MovementDefinition& BossMovement::CurrentMovement() const
{
    return m_boss->StateManager()->CurrentState().MovementDefintion;
}

Vector3 BossMovement::GetTargetPos() const
{
    const MovementDefinition& movement = CurrentMovement();
    const Vector3 player = PlayerPosition();
    // To the side it moves only when outside the strip: with the player at 0 and a variance of 2,
    // a boss at 5 heads for 2, while one at 1 stays. The variance must not be negative, or the
    // limits of the clamp would be reversed.
    return {std::clamp(Transform().Position().x, player.x - movement.XVarience, player.x + movement.XVarience),
            movement.YHeight, player.z + m_zTarget};
}

Vector3 BossMovement::GetCurrentPos() const
{
    const Vector3 place = Transform().Position();
    // If the player ran from z 100 to 101 with the boss 50 ahead, it counts as being at 151 before
    // it moves itself.
    return {place.x, place.y, PlayerPosition().z + m_currentZDistanceFromPlayer};
}

void BossMovement::OnUpdate()
{
    const bool isPlaying = Utils::IsPlayerActive();
    m_animator->SetFloat("ApproachSpeed", isPlaying ? 1.0f : 0.0f);
    if (!isPlaying)
    {
        if (m_boss->Health()->HasWon())
            ComeBeforePlayersEyes();
        return;
    }
    const Vector3 from = GetCurrentPos();
    const Vector3 target = GetTargetPos();
    Animate(target - from, engine::Time::Delta());
    Move(from, target, engine::Time::Delta());
}

/// They have to see what he does now.
void BossMovement::ComeBeforePlayersEyes()
{
    constexpr float Ahead = 12.0f, Height = 0.4f; // metres
    const Vector3 player = PlayerPosition();
    // Move takes over this value as the distance on arrival, so it has to match the target passed
    // below.
    m_zTarget = Ahead;
    Move(GetCurrentPos(), {player.x, Height, player.z + Ahead}, engine::Time::Delta());
}

void BossMovement::Animate(const Vector3& way, float seconds)
{
    for (const auto& [parameter, distance] : {std::pair("Sideways", way.x), std::pair("Forwards", way.z)})
    {
        // The sign is opposite to the way: 3 metres still to go forwards lean towards -1. The
        // value changes by 1 per second, so a swing from -1 to 1 takes two seconds.
        const float lean = distance > Still ? -1.0f : distance < -Still ? 1.0f : CurrentMovement().DefaultFlyAnimValue;
        m_animator->SetFloat(parameter, engine::MoveTowards(m_animator->GetFloat(parameter), lean, seconds));
    }
}

void BossMovement::Move(const Vector3& from, const Vector3& target, float seconds)
{
    // At a speed of 5, a frame of 0.02 seconds covers a tenth of the way. The clamp keeps a frame
    // longer than 0.2 seconds from overshooting.
    const float x = from.x + (target.x - from.x) * engine::Clamp01(seconds * m_strafeSpeed);
    const float step = m_movementSpeed * seconds;
    // Sideways movement is left out, or a player who keeps swerving could delay the arrival.
    const bool arrives = Vector3(0.0f, target.y - from.y, target.z - from.z).Length() <= step;
    const Vector3 place = engine::MoveTowards({x, from.y, from.z}, {x, target.y, target.z}, step);
    Transform().SetPosition(place);
    m_currentZDistanceFromPlayer = arrives ? m_zTarget : place.z - PlayerPosition().z;
    // The flag is cleared before the event, so each transition is reported once, and a listener
    // that starts another one does not have its mark wiped out.
    if (arrives && std::exchange(m_transitioning, false))
        m_boss->StateManager()->OnTransitionFinished.Raise();
}

/*
 * Drops a series of pooled fireballs and switches each from warning to fire. CastAbility starts
 * Storm, which places the balls one by one and keeps the cast animation on meanwhile. Each ball
 * placed gets a routine of its own for its return, while FireBall watches the player's distance by
 * itself.
 */
#include "zombies/boss/BossFireStorm.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"
#include "utils/random/RNGUtils.h"

namespace
{

constexpr int PoolSize = 10;

} // namespace

void BossFireStorm::Describe(engine::TypeBuilder<BossFireStorm>& type)
{
    type.Field("m_fireballs", &BossFireStorm::m_fireballs)
        .Field("m_numBallsToSpawn", &BossFireStorm::m_numBallsToSpawn)
        .Field("m_xVarience", &BossFireStorm::m_xVarience)
        .Field("m_zAdditon", &BossFireStorm::m_zAdditon)
        .Field("m_timeBetweenBalls", &BossFireStorm::m_timeBetweenBalls)
        .Field("m_animator", &BossFireStorm::m_animator);
}

void BossFireStorm::OnCreate()
{
    m_fireballs.Initialise(PoolSize);
}

engine::Routine BossFireStorm::Storm()
{
    m_animator->SetBool("CastAttack", true);
    for (int ball = 0; ball < m_numBallsToSpawn; ++ball)
    {
        DropFireball();
        // The wait follows the last ball too: 5 balls at 2 seconds keep the animation on for about
        // 10 seconds.
        co_await engine::Seconds(m_timeBetweenBalls);
    }
    m_animator->SetBool("CastAttack", false);
}

void BossFireStorm::DropFireball()
{
    const GameObjectPoolReference ball = m_fireballs.AllocateGameObject();
    // If the pool has no ball to give, this one is left out and the storm keeps its rhythm.
    if (!ball.IsValid())
        return;
    const engine::Vector3 place = Transform().Position();
    const float aside = RNGUtils::Range(-m_xVarience / 2.0f, m_xVarience / 2.0f);
    ball.Instance()->Transform().SetPosition({place.x + aside, 0.0f, place.z + m_zAdditon});
    StartRoutine(GiveBackBehindPlayer(ball));
}

// What falls

void FireBall::Describe(engine::TypeBuilder<FireBall>& type)
{
    type.Field("m_warning", &FireBall::m_warning)
        .Field("m_damage", &FireBall::m_damage)
        .Field("m_distance", &FireBall::m_distance);
}

void FireBall::OnUpdate()
{
    const auto player = GameContext::Instance()->PlayerMovement;
    // Only the way along the road counts: at a distance of 10, a ball at z 40 burns once the
    // player is past z 30. Behind the player the difference is negative, so it stays lit until it
    // is disabled.
    if (player && Transform().Position().z - player->Transform().Position().z < m_distance)
        Show(false, true);
}

void FireBall::Show(bool warning, bool damage) const
{
    if (m_warning)
        m_warning->SetActive(warning);
    if (m_damage)
        m_damage->SetActive(damage);
}

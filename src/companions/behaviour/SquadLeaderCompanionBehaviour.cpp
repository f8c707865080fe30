/*
 * Lets a squad leader's ability shorten the wait between its attacks, and fits its size to the
 * zombie that it attacks. AddSkill only stores the numbers; OnAbilityActivated puts the stored
 * cooldown in force, KillZombie applies it after a kill, and OnAbilityRunOff takes it away again.
 * The size follows the attack: OnBeginAttacking starts ScaleTo, and OnRestartRunning goes back to
 * normal size.
 */
#include "companions/behaviour/SquadLeaderCompanionBehaviour.h"

#include "companions/CompanionLevelData.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"
#include "utils/random/RNGUtils.h"
#include "zombies/ZombieBehaviour.h"

#include <cmath>

using engine::Time;
using engine::Vector3;

void SquadLeaderCompanionBehaviour::AddSkill(const CompanionSkill* skill)
{
    using enum CompanionSkill::CompanionSkillType;
    CompanionBehaviour::AddSkill(skill);
    // Without a skill, or without data for this level, the numbers set before stay as they are.
    const CompanionSkill::Data* data = skill ? skill->GetData(m_currentLevel) : nullptr;
    if (!data || (skill->m_type != SPAWN_ALLIES && skill->m_type != ADJUST_ZOMBIE_SPAWNS))
        return;
    // The fraction is cut off: 2.7 counts as 2.
    m_abilityCooldownReduction = std::trunc(data->Value2);
    if (skill->m_type == SPAWN_ALLIES)
        m_attackCooldownOverrideValue = data->Value3;
    else
        m_abilityDurationIncrease = data->Value3;
}

void SquadLeaderCompanionBehaviour::OnAbilityActivated()
{
    // Still 0 if no SPAWN_ALLIES skill has set it, and KillZombie takes 0 as a valid override.
    m_attackCooldownOverride = m_attackCooldownOverrideValue;
    m_attackCooldown = m_findTargetsCooldown = Utils::NoTimerRunning;
}

void SquadLeaderCompanionBehaviour::OnAbilityRunOff()
{
    m_attackCooldownOverride.reset();
    // A new wait of ordinary length, in place of what is left of the overridden one.
    m_attackCooldown = RNGUtils::Range(CurrentLevelData().MinAttackCooldown, CurrentLevelData().MaxAttackCooldown);
}

void SquadLeaderCompanionBehaviour::KillZombie(ZombieBehaviour* zombie, int animIndex)
{
    CompanionBehaviour::KillZombie(zombie, animIndex);
    // After the base call, so that the override is written last. An empty one reads as -1 and
    // changes nothing.
    if (m_attackCooldownOverride.value_or(-1.0f) >= 0.0f)
        m_attackCooldown = *m_attackCooldownOverride;
}

void SquadLeaderCompanionBehaviour::OnBeginAttacking()
{
    CompanionBehaviour::OnBeginAttacking();
    if (const ZombieBehaviour* zombie = ZombieAttackTarget())
        StartRoutine(ScaleTo(zombie->ScaleFactor()));
}

void SquadLeaderCompanionBehaviour::OnRestartRunning()
{
    CompanionBehaviour::OnRestartRunning();
    Transform().SetLocalScale(Vector3::One());
}

engine::Routine SquadLeaderCompanionBehaviour::ScaleTo(Vector3 size)
{
    constexpr float Duration = 0.75f; // seconds
    const float start = Time::Level();
    const Vector3 before = Transform().LocalScale();
    // Progress is taken from the clock: 0.3 s after the start it is 0.3 / 0.75 = 0.4 of the way.
    for (float passed = 0.0f; passed < Duration; passed = Time::Level() - start)
    {
        Transform().SetLocalScale(Lerp(before, size, passed / Duration));
        co_await engine::NextFrame();
    }
    // The loop ends without drawing the full fraction of 1, so the exact size is set here.
    Transform().SetLocalScale(size);
}

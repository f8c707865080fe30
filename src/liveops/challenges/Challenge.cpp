#include "liveops/challenges/Challenge.h"

#include "content/weapons/WeaponDefinition.h"
#include "content/zombies/ZombieDefinition.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "game/props/DestructibleProp.h"
#include "liveops/challenges/ChallengeCollect.h"
#include "liveops/challenges/ChallengeDistance.h"
#include "liveops/challenges/ChallengeGlance.h"
#include "liveops/challenges/ChallengeKill.h"
#include "liveops/challenges/ChallengeManager.h"
#include "liveops/challenges/ChallengeSurvive.h"
#include "player/running/PlayerMovement.h"
#include "utils/Constants.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/crates/WeaponCrate.h"
#include "weapons/projectiles/WeaponProjectileComponent.h"
#include "zombies/ZombieBehaviour.h"

const engine::Type& Challenge::StaticType()
{
    static const engine::Type type(
        {.name = "Challenge", .fullName = "Challenge", .base = &engine::Object::StaticType()});
    return type;
}

std::unique_ptr<Challenge> Challenge::Create(::ChallengeDefinition& definition)
{
    switch (definition.m_action)
    {
    case Action::KILL:
        return std::make_unique<ChallengeKill>(definition);
    case Action::COLLECT:
        return std::make_unique<ChallengeCollect>(definition);
    case Action::SURVIVE:
        return std::make_unique<ChallengeSurvive>(definition);
    case Action::GLANCE:
        return std::make_unique<ChallengeGlance>(definition);
    case Action::DISTANCE:
        return std::make_unique<ChallengeDistance>(definition);
    }
    engine::Log::Error("Unhandled challenge Action: " + base::EnumToText(definition.m_action));
    return nullptr;
}

void Challenge::Init(ChallengeManager& manager, const Run& run)
{
    m_challengeManager = &manager;
    m_run = run;
    Subscribe();
}

void Challenge::Subscribe()
{
    Listen(m_run.playerAttack, &PlayerAttack::OnBulletFiredEvent, &Challenge::OnBulletFired);
    Listen(m_run.playerAttack, &PlayerAttack::OnReloadStartEvent, &Challenge::OnWeaponReload);
    Listen(m_run.playerAttack, &PlayerAttack::OnWeaponEquipEvent, &Challenge::OnWeaponEquip);
    Listen(m_run.playerMovement, &PlayerMovement::OnPlayerStumble, &Challenge::OnPlayerStumble);
}

// Progress

void Challenge::ResetProgress()
{
    m_progress = 0;
    m_progressTimes.clear();
}

void Challenge::IncrementProgress(int increment)
{
    m_progress += increment;
    m_progressTimes.insert(m_progressTimes.end(), static_cast<size_t>(std::max(increment, 0)), engine::Time::Level());
    UpdateChallengeComplete(false);
}

void Challenge::UpdateChallengeComplete(bool runOver)
{
    if (!IsAmountReached(runOver) || !ValidateTimeRestriction())
        return;
    if (m_completions++ == 0)
        m_challengeManager->OnChallengeCompleted(*this);
    if (m_challengeDefinition.m_amountType != AmountType::LESS_THAN_OR_EQUAL_TO)
        ResetProgress();
}

bool Challenge::IsAmountReached(bool runOver) const
{
    const int needed = m_challengeDefinition.m_repetitions;
    switch (m_challengeDefinition.m_amountType)
    {
    case AmountType::GREATER_THAN_OR_EQUAL_TO:
        return m_progress >= needed;
    case AmountType::EQUAL_TO:
        return m_progress == needed;
    case AmountType::LESS_THAN_OR_EQUAL_TO:
        return runOver && m_progress <= needed;
    }
    return false;
}

int Challenge::ProgressInTime() const
{
    const float range = m_challengeDefinition.m_rangeSeconds;
    if (range <= 0.0f)
        return m_progress;
    std::ptrdiff_t most = 0;
    auto first = m_progressTimes.begin();
    for (auto last = first; last != m_progressTimes.end(); ++last)
    {
        while (*last - *first > range)
            ++first;
        most = std::max(most, last - first + 1);
    }
    return static_cast<int>(most);
}

bool Challenge::ValidateTimeRestriction() const
{
    return m_challengeDefinition.m_rangeSeconds <= 0.0f ||
           ProgressInTime() >= std::max(m_challengeDefinition.m_repetitions, 1);
}

// What sets it back

void Challenge::OnBulletFired(bool, WeaponBehaviour* weapon, const Kills&, bool anyZombiesHit)
{
    // A projectile is still on its way.
    if (!anyZombiesHit && !(weapon && weapon->GetComponent<WeaponProjectileComponent>()))
        ResetIfNoMissesRequired();
}

void Challenge::OnPlayerStumble(float, ZombieBehaviour* zombie, int)
{
    if (zombie)
        ResetIfNoGlancesRequired();
}

void Challenge::ResetIfSingleClipRequired()
{
    if (m_challengeDefinition.m_singleClip)
        ResetProgress();
}

void Challenge::ResetIfNoMissesRequired()
{
    if (m_challengeDefinition.m_missingResets)
        ResetProgress();
}

void Challenge::ResetIfNoGlancesRequired()
{
    if (m_challengeDefinition.m_glancingResets)
        ResetProgress();
}

// What counts

bool Challenge::IsTargetValid(const engine::SceneObject& object) const
{
    switch (m_challengeDefinition.m_target)
    {
    case Target::ZOMBIE:
        return object.GetComponentInChildren<ZombieBehaviour>(engine::Inactive::Include);
    case Target::BARREL:
        return object.GetComponentInChildren<DestructibleProp>(engine::Inactive::Include);
    case Target::WEAPON_CRATE:
        return object.GetComponentInChildren<WeaponCrate>(engine::Inactive::Include);
    default:
        return true;
    }
}

bool Challenge::IsZombieValid(const engine::SceneObject* object) const
{
    const auto* zombie = object ? object->GetComponentInChildren<ZombieBehaviour>(engine::Inactive::Include) : nullptr;
    if (!zombie || (m_challengeDefinition.m_zombieRunning && !zombie->IsRunningZombie()) ||
        (m_challengeDefinition.m_zombieArmoured && !zombie->IsArmoured() && !zombie->IsHelmeted()))
        return false;
    const std::string& type = m_challengeDefinition.m_zombieType;
    return type == "None" || (zombie->ZombieDefinition() && zombie->ZombieDefinition()->Name().starts_with(type));
}

bool Challenge::IsWeaponValid(const WeaponBehaviour* weapon, DamageSource damageSource) const
{
    const ::ChallengeDefinition& wanted = m_challengeDefinition;
    const WeaponDefinition* definition = weapon ? &weapon->Definition() : nullptr;
    if (wanted.m_weapon != Constants::ChallengeWeaponAny)
        return definition && definition->Name() == wanted.m_weapon;
    if (wanted.m_weaponClass != WeaponClass::NONE && !(definition && definition->m_class == wanted.m_weaponClass))
        return false;
    if (wanted.m_weaponWeight != WeaponWeight::NONE && !(definition && definition->m_weight == wanted.m_weaponWeight))
        return false;
    return wanted.m_ammoType == AmmoType::STANDARD ||
           (damageSource != DamageSource::ATTACHED_GRENADE && weapon && weapon->Ammo &&
            weapon->Ammo->AmmoHasType(wanted.m_ammoType, true));
}

WeaponBehaviour* Challenge::EquippedWeapon() const
{
    return m_run.playerAttack ? m_run.playerAttack->EquippedWeapon() : nullptr;
}

#include "companions/behaviour/HumanCompanionBehaviour.h"

#include "companions/CompanionWeaponBehaviour.h"
#include "companions/Squad.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/Layers.h"
#include "graphics/particles/MuzzleFlashEffectPlayer.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/random/RNGUtils.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "zombies/ZombieBehaviour.h"

#include <cmath>

using engine::SceneObject;
using engine::Time;
using engine::Vector3;

void HumanCompanionBehaviour::Describe(engine::TypeBuilder<HumanCompanionBehaviour>& type)
{
    type.Field("m_grenadeAttach", &HumanCompanionBehaviour::m_grenadeAttach)
        .Field("m_weapons", &HumanCompanionBehaviour::m_weapons)
        .Field("m_equippedWeaponIndex", &HumanCompanionBehaviour::m_equippedWeaponIndex)
        .Field("m_muzzleFlashEffect", &HumanCompanionBehaviour::m_muzzleFlashEffect)
        .Field("m_weaponPrefab", &HumanCompanionBehaviour::m_weaponPrefab)
        .Field("m_weaponBehaviour", &HumanCompanionBehaviour::m_weaponBehaviour);
}

const HumanCompanionDefinition& HumanCompanionBehaviour::HumanDefinition() const
{
    return static_cast<const HumanCompanionDefinition&>(*Definition());
}

const HumanCompanionData& HumanCompanionBehaviour::HumanCompanionBaseData() const
{
    return HumanDefinition().m_humanCompanionData;
}

std::string HumanCompanionBehaviour::GetAudioEventString(std::string_view format) const
{
    return StringUtils::Format(format, HumanDefinition().m_soldierIndex);
}

// The start of a run

void HumanCompanionBehaviour::OnInit()
{
    m_isInConcentratedFireMode = false;
    SetCanSavePlayerFromDeath(!HumanDefinition().m_forceDisableSaving);
    ShowWeapon(m_equippedWeaponIndex);
    Animator()->SetFloat(PARAM_AIMING, m_currentAimingValue);
    CompanionBehaviour::OnInit();
    MakeWeapon();
}

void HumanCompanionBehaviour::MakeWeapon()
{
    if (m_weaponPrefab)
    {
        const Vector3 place = m_grenadeAttach ? m_grenadeAttach->Transform().Position() : Position() + Vector3::Up();
        SceneObject* weapon = engine::Instantiate(*m_weaponPrefab, GetObject());
        weapon->Transform().SetPosition(place);
        m_weaponBehaviour = weapon->GetComponent<CompanionWeaponBehaviour>();
    }
    if (!m_weaponBehaviour)
        return;
    m_weaponBehaviour->Companion = this;
    m_weaponBehaviour->Initialise();
}

void HumanCompanionBehaviour::ShowWeapon(int index) const
{
    for (size_t i = 0; i < m_weapons.size(); ++i)
        m_weapons[i]->SetActive(std::cmp_equal(i, index));
}

void HumanCompanionBehaviour::SetAnimationTrigger(engine::NameHash trigger, bool ignoreLock)
{
    if (Animator()->HasParameter(trigger) && (ignoreLock || !Animator()->GetBool(PARAM_LOCKED)))
        Animator()->SetTrigger(trigger);
}

void HumanCompanionBehaviour::SetState(CompanionState state)
{
    const bool opensTheRun = IsInCutscene() && Utils::IsTimerRunning(m_noAccelerationDelay);
    if (!opensTheRun || state == CompanionState::Running)
        CompanionBehaviour::SetState(state);
}

void HumanCompanionBehaviour::UpdateTimers()
{
    CompanionBehaviour::UpdateTimers();
    for (float* timer : {&m_attackDelayTimer, &m_burstFireDelay, &m_noAccelerationDelay})
        Utils::UpdateTimer(*timer, Time::Delta());
}

uint32_t HumanCompanionBehaviour::GetCollisionLayers() const
{
    return CompanionBehaviour::GetCollisionLayers() | 1u << Constants::LayerNoPlayerCollision;
}

bool HumanCompanionBehaviour::ResetSpeedUponRestartRunning() const
{
    return !m_isInConcentratedFireMode && !Utils::IsTimerRunning(m_noAccelerationDelay);
}

// Falling back

void HumanCompanionBehaviour::UpdateRunningTargetPosition(float distanceFromPlayer)
{
    constexpr float CheckInterval = 2.0f; // seconds
    StepAside();
    CompanionBehaviour::UpdateRunningTargetPosition(distanceFromPlayer);
    if (!Utils::IsTimerRunning(m_retreatCooldown))
        m_retreatCooldown = CheckInterval;
}

/// Where the road leaves no room on its side, it goes to the other, or it would hide whom the player aims at.
void HumanCompanionBehaviour::StepAside()
{
    constexpr float Way = 1.6f;      // metres to each side
    constexpr float Patience = 0.5f; // seconds; it may only be crossing
    const Vector3 offset = Position() - PlayerPosition();
    const bool isInTheWay = offset.z > 0.0f && std::abs(offset.x) < Way && !IsInCutscene();
    m_timeInTheWay = isInTheWay ? m_timeInTheWay + Time::Delta() : 0.0f;
    if (m_timeInTheWay < Patience)
        return;
    m_timeInTheWay = 0.0f;
    m_laneShare = -m_laneShare;
}

/// On the other side it runs further back, or it would hide whoever belongs there.
float HumanCompanionBehaviour::TargetDistanceAhead() const
{
    constexpr float ShareOnOtherSide = 0.5f;
    const float distance = CompanionBehaviour::TargetDistanceAhead();
    return m_laneShare < 0.0f ? ShareOnOtherSide * distance : distance;
}

void HumanCompanionBehaviour::CheckForRetreat()
{
    CompanionBehaviour::CheckForRetreat();
    if (!m_isInConcentratedFireMode && !IsInCutscene() && Utils::UpdateTimer(m_retreatCooldown, Time::Delta()) &&
        HumanCompanionBaseData().RetreatChance > RNGUtils::RandomValue())
        StartRetreating();
}

void HumanCompanionBehaviour::StartRetreating()
{
    CompanionBehaviour::StartRetreating();
    m_laneShare = std::abs(m_laneShare); // behind the player's back it returns to its own side
    m_retreatDurationTimer = HumanCompanionBaseData().RetreatDuration;
}

bool HumanCompanionBehaviour::MustRestartRunning()
{
    if (m_mustStayBackUntilEnd || IsInDropBackZone())
        return false;
    if (!m_playerMovement->OnVehicle() && !Utils::IsTimerRunning(m_retreatDurationTimer))
        return true;
    return Utils::UpdateTimer(m_retreatDurationTimer, Time::Delta());
}

// Aiming

void HumanCompanionBehaviour::Aim(bool back)
{
    const float target = back ? 0.0f : 1.0f;
    if (m_aimingOverriden || target == m_currentAimingValue)
        return;
    m_currentAimingValue = target;
    StopRoutine(m_aimingCoroutine);
    m_aimingCoroutine = StartRoutine(MoveAim(target));
}

engine::Routine HumanCompanionBehaviour::MoveAim(float target)
{
    constexpr float Duration = 0.5f; // seconds
    const float start = Time::Game();
    for (float passed = 0.0f; passed < Duration; passed = Time::Game() - start)
    {
        Animator()->SetFloat(PARAM_AIMING, engine::Lerp(1.0f - target, target, passed / Duration));
        co_await engine::NextFrame();
    }
    Animator()->SetFloat(PARAM_AIMING, target); // long frames would never let it arrive
}

bool HumanCompanionBehaviour::IsAimingDone() const
{
    constexpr float NearlyUp = 0.9f;
    return m_aimingOverriden || Animator()->GetFloat(PARAM_AIMING) > NearlyUp;
}

// Targets

float HumanCompanionBehaviour::AttackRadius() const
{
    return m_attackRadiusOverride.value_or(CompanionBehaviour::AttackRadius());
}

void HumanCompanionBehaviour::SetAttackDelays(float now, float afterKill)
{
    m_attackDelayTimer = now;
    m_attackDelay = afterKill;
}

bool HumanCompanionBehaviour::CanPickNextTarget()
{
    const ZombieBehaviour* last = m_lastTarget.get(); // whom it has forgotten as soon as it ran on
    if ((HasAttackTarget() && !IsAttackTargetAlive()) || (last && !last->CanInteractWith()))
    {
        ClearTargets();
        m_lastTarget = nullptr;
        m_attackDelayTimer = m_attackDelay;
    }
    if (!m_weaponBehaviour->CanFireWeapon())
        return false;
    return CompanionBehaviour::CanPickNextTarget() ||
           (m_isInConcentratedFireMode && !Utils::IsTimerRunning(m_attackDelayTimer));
}

CompanionBehaviour::Targets HumanCompanionBehaviour::SelectPossibleTargets()
{
    return m_zombieSelectOverride ? m_zombieSelectOverride(*GetObject()) : CompanionBehaviour::SelectPossibleTargets();
}

void HumanCompanionBehaviour::OnBeginAttacking()
{
    m_lastTarget = ZombieAttackTarget();
    if (m_isInConcentratedFireMode)
        UpdateVelocity();
}

bool HumanCompanionBehaviour::CheckIfKeepsTarget() const
{
    return m_isInConcentratedFireMode || CompanionBehaviour::CheckIfKeepsTarget();
}

bool HumanCompanionBehaviour::CheckIfMustAttack(const Vector3& targetPosition)
{
    if (IsAimingDone() && CompanionBehaviour::CheckIfMustAttack(targetPosition))
        return true;
    const float early = HumanCompanionBaseData().AimingOffset;
    if (early > -1.0f && Distance(Position(), targetPosition) < early + Data().AttackRadius)
        Aim(false);
    return false;
}

// Shots

void HumanCompanionBehaviour::OnStartAttackAnim(int)
{
    SetAnimationTrigger(TRIGGER_ATTACK);
    if (!m_isInConcentratedFireMode)
        m_targetAnimSpeed = 0.0f;
    if (const SceneObject* target = AttackTargetObject())
        AimFlashAt(target->Transform().Position());
    PlayAttackAudio();
    OnAttack.Raise();
}

void HumanCompanionBehaviour::KillZombie(ZombieBehaviour*, int)
{
    constexpr float Interval = 0.1f; // seconds
    const int shots = HumanCompanionBaseData().m_shotsToKill;
    for (int shot = 0; shot < shots; ++shot)
        StartRoutine(Shoot(AttackTargetObject(), static_cast<float>(shot) * Interval));
}

engine::Routine HumanCompanionBehaviour::Shoot(engine::Ref<SceneObject> target, float delay)
{
    co_await engine::Seconds(delay);
    m_weaponBehaviour->CurrentTargets.clear();
    if (target && target->ActiveInHierarchy()) // it may have been left behind since
        m_weaponBehaviour->CurrentTargets = {target};
    if (m_weaponBehaviour->FireWeapon() && m_muzzleFlashEffect)
        m_muzzleFlashEffect->PlayParticleEffect();
}

void HumanCompanionBehaviour::UpdateAttackingZombie()
{
    Aim(!m_isInConcentratedFireMode);
    UpdateVelocity();
    RestartRunning();
}

void HumanCompanionBehaviour::AimFlashAt(const Vector3& target) const
{
    if (m_muzzleFlashEffect)
        m_muzzleFlashEffect->CurrentTarget = target;
}

void HumanCompanionBehaviour::PlayAttackAudio() const
{
    constexpr int Variants = 3;
    Audio::PlaySoundEventWithIndex(Audio::AudioEventString{GetAudioEventString(Audio::SoldierAttack)},
                                   RNGUtils::Next(Variants), GetObject());
}

void HumanCompanionBehaviour::ThrowGrenade(const Vector3& additionalForce)
{
    GameContext::Instance()->GrenadeAttack->SpawnGrenadeThrow(*m_grenadeAttach, additionalForce);
}

// Fire together with others

void HumanCompanionBehaviour::SetConcentratedFireMode(bool concentrated)
{
    if (concentrated != m_isInConcentratedFireMode)
    {
        Aim(!concentrated);
        m_isInConcentratedFireMode = concentrated;
    }
    if (State() == CompanionState::StayBack)
        SetState(CompanionState::Running);
}

void HumanCompanionBehaviour::OnUpdateRunning()
{
    if (m_isInConcentratedFireMode)
    {
        Aim(false);
        if (!Utils::IsTimerRunning(m_burstFireDelay) && IsAimingDone())
            FireBurst();
    }
    CompanionBehaviour::OnUpdateRunning();
}

void HumanCompanionBehaviour::FireBurst()
{
    const Vector3& aim = Squad()->GetRandomAimingPoint();
    Transform().SetRotation(engine::Quaternion::LookRotation(aim - Position()));
    SetAnimationTrigger(TRIGGER_ATTACK);
    PlayAttackAudio();
    m_burstFireDelay = m_burstFireDelayLength;
    AimFlashAt(aim);
}

// Saves at the last moment

void HumanCompanionBehaviour::ChangeWeaponForTakeDown(int takeDownIndex) const
{
    ShowWeapon(HumanDefinition().m_takeDownWeapons.WeaponIndexFromAnim(takeDownIndex));
}

void HumanCompanionBehaviour::TriggerTakeDownAnims(engine::Animator* unarmedAnimator, engine::Animator* cameraAnimator,
                                                   int animIndex)
{
    CompanionBehaviour::TriggerTakeDownAnims(unarmedAnimator, cameraAnimator, animIndex);
    for (engine::Animator* ofPlayer : {unarmedAnimator, cameraAnimator})
        if (ofPlayer)
            ofPlayer->SetInt(PARAM_SOLDIER_TAKE_DOWN_INDEX, animIndex);
    Animator()->SetBool(PARAM_STRUGGLING, false);
    ChangeWeaponForTakeDown(animIndex);
    Animator()->SetInt(PARAM_TAKE_DOWN_INDEX, animIndex);
}

void HumanCompanionBehaviour::EndLastChanceAttacking()
{
    SetAnimationTrigger(TRIGGER_RESET, true);
    m_characterController->SetEnabled(true);
    ShowWeapon(m_equippedWeaponIndex);
    Respawn();
    RestartRunning();

    const auto game = GameContext::Instance();
    PlayerProfile& profile = *game->PlayerProfile;
    if (profile.GetCurrentGameMode() != GameMode::Event)
        return;
    profile.IncrementValue(ExtensionMethods::EventSquadSavesThisJourneyKey(game->SurvivalEventManager->ActiveTrack()),
                           1, IncrementContext::NotRelevant);
    profile.Flush();
}

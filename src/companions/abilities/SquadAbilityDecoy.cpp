/*
 * Uses a companion as a lure. Apply takes it over, makes it the target of all zombies through
 * GlobalTargetOverride and remembers those in a box around it. CoWaitToStop then leads it through
 * run, halt, roar and return, while SlowZombies brakes the remembered ones frame by frame. Before
 * each stage the routine asks whether the companion still obeys this ability; if not, that stage
 * is skipped, but the slowing and the final tidying go on.
 */
#include "companions/abilities/SquadAbilityDecoy.h"

#include "companions/abilities/AbilityActors.h"
#include "companions/abilities/SquadAbilityCharge.h"
#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

void SquadAbilityDataDecoy::Describe(engine::TypeBuilder<SquadAbilityDataDecoy>& type)
{
    type.Field("m_zombieDeceleration", &SquadAbilityDataDecoy::m_zombieDeceleration)
        .Field("m_zombieSelectionBoxWidth", &SquadAbilityDataDecoy::m_zombieSelectionBoxWidth)
        .Field("m_zombieSelectionBoxEnd", &SquadAbilityDataDecoy::m_zombieSelectionBoxEnd)
        .Field("m_zombieSelectionBoxStart", &SquadAbilityDataDecoy::m_zombieSelectionBoxStart)
        .Field("m_delayBeforeRunning", &SquadAbilityDataDecoy::m_delayBeforeRunning)
        .Field("m_respawnAfterAnimating", &SquadAbilityDataDecoy::m_respawnAfterAnimating)
        .Field("m_mark", &SquadAbilityDataDecoy::m_mark);
}

OwnedAbility SquadAbilityDataDecoy::Create()
{
    return MakeAbility<SquadAbilityDecoy>(*this);
}

CompanionBehaviour* SquadAbilityDecoy::FindActor()
{
    return AbilityActors::OfPlayerOrFirstMember<CompanionBehaviour>();
}

float SquadAbilityDecoy::CooldownAfterUse() const
{
    // m_companion is null until the first Apply, and the plain cooldown holds until then.
    // Afterwards the reduction is taken off as an amount, not a share: 30 less 5 gives 25.
    return SquadAbility::CooldownAfterUse() - (m_companion ? m_companion->AbilityCooldownReduction() : 0.0f);
}

float SquadAbilityDecoy::Duration() const
{
    return SquadAbility::Duration() + (m_companion ? m_companion->AbilityDurationIncrease() : 0.0f);
}

bool SquadAbilityDecoy::CanApply() const
{
    return AbilityActors::CanBeCalled(FindActor());
}

void SquadAbilityDecoy::Apply()
{
    constexpr float Height = 20.0f;
    ZombieManager& zombies = *GameContext::Instance()->ZombieManager;
    m_companion = FindActor();
    AbilityActors::TakeOver(*m_companion, *this);
    // Kept for CoWaitToStop, which gives the animator this value back when the companion is
    // released.
    m_companionInitialSpeed = m_companion->Animator()->GetFloat(CompanionBehaviour::PARAM_SPEED);
    zombies.GlobalTargetOverride = m_companion->GetObject();
    m_lured.Clear();
    // The start is negative by default, so the box reaches from 100 metres behind the companion to
    // 100 ahead, along the way it faces.
    for (const auto& object : zombies.GetZombiesInBox(
             m_companion->Transform().Position(), engine::Quaternion::LookRotation(m_companion->Transform().Forward()),
             Data().m_zombieSelectionBoxWidth, Data().m_zombieSelectionBoxEnd, Data().m_zombieSelectionBoxStart, Height,
             0.0f, true))
        if (auto* zombie = object->GetComponent<ZombieBehaviour>())
        {
            m_lured.Add(*zombie);
            zombie->NoticePlayer();
        }
    m_companion->PlaySpecialAudio();
}

void SquadAbilityDecoy::SlowZombies()
{
    // Has to come first, because the loop uses each zombie without testing it.
    m_lured.ForgetTheLost();
    for (const ZombieMarks::Marked& lured : m_lured.All())
    {
        // With a deceleration of 5, a frame of 0.1 seconds takes a zombie from 3 to 2.5, and after
        // 0.6 seconds it stands. The lower limit keeps it from going backwards.
        lured.zombie->SetSpeed(
            std::max(lured.zombie->Speed() - Data().m_zombieDeceleration * engine::Time::Delta(), 0.0f));
        if (lured.zombie->State() == ZombieState::IDLE) // the others see to it themselves
            lured.zombie->FollowSpeed();
    }
}

engine::Routine SquadAbilityDecoy::SlowZombiesUntil(float end)
{
    while (TimeSinceUse() < end)
    {
        SlowZombies();
        co_await engine::NextFrame();
    }
}

engine::Routine SquadAbilityDecoy::CoWaitToStop()
{
    constexpr float InView = 20.0f; // metres ahead of the player
    // Done before the first step, so that a charge still under way does not move the same
    // companion as well.
    SquadAbilityCharge::StopFor(*m_companion);
    const auto obeys = [this] { return AbilityActors::Obeys(m_companion.get(), *this); };
    // The run ends at the time limit, or sooner when RunAhead returns false.
    while (obeys() && TimeSinceUse() < Data().m_delayBeforeRunning && AbilityActors::RunAhead(*m_companion, InView))
    {
        SlowZombies();
        co_await engine::NextFrame();
    }
    if (obeys())
    {
        AbilityActors::Halt(*m_companion, *this);
        m_companion->Animator()->SetTrigger("Roar");
    }
    // The same delay counts a second time, from now on: if the run was over after 1.2 seconds, the
    // companion calls until 3.2 with the default of 2.
    co_await SlowZombiesUntil(TimeSinceUse() + Data().m_delayBeforeRunning);
    if (obeys())
    {
        m_companion->SetEnabled(true);
        m_companion->Animator()->SetFloat(CompanionBehaviour::PARAM_SPEED, m_companionInitialSpeed);
        if (Data().m_respawnAfterAnimating)
            m_companion->Respawn();
    }
    // Fills up what is left of the duration. If that has already passed, the loop inside does not
    // run at all.
    co_await SlowZombiesUntil(Duration());
    Finish();
    if (ZombieManager* zombies = GameContext::Instance()->ZombieManager.get())
        zombies->GlobalTargetOverride = nullptr;
    // Frames have passed since the last clearing, and the loop below uses the zombies untested
    // again.
    m_lured.ForgetTheLost();
    for (const ZombieMarks::Marked& lured : m_lured.All())
        lured.zombie->SetSpeed(0.0f);
    m_lured.Clear();
}

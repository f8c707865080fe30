/*
 * Swaps the zombies that spawn for a while, at the call of the squad's leader. Init finds the
 * leader once the squad is complete; Apply swaps the spawns, and CoWaitToStop brings the leader
 * into view, lets it call and waits. OnFinished undoes the swap and starts the cooldown. The marks
 * over slow zombies outlast that in the base kind, whose routine goes on until none is left. The
 * leader may be lost to another ability at any wait, so HasLeader is asked again after each run.
 */
#include "companions/abilities/SquadAbilityAdjustZombieSpawns.h"

#include "companions/abilities/AbilityActors.h"
#include "companions/abilities/SquadAbilityCharge.h"
#include "companions/behaviour/SquadLeaderCompanionBehaviour.h"
#include "content/spawning/ZombieSpawnSection.h"
#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameModeManager.h"
#include "utils/scene/SceneExtensions.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

void SquadAbilityAdjustZombieSpawnsData::Describe(engine::TypeBuilder<SquadAbilityAdjustZombieSpawnsData>& type)
{
    type.Field("m_zombieSpawnSection", &SquadAbilityAdjustZombieSpawnsData::m_zombieSpawnSection)
        .Field("m_VFXObjectName", &SquadAbilityAdjustZombieSpawnsData::m_VFXObjectName)
        .Field("m_trigger", &SquadAbilityAdjustZombieSpawnsData::m_trigger)
        .Field("m_minRemainingDistance", &SquadAbilityAdjustZombieSpawnsData::m_minRemainingDistance)
        .Field("m_mark", &SquadAbilityAdjustZombieSpawnsData::m_mark);
}

OwnedAbility SquadAbilityAdjustZombieSpawnsData::Create()
{
    return MakeAbility<SquadAbilityAdjustZombieSpawns>(*this);
}

OwnedAbility SquadAbilityAdjustZombieSpawnsVariantData::Create()
{
    return MakeAbility<SquadAbilityAdjustZombieSpawnsVariant>(*this);
}

SquadAbilityAdjustZombieSpawns::SquadAbilityAdjustZombieSpawns(SquadAbilityAdjustZombieSpawnsData& data)
    : SquadAbility(data), m_slow(data.m_mark)
{
    // Abilities are there before the members, so the leader cannot be looked up yet.
    World().OnSquadInitialized.Add(this, &SquadAbilityAdjustZombieSpawns::Init);
}

void SquadAbilityAdjustZombieSpawns::Init()
{
    World().OnSquadInitialized.Remove(this, &SquadAbilityAdjustZombieSpawns::Init);
    m_squadLeader = AbilityActors::OfPlayerOrSquad<SquadLeaderCompanionBehaviour>();
    // Without a name m_vfxObj stays null, and ShowEffect does nothing.
    if (m_squadLeader && !Data().m_VFXObjectName.empty())
        m_vfxObj = ExtensionMethods::FindInChildren(*m_squadLeader->GetObject(), Data().m_VFXObjectName);
}

float SquadAbilityAdjustZombieSpawns::CooldownAfterUse() const
{
    // A cooldown of 30 and a reduction of 5 give 25; without a leader it stays 30.
    return SquadAbility::CooldownAfterUse() - (m_squadLeader ? m_squadLeader->AbilityCooldownReduction() : 0.0f);
}

float SquadAbilityAdjustZombieSpawns::Duration() const
{
    return SquadAbility::Duration() + (m_squadLeader ? m_squadLeader->AbilityDurationIncrease() : 0.0f);
}

bool SquadAbilityAdjustZombieSpawns::SwapSpawns()
{
    const auto game = GameContext::Instance();
    const float needed = Data().m_minRemainingDistance;
    // Zero or less, as by default, turns the check off. If 300 metres are needed and 200 are left,
    // nothing is changed.
    if (needed > 0.0f && needed > game->GameModeManager->GetRemainingRunDistance())
        return false;
    ZombieSpawnDefinition::TempOverride = Data().m_zombieSpawnSection;
    game->ZombieManager->ResetNextZombieTimer();
    if (Data().m_mark.IsValid())
        ZombieManager::OnZombieSpawned.Add(this, &SquadAbilityAdjustZombieSpawns::OnZombieSpawned);
    return true;
}

/// Marks only those who are as slow as the howl makes them: some come as fast as ever.
void SquadAbilityAdjustZombieSpawns::OnZombieSpawned(ZombieBehaviour& zombie)
{
    // With an override of 2, a zombie at 1.5 gets a mark; one at 4 does not, nor one at 0.
    const bool isSlow = zombie.Speed() > 0.0f && zombie.Speed() <= Data().m_zombieSpawnSection->m_speedMaxOverride;
    if (isSlow && zombie.State() == ZombieState::IDLE)
        m_slow.Add(zombie);
}

void SquadAbilityAdjustZombieSpawns::UpdateMarks()
{
    // The lost go first, because the test below reads the speed of each zombie that is left.
    m_slow.ForgetTheLost();
    m_slow.Forget([this](const ZombieMarks::Marked& marked) {
        return marked.zombie->Speed() > Data().m_zombieSpawnSection->m_speedMaxOverride;
    });
}

bool SquadAbilityAdjustZombieSpawns::HasLeader() const
{
    return AbilityActors::Obeys(m_squadLeader.get(), *this);
}

engine::Routine SquadAbilityAdjustZombieSpawns::RunAhead(float distance)
{
    constexpr float LongestRun = 2.5f; // seconds
    // The step itself comes last, so that the leader does not move once another condition has
    // ended the run. At 19 metres per second, 2.5 seconds allow for about 47 metres.
    while (HasLeader() && TimeSinceUse() < LongestRun && !m_squadLeader->IsInDropBackZone() &&
           AbilityActors::RunAhead(*m_squadLeader, distance))
        co_await engine::NextFrame();
}

engine::Routine SquadAbilityAdjustZombieSpawns::ComeIntoView()
{
    constexpr float Seen = 3.0f, Ahead = 6.0f; // metres ahead of the player
    // With the player at 100, a leader at 103 calls from where it is; one at 101 runs until it is
    // 6 metres ahead.
    if (m_squadLeader->Transform().Position().z >= PlayerPosition().z + Seen)
        co_return;
    AbilityActors::TakeOver(*m_squadLeader, *this);
    co_await RunAhead(Ahead);
    // Another ability may have taken it over during the run, and then decides about its behaviour.
    if (HasLeader())
        m_squadLeader->SetEnabled(true);
}

void SquadAbilityAdjustZombieSpawns::LetLeaderCall() const
{
    ShowEffect(true);
    m_squadLeader->Animator()->SetTrigger(Data().m_trigger);
    m_squadLeader->PlaySpecialAudio();
}

void SquadAbilityAdjustZombieSpawns::ShowEffect(bool show) const
{
    if (m_vfxObj)
        m_vfxObj->SetActive(show);
}

bool SquadAbilityAdjustZombieSpawns::CanApply() const
{
    // False without a leader too, which is why the routines can use it at their start without a
    // check.
    return AbilityActors::CanBeCalled(m_squadLeader.get());
}

void SquadAbilityAdjustZombieSpawns::Apply()
{
    // Kept for the routine: if too little of the run is left, the leader does not call, yet the
    // ability still runs its time and cools down.
    m_hasSwapped = SwapSpawns();
}

engine::Routine SquadAbilityAdjustZombieSpawns::CoWaitToStop()
{
    if (m_hasSwapped)
    {
        co_await ComeIntoView();
        if (m_squadLeader)
            LetLeaderCall();
    }
    // Counts from the trigger, so the leader's run is part of the duration.
    for (; TimeSinceUse() < Duration(); UpdateMarks())
        co_await engine::NextFrame();
    OnFinished();
    // No new marks are added by now. Those left go as their zombies speed up or are lost; the
    // limit is read from the data, so it still holds after the override is gone.
    for (; !m_slow.All().empty(); UpdateMarks())
        co_await engine::NextFrame();
}

void SquadAbilityAdjustZombieSpawns::OnFinished()
{
    ZombieSpawnDefinition::TempOverride = nullptr;
    ZombieManager::OnZombieSpawned.Remove(this, &SquadAbilityAdjustZombieSpawns::OnZombieSpawned);
    // After a full use, so that the duration does not eat into the cooldown.
    Finish();
    ShowEffect(false);
}

engine::Routine SquadAbilityAdjustZombieSpawnsVariant::CoWaitToStop()
{
    constexpr engine::NameHash Gait = CompanionBehaviour::PARAM_SPEED;
    constexpr float InView = 26.0f; // metres ahead of the player
    SquadAbilityCharge::StopFor(*m_squadLeader);
    AbilityActors::TakeOver(*m_squadLeader, *this);
    // Read before the run, to be put back when the leader returns to its own behaviour.
    const float gait = m_squadLeader->Animator()->GetFloat(Gait);
    co_await RunAhead(InView);
    if (HasLeader())
    {
        // Before the call: Halt clears the triggers for running and jumping, which would otherwise
        // take the leader out of its pose.
        AbilityActors::Halt(*m_squadLeader, *this);
        LetLeaderCall();
    }
    // The run ahead is taken off: of 10 seconds, 8 remain after a run of 2.
    co_await engine::Seconds(Duration() - TimeSinceUse());
    // A leader that is gone, or obeys another ability by now, is left alone; the spawns are
    // restored in either case.
    if (HasLeader())
    {
        m_squadLeader->SetEnabled(true);
        m_squadLeader->Animator()->SetFloat(Gait, gait);
        m_squadLeader->Respawn();
    }
    OnFinished();
}

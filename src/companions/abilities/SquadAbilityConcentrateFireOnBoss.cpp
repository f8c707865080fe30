/*
 * Lets the soldiers fire at a boss whose state updates are paused meanwhile. Trigger has the boss
 * comment on the attempt, whether it succeeds or not, and only then activates. Apply aims the
 * soldiers and pauses the boss; CoWaitToStop first keeps new attacks from starting, then waits for
 * the weapons and lifts the pause. Apply uses the boss without a test, so it may only run while
 * there is one.
 */
#include "companions/abilities/SquadAbilityConcentrateFireOnBoss.h"

#include "companions/CompanionWeaponBehaviour.h"
#include "companions/abilities/SquadSoldiers.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossFightAudio.h"
#include "zombies/boss/BossHealth.h"

#include <algorithm>

using engine::SceneObject;

void SquadAbilityDataConcentrateFireOnBoss::Describe(engine::TypeBuilder<SquadAbilityDataConcentrateFireOnBoss>& type)
{
    type.Field("m_maxDelayOnAttack", &SquadAbilityDataConcentrateFireOnBoss::m_maxDelayOnAttack);
}

OwnedAbility SquadAbilityDataConcentrateFireOnBoss::Create()
{
    return MakeAbility<SquadAbilityConcentrateFireOnBoss>(*this);
}

bool SquadAbilityConcentrateFireOnBoss::IsActivationBlocked() const
{
    const auto boss = Boss::Instance();
    return !boss || !boss->Health()->CanBeAttackedByCompanion();
}

bool SquadAbilityConcentrateFireOnBoss::Trigger()
{
    // An attempt before the ability is ready gets no answer from the boss.
    if (!IsReady())
        return false;
    // Asked once, so that what the boss says and what happens cannot differ.
    const bool blocked = IsActivationBlocked();
    if (const auto boss = Boss::Instance(); boss && boss->DialogueAudio())
        boss->DialogueAudio()->TriggerAudio(blocked ? BossFightAudio::BossFightAudioTrigger::FailedAbility
                                                    : BossFightAudio::BossFightAudioTrigger::SuccessfulAbility);
    if (blocked)
        return false;
    Activate();
    return true;
}

void SquadAbilityConcentrateFireOnBoss::Apply()
{
    constexpr float FromAnywhere = 10000.0f; // metres
    SquadSoldiers::GiveFireCommand();
    // The boss is looked up at each search and not captured, so that soldiers get an empty list
    // once it is gone.
    const auto findBoss = [](const SceneObject&) -> CompanionBehaviour::Targets {
        if (const auto boss = Boss::Instance())
            return {boss->GetObject()};
        return {};
    };
    for (HumanCompanionBehaviour* soldier : SquadSoldiers::Among(SquadMembers))
    {
        soldier->SetConcentratedFireMode(true);
        soldier->SetZombieSelectOverride(findBoss);
        soldier->SetAttackRadiusOverride(FromAnywhere);
        soldier->SetAttackDelays(0.0f, 0.0f);
        soldier->SetBurstFireDelay(Duration()); // between their attacks they only wait
    }
    Boss::Instance()->SetPausedStateUpdate(true);
}

bool SquadAbilityConcentrateFireOnBoss::AreCompanionsFiring() const
{
    // A weapon that cannot fire at the moment counts as still busy with its shot. Without soldiers
    // the answer is false and nothing holds up the end.
    return std::ranges::any_of(SquadSoldiers::Among(SquadMembers), [](const HumanCompanionBehaviour* soldier) {
        return !soldier->WeaponBehaviour()->CanFireWeapon();
    });
}

engine::Routine SquadAbilityConcentrateFireOnBoss::CoWaitToStop()
{
    const float lastShots = static_cast<const SquadAbilityDataConcentrateFireOnBoss&>(AbilityData()).m_maxDelayOnAttack;
    while (TimeSinceUse() <= lastShots)
        co_await engine::NextFrame();
    for (HumanCompanionBehaviour* soldier : SquadSoldiers::Among(SquadMembers))
        soldier->SetAttackRadiusOverride(0.0f); // finish, and begin no new one
    // Both conditions must be over: with a duration of 3 seconds and a weapon that is busy until
    // 3.4, the boss stays paused until 3.4.
    while (TimeSinceUse() <= Duration() || AreCompanionsFiring())
        co_await engine::NextFrame();
    Finish();
    SquadSoldiers::CeaseFire();
    // Looked up again, since many frames have passed since Apply and the boss may no longer exist.
    if (const auto boss = Boss::Instance())
        boss->SetPausedStateUpdate(false);
}

/*
 * Lets an animal of the squad charge by itself. Once the squad is ready, a routine on the world
 * waits until the ability may be used, draws a running animal and looks along the road, towards
 * greater z, for slow zombies. FindLine leaves the end of their line in m_targetPos; the charge
 * then moves the runner by its capsule while its own behaviour is switched off, and throws whoever
 * comes near. The runner has to be in m_selectedCompanion before Trigger, since CanApply refuses
 * without one. StopFor is the way in for other abilities that need the run to end early.
 */
#include "companions/abilities/SquadAbilityCharge.h"

#include "base/Sort.h"
#include "companions/abilities/AbilityActors.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "companions/behaviour/SquadLeaderCompanionBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "player/dying/PlayerLastChance.h"
#include "presentation/sound/Audio.h"
#include "utils/collections/ListUtils.h"
#include "weapons/damage/ImpactForce.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

using engine::Vector3;

namespace
{

constexpr float RunOut = 6.0f; // metres beyond the last zombie

float ZOf(const ZombieBehaviour& zombie)
{
    return zombie.Transform().Position().z;
}

} // namespace

void SquadAbilityDataCharge::Describe(engine::TypeBuilder<SquadAbilityDataCharge>& type)
{
    type.Field("m_collisionCheckCooldown", &SquadAbilityDataCharge::m_collisionCheckCooldown)
        .Field("m_lookAheadDistance", &SquadAbilityDataCharge::m_lookAheadDistance)
        .Field("m_targetSearchSphereRadius", &SquadAbilityDataCharge::m_targetSearchSphereRadius)
        .Field("m_minEnemyCount", &SquadAbilityDataCharge::m_minEnemyCount)
        .Field("m_maxZombieSpeed", &SquadAbilityDataCharge::m_maxZombieSpeed)
        .Field("m_maxDistanceBetweenTargets", &SquadAbilityDataCharge::m_maxDistanceBetweenTargets)
        .Field("m_animationTriggerName", &SquadAbilityDataCharge::m_animationTriggerName);
}

OwnedAbility SquadAbilityDataCharge::Create()
{
    return MakeAbility<SquadAbilityCharge>(*this);
}

SquadAbilityCharge::SquadAbilityCharge(SquadAbilityDataCharge& data) : SquadAbility(data)
{
    World().OnSquadInitialized.Add(this, &SquadAbilityCharge::OnSquadInitialized);
}

void SquadAbilityCharge::OnSquadInitialized()
{
    // Removed on the first call, so that a second raise cannot start another waiting routine
    // beside this one.
    World().OnSquadInitialized.Remove(this, &SquadAbilityCharge::OnSquadInitialized);
    // With m_companion set, any CompanionBehaviour found will do; otherwise it must be a
    // SquadLeaderCompanionBehaviour. If none is found, CoWaitToTrigger ends at its first test and
    // nobody ever charges by itself.
    if (World().m_companion)
        m_squadLeader = AbilityActors::OfPlayer<CompanionBehaviour>();
    else
        m_squadLeader = AbilityActors::OfPlayerOrSquad<SquadLeaderCompanionBehaviour>();
    World().StartRoutine(CoWaitToTrigger()); // the leader may not run yet
}

// Waiting for a crowd

engine::Routine SquadAbilityCharge::CoWaitToTrigger()
{
    while (m_squadLeader)
    {
        while (!IsReady())
            co_await engine::NextFrame();
        // Copied once, when the ability is first ready, and not refreshed later; that is why
        // ChooseRunner tests each entry for null.
        if (m_group.empty())
        {
            m_group = SquadMembers;
            // Where SquadMembers already holds the leader, this is its second entry: with two
            // other animals fit to run it fills two of four places in the draw.
            m_group.push_back(m_squadLeader);
        }
        // This wait comes before the runner is chosen. From there to Trigger no frame passes, so
        // the line is measured from where the runner starts.
        while (GameContext::Instance()->PlayerLastChance->IsShanking() ||
               GameContext::Instance()->PlayerLastChance->NonShankSave())
            co_await engine::NextFrame();

        CompanionBehaviour* runner = ChooseRunner();
        // A failed look costs a pause, one second by default, instead of a box search in each
        // frame. The next round draws again, so another animal may be tried.
        if (!runner || !FindLine(*runner))
        {
            co_await engine::Seconds(Data().m_collisionCheckCooldown);
            continue;
        }
        m_selectedCompanion = runner;
        Trigger();
        co_await engine::NextFrame(); // without a cooldown it is ready again at once
    }
}

CompanionBehaviour* SquadAbilityCharge::ChooseRunner() const
{
    std::vector<CompanionBehaviour*> runners;
    // A companion that is switched off, as a charge does with its own runner, drops out here.
    // Humans are told apart by their type and do not run.
    for (const auto& member : m_group)
        if (member && member->ActiveAndEnabled() && member->IsRunning() && !member->IsDodging() &&
            !dynamic_cast<const HumanCompanionBehaviour*>(member.get()))
            runners.push_back(member.get());
    return ListUtils::RandomItem(runners);
}

// The box is not turned, so its length lies along z and is split evenly around the centre: a
// length of 10 reaches from 5 metres before it to 5 behind. A zombie at exactly m_maxZombieSpeed
// is already too fast. FindLine relies on the order by z when it takes the front as the nearest
// and the back as the farthest.
SquadAbilityCharge::Zombies SquadAbilityCharge::SlowZombiesInBox(const Vector3& centre, float length) const
{
    constexpr float Width = 2.0f;
    constexpr float Height = 4.0f;
    Zombies slow;
    for (const auto& object : GameContext::Instance()->ZombieManager->GetZombiesInBox(
             centre, engine::Quaternion::Identity(), Width, length / 2.0f, -length / 2.0f, Height, Width, true))
        if (auto* zombie = object->GetComponent<ZombieBehaviour>(); zombie && zombie->Speed() < Data().m_maxZombieSpeed)
            slow.push_back(zombie);
    base::StableSort(slow, [](const auto* a, const auto* b) { return ZOf(*a) < ZOf(*b); });
    return slow;
}

bool SquadAbilityCharge::FindLine(const CompanionBehaviour& runner)
{
    const float lookAhead = Data().m_lookAheadDistance;
    // The centre lies half the distance ahead, so that the box begins at the runner: with 10
    // metres it is centred on 5 and covers 0 to 10.
    const Zombies targets =
        SlowZombiesInBox(runner.Transform().Position() + Vector3::Forward() * (lookAhead / 2.0f), lookAhead);
    // The count is of all slow zombies in the box, not only of those in the unbroken line. The
    // test for an empty list stands apart because front() is read next, even if m_minEnemyCount is
    // 0.
    if (targets.empty() || ListUtils::CountOf(targets) < Data().m_minEnemyCount)
        return false;

    const float gap = Data().m_maxDistanceBetweenTargets;
    const ZombieBehaviour* last = targets.front();
    // Follows the line until the first gap that is too wide. With a gap of 0.5 and zombies at z
    // 3.0, 3.4, 3.8 and 5.0 it ends at 3.8, because 1.2 is more than 0.5.
    for (const ZombieBehaviour* zombie : targets)
    {
        if (ZOf(*zombie) - ZOf(*last) > gap)
            break;
        last = zombie;
    }
    // Each further box is one gap long and centred one gap beyond the last zombie: from z 9.8 with
    // a gap of 0.5 it covers 10.05 to 10.55. A gap of 0 would leave the box centred on that same
    // zombie, and the search might find it again without end.
    if (last == targets.back() && gap > 0.0f) // it may go on beyond what was looked at
        while (true)
        {
            const Zombies more = SlowZombiesInBox(last->Transform().Position() + Vector3::Forward() * gap, gap);
            if (more.empty())
                break;
            last = more.back();
        }
    m_targetPos = last->Transform().Position();
    return true;
}

// The charge

void SquadAbilityCharge::Apply()
{
    m_selectedCompanion->SetEnabled(false);
    // The handle is kept because ForceStop needs it, both to see whether the run is still on and
    // to stop it.
    m_executionCoroutine = m_selectedCompanion->StartRoutine(CoExecuteCharge());
}

engine::Routine SquadAbilityCharge::CoExecuteCharge()
{
    constexpr float Speed = 15.0f;   // metres per second
    constexpr float Headway = 0.25f; // of its steps: less, and something bars the way
    m_selectedCompanion->Animator()->SetTrigger(Data().m_animationTriggerName);
    Audio::PlaySoundEvent(m_selectedCompanion->GetAudioEventString(Audio::CompanionSpecialKill),
                          m_selectedCompanion->GetObject());
    // Only z decides the end: with the last zombie at z 40 the run is over at 46. m_targetPos
    // stays as FindLine left it, even if that zombie moves meanwhile.
    while (m_selectedCompanion->Transform().Position().z < m_targetPos.z + RunOut)
    {
        const Vector3 place = m_selectedCompanion->Transform().Position();
        // Worked out anew in each frame, so a runner pushed sideways turns back towards the end
        // point.
        const Vector3 ahead = (m_targetPos + Vector3::Forward() * RunOut - place).Normalised();
        const float step = Speed * engine::Time::Delta();
        m_selectedCompanion->GetComponent<engine::CharacterCapsule>()->Move(ahead * step);
        ThrowZombiesAround(place);
        // At 60 frames a second a step is 0.25 metres, and less than 0.0625 of real progress ends
        // the run. The comparison is strict, so a frame with a time step of 0 does not count as
        // blocked.
        if (Distance(m_selectedCompanion->Transform().Position(), place) < Headway * step)
            break;
        co_await engine::NextFrame();
    }
    m_selectedCompanion->SetEnabled(true);
}

void SquadAbilityCharge::ThrowZombiesAround(const Vector3& place) const
{
    const auto game = GameContext::Instance();
    const auto around = game->ZombieManager->GetZombiesInSphere(place, Data().m_targetSearchSphereRadius, false);
    if (around.empty())
        return;
    std::vector<engine::Ref<engine::SceneObject>> thrown;
    // Zombies that hold the player, or cannot be interacted with, are passed over and stay where
    // they are.
    for (const auto& object : around)
        if (auto* zombie = object->GetComponent<ZombieBehaviour>();
            zombie && zombie->CanInteractWith() && !zombie->HoldsPlayer())
        {
            zombie->Explode(ImpactForce::LargeImpact, false, true);
            game->ZombieManager->MoveZombieToDeadList(*object); // nobody aims at it any more
            thrown.push_back(object);
        }
    // One sound for all that were thrown in this frame, however many there are.
    if (!thrown.empty())
        Audio::PlaySoundEvent(m_selectedCompanion->GetAudioEventString(Audio::CompanionSpecialKillHit),
                              m_selectedCompanion->GetObject());
    game->ZombieDamage->OnZombiesExploded.Raise(thrown, ZombieDamage::DamageSource::COMPANION, nullptr);
}

void SquadAbilityCharge::StopFor(const CompanionBehaviour& actor)
{
    for (const OwnedAbility& ability : AbilityActors::LevelSquad()->Abilities)
        if (auto* charge = dynamic_cast<SquadAbilityCharge*>(ability.get()))
            charge->ForceStop(actor);
}

void SquadAbilityCharge::ForceStop(const CompanionBehaviour& actor)
{
    // m_selectedCompanion is still set after a charge, so only the handle tells whether there is
    // something to stop.
    if (!m_selectedCompanion || !m_executionCoroutine.Running())
        return;
    // A stopped routine does not reach its last line, so the runner has to be switched on again
    // here.
    m_selectedCompanion->StopRoutine(m_executionCoroutine);
    if (m_selectedCompanion != &actor)
        m_selectedCompanion->SetEnabled(true);
}

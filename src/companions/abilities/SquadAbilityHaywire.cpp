/*
 * Sends the roaming companion dashing across the road and killing zombies until the ability's time
 * is up or a cutscene starts. The companion is looked up once the squad is ready, and its skill
 * values shorten the cooldown and lengthen the run. CoWaitToStop drives it all: it takes the
 * companion over, runs it out of the picture, then repeats CoDash when FindTarget has a zombie and
 * CoCross when it has none. Both passes move by Run, one step a frame, and leave the companion
 * outside the picture, from where the next pass takes its side.
 */
#include "companions/abilities/SquadAbilityHaywire.h"

#include "companions/abilities/AbilityActors.h"
#include "companions/behaviour/FreeRoamingCompanionBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "engine/maths/Numbers.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/sound/Audio.h"
#include "utils/collections/ListUtils.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <cmath>
#include <limits>

using engine::SceneObject;
using engine::Vector3;

namespace
{

bool IsPlayingCutscene()
{
    return GameContext::Instance()->CutsceneManager->IsPlayingCutscene();
}

/// On which side of the other one somebody is.
float SideOf(const Vector3& subject, const Vector3& other)
{
    return subject.x - other.x >= 0.0f ? 1.0f : -1.0f;
}

} // namespace

void SquadAbilityDataHaywire::Describe(engine::TypeBuilder<SquadAbilityDataHaywire>& type)
{
    type.Field("m_velocity", &SquadAbilityDataHaywire::m_velocity)
        .Field("m_animatorSpeed", &SquadAbilityDataHaywire::m_animatorSpeed)
        .Field("m_heightChange", &SquadAbilityDataHaywire::m_heightChange)
        .Field("m_attackBoxCenter", &SquadAbilityDataHaywire::m_attackBoxCenter)
        .Field("m_attackBoxSize", &SquadAbilityDataHaywire::m_attackBoxSize)
        .Field("m_offscreenTime", &SquadAbilityDataHaywire::m_offscreenTime)
        .Field("m_deathAnimationName", &SquadAbilityDataHaywire::m_deathAnimationName);
}

OwnedAbility SquadAbilityDataHaywire::Create()
{
    return MakeAbility<SquadAbilityHaywire>(*this);
}

SquadAbilityHaywire::SquadAbilityHaywire(SquadAbilityDataHaywire& data) : SquadAbility(data)
{
    World().OnSquadInitialized.Add(this, &SquadAbilityHaywire::OnSquadInitialized);
}

// Unsubscribes first, so the search is made for the first announcement only.
void SquadAbilityHaywire::OnSquadInitialized()
{
    World().OnSquadInitialized.Remove(this, &SquadAbilityHaywire::OnSquadInitialized);
    FindCompanion();
}

// The player's own companion goes before the first fitting member of the level's squad. If neither
// exists, m_companion stays null, and the cooldown and duration fall back to their base values.
void SquadAbilityHaywire::FindCompanion()
{
    m_companion = AbilityActors::OfPlayer<FreeRoamingCompanionBehaviour>();
    if (!m_companion && AbilityActors::LevelSquad())
        m_companion = AbilityActors::LevelSquad()->FirstMember<FreeRoamingCompanionBehaviour>();
    if (!m_companion)
        engine::Log::Error("Can't find a companion of type 'FreeRoamingCompanionBehaviour' for Haywire ability. Not "
                           "yet initialized?");
}

float SquadAbilityHaywire::CooldownAfterUse() const
{
    return SquadAbility::CooldownAfterUse() - (m_companion ? m_companion->SkillData.Value2 : 0.0f);
}

float SquadAbilityHaywire::Duration() const
{
    return SquadAbility::Duration() + (m_companion ? m_companion->SkillData.Value3 : 0.0f);
}

bool SquadAbilityHaywire::CanApply() const
{
    return AbilityActors::CanBeCalled(m_companion.get());
}

// Uses m_companion unchecked, so it relies on CanApply having accepted the companion.
void SquadAbilityHaywire::Apply()
{
    m_companion->PlaySpecialAudio();
}

// The run

Vector3 SquadAbilityHaywire::Place() const
{
    return m_companion->Transform().Position();
}

// Half the picture's width at the companion's depth, plus its own length so that the tail is out
// too. With a 60 degree field of view and an aspect of 0.5, half the width grows by about 0.29 m
// per metre, so 20 m ahead of the player gives about 5.8 + 1 = 6.8 m. The result changes with the
// companion's z, so it has to stand at the right depth before this is asked.
float SquadAbilityHaywire::GetOffscreenXDistance() const
{
    constexpr float Length = 1.0f; // metres, from its middle to its nose
    const engine::Camera& camera = *engine::Camera::Main();
    const float halfWidth =
        std::tan(camera.FieldOfView() * engine::DegreesToRadians / 2.0f) * camera.Aspect(); // a metre ahead
    return (Place().z - PlayerPosition().z) * halfWidth + Length;
}

bool SquadAbilityHaywire::IsOnScreen() const
{
    const float fromPlayer = Place().x - PlayerPosition().x;
    const float halfWidth = GetOffscreenXDistance();
    return -halfWidth < fromPlayer && fromPlayer < halfWidth;
}

// The step scales with frame time: 25 m/s over 0.02 s is 0.5 m. The capsule moves first; if
// anything kept it from the goal's x, it is set on the goal outright. The drop to the ground comes
// last, since either move may leave it at the wrong height.
void SquadAbilityHaywire::Run() const
{
    engine::Transform& place = m_companion->Transform();
    const Vector3 goal = place.Position() + place.Forward() * Data().m_velocity * engine::Time::Delta();
    m_companion->GetComponent<engine::CharacterCapsule>()->Move(goal - place.Position());
    if (std::abs(place.Position().x - goal.x) > 0.0f) // a house beside the road must not hold it for ever
        place.SetPosition(goal);
    place.SetPosition(AbilityActors::OnGround(place.Position(), 1.0f)); // kerbs lift it, and it would run on in the air
}

// Needs two steps because GetOffscreenXDistance reads the companion's current z. Without the
// first, the distance would be that of the depth it came from.
void SquadAbilityHaywire::WaitBeside(float side, const Vector3& beside) const
{
    engine::Transform& place = m_companion->Transform();
    place.SetPosition(beside); // the picture is the wider the farther ahead it is
    place.SetPosition({PlayerPosition().x + side * GetOffscreenXDistance(), beside.y, beside.z});
}

void SquadAbilityHaywire::FaceSide(float side) const
{
    m_companion->Transform().SetRotation(engine::Quaternion::LookRotation(Vector3::Right() * side));
}

// Shifts the model alone, so the position used for running and aiming stays on the ground. The
// change adds to the present height, hence a second call with the opposite sign must undo it.
void SquadAbilityHaywire::SetHeight(float change) const
{
    engine::Transform& model = m_companion->ModelNode()->Transform();
    model.SetLocalPosition(model.LocalPosition() + Vector3::Up() * change);
}

engine::Routine SquadAbilityHaywire::CoWaitToStop()
{
    AbilityActors::TakeOver(*m_companion, *this);
    FaceSide(m_companion->Transform().Forward().x >= 0.0f ? 1.0f : -1.0f);
    m_companion->Animator()->SetFloat(CompanionBehaviour::PARAM_SPEED, Data().m_animatorSpeed);
    // Leaves in the direction it already faces, left or right, so that the change of height
    // happens outside the picture.
    while (IsOnScreen())
    {
        Run();
        co_await engine::NextFrame();
    }
    SetHeight(Data().m_heightChange);
    // Time and cutscene are looked at between passes, not within them. A dash begun just before
    // the end is still run to its finish, with its pause, so the hunt can outlast Duration.
    while (TimeSinceUse() < Duration() && !IsPlayingCutscene())
        if (SceneObject* target = FindTarget())
            co_await CoDash(target);
        else
            co_await CoCross();
    SetHeight(-Data().m_heightChange);
    if (IsPlayingCutscene())
    {
        m_companion->GetObject()->SetActive(false);
        co_return;
    }
    m_companion->SetEnabled(true);
    Finish();
}

// Shuffling before taking the first makes the choice random among the zombies in the box. The box
// moves with the player and reaches half its z size either way from its centre; its height is
// fixed, so the y of m_attackBoxSize has no effect. Null makes CoWaitToStop choose CoCross.
SceneObject* SquadAbilityHaywire::FindTarget() const
{
    constexpr float Height = 4.0f;
    const Vector3& size = Data().m_attackBoxSize;
    auto zombies = GameContext::Instance()->ZombieManager->GetZombiesInBox(
        PlayerPosition() + Data().m_attackBoxCenter, engine::Quaternion::Identity(), size.x, size.z / 2.0f,
        -size.z / 2.0f, Height, size.x, true);
    ListUtils::Shuffle(zombies);
    return ListUtils::First(zombies).get();
}

/// From beyond the picture through the zombie, and out on the other side.
engine::Routine SquadAbilityHaywire::CoDash(engine::Ref<SceneObject> target)
{
    const Vector3 zombie = target->Transform().Position();
    // The companion starts from the side it is already on: at x 8 with the zombie at 2, side is 1
    // and it runs left.
    const float side = SideOf(Place(), zombie);
    // Lines up with a point one unit in front of the zombie, along the way the zombie faces,
    // rather than with the zombie itself.
    WaitBeside(side, {zombie.x, zombie.y, (zombie + target->Transform().Forward()).z});
    m_companion->Transform().SetRotation(engine::Quaternion::LookRotation(zombie - Place()));
    // The target may be gone after any frame, so it is tested anew before its position is read.
    // Passing is judged by x alone; the heading stays as set at the start, even if the zombie
    // walks on.
    while (target &&
           (side > 0.0f ? Place().x > target->Transform().Position().x : Place().x <= target->Transform().Position().x))
    {
        Run();
        co_await engine::NextFrame();
    }
    if (target)
        KillTarget(*target);
    Audio::PlaySoundEvent(m_companion->GetAudioEventString(Audio::CompanionSpecialKill), m_companion->GetObject());
    while (IsOnScreen())
    {
        Run();
        co_await engine::NextFrame();
    }
    co_await engine::Seconds(Data().m_offscreenTime);
}

/// Past an empty road, to look elsewhere.
engine::Routine SquadAbilityHaywire::CoCross()
{
    // Starting right of the player, it runs left until it is a full offscreen distance to the
    // left, and the other way round. The player's position is read each frame, because the player
    // may move meanwhile.
    const float side = SideOf(Place(), PlayerPosition());
    FaceSide(-side);
    while (side > 0.0f ? Place().x > PlayerPosition().x - GetOffscreenXDistance()
                       : Place().x <= PlayerPosition().x + GetOffscreenXDistance())
    {
        Run();
        co_await engine::NextFrame();
    }
    co_await engine::Seconds(Data().m_offscreenTime);
    const float depth = Data().m_attackBoxSize.z;
    // Read after the pause, so that the new place fits where the player is by then. With a box
    // centre 15 m ahead and a depth of 20 m, the companion waits 5 to 25 m ahead, on the side it
    // ran out to.
    const Vector3 player = PlayerPosition();
    WaitBeside(-side, {player.x, player.y,
                       player.z + Data().m_attackBoxCenter.z + RNGUtils::Range(-depth / 2.0f, depth / 2.0f)});
}

void SquadAbilityHaywire::KillTarget(SceneObject& target) const
{
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    // Somebody else was quicker, and a waypoint would bring it back to life; or it would let go of the player.
    if (!zombie || !zombie->CanInteractWith() || zombie->HoldsPlayer())
        return;
    const Vector3 place = target.Transform().Position();
    // The waypoint lies one metre away from the companion's side: with the zombie at x 3 and the
    // companion at 1, it is x 4. It is set before the damage, while the zombie still lives.
    if (zombie->Speed() > 0.0f) // it turns; one that lies would be on its feet at once
        zombie->SetWaypoint(place + Vector3::Right() * SideOf(place, Place()));
    if (zombie->BloodSplatterLocator() && m_companion->EffectsPool.HasData())
        m_companion->EffectsPool.PlayEffect(*zombie->BloodSplatterLocator(),
                                            ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
    DamageInfo damage;
    damage.damageAmount = std::numeric_limits<float>::infinity();
    damage.ignoreArmour = true;
    damage.deathAnimation = Data().m_deathAnimationName;
    ZombieDamage& death = *GameContext::Instance()->ZombieDamage;
    death.WeaponDamageZombie(target, damage);
    // The kill is credited to the companion only if the damage was marked fatal.
    if (damage.fatal)
        death.TriggerZombieKilledByCompanionEvents(target, *m_companion);
}

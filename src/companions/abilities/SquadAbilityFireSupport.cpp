/*
 * Kills a zombie near the player from time to time, without being asked. A routine on the world
 * draws a waiting time, waits until the ability is ready and triggers it, over and over, until the
 * player has come far enough along the run. Each Apply is one complete shot: it finds a target,
 * shows the effect, deals the damage and perhaps plays a quip. No real shooter exists;
 * m_imaginaryCompanion is a bare scene object that gives the effect its place and direction.
 */
#include "companions/abilities/SquadAbilityFireSupport.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/sound/Audio.h"
#include "utils/random/RNGUtils.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <limits>

using engine::SceneObject;
using engine::Vector3;

void SquadAbilityDataFireSupport::Describe(engine::TypeBuilder<SquadAbilityDataFireSupport>& type)
{
    type.Field("m_audioTriggerShot", &SquadAbilityDataFireSupport::m_audioTriggerShot)
        .Field("m_attackConeAngle", &SquadAbilityDataFireSupport::m_attackConeAngle)
        .Field("m_attackConeRange", &SquadAbilityDataFireSupport::m_attackConeRange)
        .Field("m_attackConeCenter", &SquadAbilityDataFireSupport::m_attackConeCenter)
        .Field("m_attackSourceOffset", &SquadAbilityDataFireSupport::m_attackSourceOffset)
        .Field("m_particleEffect", &SquadAbilityDataFireSupport::m_particleEffect)
        .Field("m_effectPool", &SquadAbilityDataFireSupport::m_effectPool)
        .Field("m_deathAnimation", &SquadAbilityDataFireSupport::m_deathAnimation)
        .Field("m_dismemberChance", &SquadAbilityDataFireSupport::m_dismemberChance)
        .Field("m_dismemberType", &SquadAbilityDataFireSupport::m_dismemberType)
        .Field("m_maxCooldown", &SquadAbilityDataFireSupport::m_maxCooldown)
        .Field("m_quipTrigger", &SquadAbilityDataFireSupport::m_quipTrigger)
        .Field("m_quipChance", &SquadAbilityDataFireSupport::m_quipChance)
        .Field("m_stopDistance", &SquadAbilityDataFireSupport::m_stopDistance);
}

OwnedAbility SquadAbilityDataFireSupport::Create()
{
    return MakeAbility<SquadAbilityFireSupport>(*this);
}

SquadAbilityFireSupport::SquadAbilityFireSupport(SquadAbilityDataFireSupport& data)
    : SquadAbility(data), m_imaginaryCompanion(SceneObject::Create("FireSupport", World().GetObject())),
      m_particleEffect(data.m_particleEffect)
{
    // The effect is optional. Without a valid resource the pool gets no prefab, and ShowShot asks
    // HasData before it plays anything.
    if (m_particleEffect.IsValid())
        m_effects.SetPoolPrefab(m_particleEffect.Load(true));
    // Number and time are handed over before Initialise, which sets the pool up.
    m_effects.SetNumEffectsInPool(data.m_effectPool.NumEffectsInPool());
    m_effects.SetEffectTime(data.m_effectPool.EffectTime());
    m_effects.Initialise(nullptr);
    World().OnSquadInitialized.Add(this, &SquadAbilityFireSupport::OnSquadInitialized);
}

SquadAbilityFireSupport::~SquadAbilityFireSupport()
{
    // The pool goes first, because its effects were made from the prefab that is unloaded next.
    m_effects.Cleanup();
    if (m_particleEffect.IsValid())
        m_particleEffect.Unload();
}

void SquadAbilityFireSupport::OnSquadInitialized()
{
    // Removed at once, so that a second raise cannot start another routine and double the shots.
    World().OnSquadInitialized.Remove(this, &SquadAbilityFireSupport::OnSquadInitialized);
    World().StartRoutine(CoWaitToTrigger());
}

bool SquadAbilityFireSupport::IsPlayerBeingSaved()
{
    const PlayerLastChance& struggle = *GameContext::Instance()->PlayerLastChance;
    return struggle.IsShanking() || struggle.NonShankSave();
}

engine::Routine SquadAbilityFireSupport::CoWaitToTrigger()
{
    const auto game = GameContext::Instance();
    const float end = Data().m_stopDistance;
    // A negative m_stopDistance means no end. The distance is tested only once for each shot, so a
    // wait that begins at 490 metres with an end at 500 may still lead to a shot beyond it.
    while (end < 0.0f || game->GameModeManager->GetDistanceAlongRun() < end)
    {
        while (game->CutsceneManager->IsPlayingCutscene())
            co_await engine::NextFrame();
        // The call names the base class, so the lower limit is its plain cooldown, whatever this
        // class itself makes of CooldownAfterUse.
        m_cooldown = RNGUtils::Range(SquadAbility::CooldownAfterUse(), Data().m_maxCooldown);
        while (!IsReady())
            co_await engine::NextFrame();
        // Asked last, after the long wait, so that it holds for the very frame of the shot.
        while (IsPlayerBeingSaved())
            co_await engine::NextFrame();
        Trigger();
        co_await engine::NextFrame(); // without a cooldown it is ready again at once
    }
}

void SquadAbilityFireSupport::Apply()
{
    // Stands before the search, so that the ability also ends when there is no target.
    Finish(false); // a shot takes no time
    SceneObject* target = FindTarget();
    if (!target)
        return;
    Audio::PlaySoundEvent(Data().m_audioTriggerShot);
    ShowShot(*target);
    Hit(*target);
    PlayQuip();
}

SceneObject* SquadAbilityFireSupport::FindTarget() const
{
    // The cone points along the road, not where the player looks, and m_attackConeCenter shifts
    // its origin away from the player.
    const auto inCone = GameContext::Instance()->ZombieManager->GetZombiesInCone(
        PlayerPosition() + Data().m_attackConeCenter, Vector3::Forward(), Data().m_attackConeAngle,
        Data().m_attackConeRange, true);
    // Nearest means the smallest z, not the shortest distance: a zombie at x 5 and z 20 is taken
    // before one at x 0 and z 21. An empty list gives end(), hence the null.
    const auto nearest =
        std::ranges::min_element(inCone, {}, [](const auto& zombie) { return zombie->Transform().Position().z; });
    return nearest == inCone.end() ? nullptr : nearest->get();
}

void SquadAbilityFireSupport::ShowShot(SceneObject& target)
{
    const auto* zombie = target.GetComponent<ZombieBehaviour>();
    // Aims at the head where there is one; without a ZombieBehaviour or a head, the object's own
    // position has to do.
    const SceneObject* head = zombie ? zombie->HeadTransform() : nullptr;
    const Vector3 source = PlayerPosition() + Data().m_attackSourceOffset;
    // Placed and turned before the effect is played, because the effect is attached to this object
    // as its parent.
    m_imaginaryCompanion->Transform().SetPosition(source);
    m_imaginaryCompanion->Transform().SetRotation(
        engine::Quaternion::LookRotation((head ? *head : target).Transform().Position() - source));
    if (m_effects.HasData())
        m_effects.PlayEffect(*m_imaginaryCompanion, ParticleEffectPool::AttachmentType::PARENTED);
}

void SquadAbilityFireSupport::Hit(SceneObject& target) const
{
    DamageInfo damage;
    // Infinite, so that no finite amount of health is enough to survive it; the armour is switched
    // off below.
    damage.damageAmount = std::numeric_limits<float>::infinity();
    // With a chance of 0.25, a draw of 0.2 dismembers and one of 0.3 leaves the type at its
    // default.
    if (RNGUtils::RandomValue() <= Data().m_dismemberChance)
        damage.dismemberType = Data().m_dismemberType;
    damage.ignoreArmour = true;
    damage.deathAnimation = Data().m_deathAnimation;
    ZombieDamage& death = *GameContext::Instance()->ZombieDamage;
    death.WeaponDamageZombie(target, damage);
    // Read only after WeaponDamageZombie has dealt with the damage, so that listeners hear of a
    // kill and not of a mere hit.
    if (damage.fatal)
        death.OnZombieKilledByOthers.Raise(target);
}

void SquadAbilityFireSupport::PlayQuip() const
{
    // A draw of its own, independent of the one for dismembering. It happens for each shot that
    // had a target, fatal or not.
    if (RNGUtils::RandomValue() <= Data().m_quipChance)
        Audio::PlaySoundEvent(Data().m_quipTrigger);
}

/*
 * Takes a grenade from the wish to throw to its launch. Input starts the throw, which raises an
 * event and starts two timers; the arms later call OnGrenadeThrowRelease, which pays for the
 * grenade and has SpawnGrenadeThrow launch one from the pool. Init has to run first, as it fills
 * the pool and sets the count. Changes of the count made here are passed on to the display.
 */
#include "weapons/projectiles/GrenadeAttack.h"

#include "content/levels/LevelDefinitionHeader.h"
#include "engine/log/Log.h"
#include "engine/physics/Rigidbody.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/input/PlayerInput.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/GrenadeUIIcons.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/projectiles/PhysicsDrivenProjectileComponent.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

#include <algorithm>
#include <limits>

using engine::SceneObject;
using engine::Vector3;

void GrenadeAttack::Describe(engine::TypeBuilder<GrenadeAttack>& type)
{
    type.Field("m_grenadeThrowTime", &GrenadeAttack::m_grenadeThrowTime)
        .Field("m_grenadeCooldown", &GrenadeAttack::m_grenadeCooldown)
        .Field("m_poolCount", &GrenadeAttack::m_poolCount)
        .Field("grenadePool", &GrenadeAttack::grenadePool)
        .Field("m_hud", &GrenadeAttack::m_hud)
        .Field("m_playerAttack", &GrenadeAttack::m_playerAttack)
        .Field("m_defaultExplosionDistance", &GrenadeAttack::m_defaultExplosionDistance)
        .Field("m_debugUnlimitedGrenades", &GrenadeAttack::m_debugUnlimitedGrenades)
        .Field("m_numBonusGrenades", &GrenadeAttack::m_numBonusGrenades)
        .Field("m_bonusRadius", &GrenadeAttack::m_bonusRadius)
        .Method("ToggleUnlimitedGrenades", &GrenadeAttack::ToggleUnlimitedGrenades);
}

void GrenadeAttack::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->GrenadeAttack = this;
}

void GrenadeAttack::OnDestroy()
{
    // The pool goes first, as its objects were made from the prefab that is unloaded next.
    grenadePool.Destroy();
    m_overrideGrenade.Unload();
}

void GrenadeAttack::Init(const PrefabResource& overrideGrenade)
{
    const auto game = GameContext::Instance();
    if (overrideGrenade.IsValid())
    {
        // Kept as a member so that OnDestroy can unload it.
        m_overrideGrenade = overrideGrenade;
        grenadePool.m_prefab = m_overrideGrenade.Load(true);
        if (m_hud && m_hud->GrenadeIcons() && grenadePool.m_prefab)
            m_hud->GrenadeIcons()->SetRegularIcon(grenadePool.m_prefab->Name());
    }
    // Comes after the override, so that the pool is filled with the level's own kind.
    grenadePool.Initialise(m_poolCount);
    m_unlimitedGrenades = false;
    // InitGrenadeCount leaves this −1 standing in a daily game without the competitive endgame
    // mode.
    m_grenades = -1;
    InitGrenadeCount();
    m_playerAttack->OnWeaponEquipEvent.Add(this, &GrenadeAttack::OnWeaponEquipped);
    // The display is not updated while the last chance blocks it, so it has to catch up here.
    if (game->PlayerLastChance)
        game->PlayerLastChance->OnLastChanceResumeRunning.Add(this, [this] { RefreshHUDGrenades(); });
}

// How many there are

void GrenadeAttack::InitGrenadeCount()
{
    constexpr int AtStart = 1;
    const auto game = GameContext::Instance();
    const bool isDaily = game->PlayerProfile->GetCurrentGameMode() == GameMode::Daily;
    // Outside an event, a bonus of 2 gives min(3 + 2, 1) = 1: it raises the limit to 5, but not
    // the number at the start.
    if (!isDaily || CompetitiveEndgameModeManager::IsEnabled())
        m_grenades = SurvivalEventManager::OverridingGrenades()
                         ? game->SurvivalEventManager->GetNextEventStage()->m_grenadeCount
                         : std::min(GrenadeLimitPerRun + m_numBonusGrenades, AtStart);
    RefreshHUDGrenades();
}

void GrenadeAttack::SetNumBonusGrenades(int count)
{
    m_numBonusGrenades = count;
    // Counts afresh, so whatever was collected or thrown before is forgotten.
    if (count > 0)
        InitGrenadeCount();
}

void GrenadeAttack::IncrementGrenadeCount(int increment, bool ignoreNegative)
{
    // From −1, an increment of 2 gives 2 with the flag and 1 without. The limit is not applied
    // here; callers can ask IsAtMaxGrenades.
    if (increment > 0 && m_grenades < 0 && ignoreNegative)
        m_grenades = 0;
    m_grenades += increment;
    RefreshHUDGrenades();
}

void GrenadeAttack::RefreshHUDGrenades() const
{
    const auto game = GameContext::Instance();
    const WeaponBehaviour* weapon = m_playerAttack->EquippedWeapon();
    if (!weapon || !m_hud)
        return;
    // Shows none where throwing is forbidden, but leaves m_grenades alone, so the number is back
    // with the next weapon that allows it.
    if (game->WorldManager->m_levelDefinitionHeader->m_disableGrenades || !weapon->Definition().m_canThrowGrenade)
        m_hud->SetGrenades(0.0f);
    else if (!game->PlayerLastChance || !game->PlayerLastChance->BlockingHudUI())
        m_hud->SetGrenades(m_unlimitedGrenades ? std::numeric_limits<float>::infinity()
                                               : static_cast<float>(m_grenades));
}

// A throw

void GrenadeAttack::OnUpdate()
{
    // The throw and the cooldown run separately, and CanThrow waits for both.
    Utils::UpdateTimer(m_currentThrowTime, engine::Time::Delta());
    Utils::UpdateTimer(m_currentGrenadeCooldown, engine::Time::Delta());
    // May ask again in each frame while the input lasts; CanThrow turns the repeats down.
    if (const PlayerInput* input = m_playerAttack->PlayerInput(); input && input->ThrowingGrenade)
        StartGrenadeThrow();
}

// Tests the weapon pointer before using it, so the order matters. A throw also needs a listener on
// the start event, since the release comes from outside and nothing here would bring it about.
bool GrenadeAttack::CanThrow() const
{
    const auto game = GameContext::Instance();
    WeaponBehaviour* weapon = m_playerAttack->EquippedWeapon();
    return (m_grenades > 0 || IsFree()) && !game->WorldManager->m_levelDefinitionHeader->m_disableGrenades && weapon &&
           weapon->Definition().m_canThrowGrenade && weapon->CanThrowGrenade() && !GrenadeOnCooldown() &&
           !ThrowingGrenade() && game->PlayerDeath->IsAlive() &&
           !(game->PlayerLastChance && game->PlayerLastChance->IsShanking()) &&
           !(game->CutsceneManager && game->CutsceneManager->IsPlayingCutscene()) &&
           OnStartGrenadeThrowEvent.HasHandlers();
}

void GrenadeAttack::StartGrenadeThrow()
{
    if (!CanThrow())
        return;
    Audio::PlaySoundEvent("SFX/Weapon/GrenadeThrow", m_playerAttack->EquippedWeaponParent());
    // Nothing is paid yet: a throw that is broken off before the release costs no grenade.
    OnStartGrenadeThrowEvent.Raise(m_grenadeThrowTime);
    TriggerGrenadeCooldown();
    // Fetched again, as the listeners have run since CanThrow looked at it.
    if (WeaponBehaviour* weapon = m_playerAttack->EquippedWeapon())
        weapon->CheckForReload();
}

void GrenadeAttack::TriggerGrenadeCooldown(float durationOverride)
{
    // Starts the throw timer as well, whatever the cooldown. An override of −1 means the usual
    // cooldown.
    m_currentThrowTime = m_grenadeThrowTime;
    m_currentGrenadeCooldown = durationOverride == -1.0f ? m_grenadeCooldown : durationOverride;
}

void GrenadeAttack::OnGrenadeThrowRelease()
{
    // Free grenades leave the count alone and do not raise GrenadeUsed.
    if (!IsFree())
    {
        --m_grenades;
        RefreshHUDGrenades();
        GrenadeUsed.Raise();
    }
    SceneObject* hand = m_playerAttack->EquippedWeaponParent();
    // Looks among active objects, so a hidden model's attachment is not taken.
    SceneObject* attachment = hand->FindBelowByTag(Constants::TagGrenadeAttach, engine::Inactive::Skip);
    if (!attachment)
    {
        engine::Log::Error("GrenadeAttack: couldn't find grenade attachment on " + hand->Name());
        return;
    }
    SpawnGrenadeThrow(*attachment, Vector3::Zero());
    OnGrenadeReleased.Raise();
}

// Readies a pooled grenade in the hand and launches it. The radius, the reset and the force all
// have to come before the launch.
void GrenadeAttack::SpawnGrenadeThrow(SceneObject& attachment, const Vector3& extraForce)
{
    // With nothing to be had from the pool there is no throw, and the throw timer runs out by
    // itself.
    const GameObjectPoolReference grenade = grenadePool.AllocateGameObject();
    if (!grenade.IsValid())
        return;
    SceneObject& object = *grenade.Instance();
    object.SetParent(&attachment, engine::Keep::Local);
    // Kinematic, so that gravity and collisions do not pull it from the hand before the launch.
    if (auto* body = object.GetComponent<engine::Rigidbody>())
        body->SetKinematic(true);
    ProjectileBehaviour& projectile = *object.GetComponent<ProjectileBehaviour>();
    // Turns the factor into metres: −1 counts as 1 and gives the default 15, while 1.2 gives 18.
    projectile.SetBonusRadius((m_bonusRadius == -1.0f ? 1.0f : m_bonusRadius) * m_defaultExplosionDistance);
    projectile.Reset(grenade);

    auto* flight = object.GetComponent<PhysicsDrivenProjectileComponent>();
    // Remembered because the object is used again. With a usual force of 10 and 2 extra, this
    // launch gets 12; unless 10 is put back, the next would build on 12.
    const Vector3 usualForce = flight ? flight->Force() : Vector3::Zero();
    if (flight)
        flight->SetForce(usualForce + extraForce);
    projectile.LaunchProjectile();
    if (flight)
        flight->SetForce(usualForce);
    // The throw is over once the grenade has left, even if its time is not up; the cooldown runs
    // on.
    m_currentThrowTime = Utils::NoTimerRunning;
}

// What PlayerStats hears of a run.

#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "content/zombies/ZombieDefinition.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

namespace
{

// An object without a ZombieBehaviour adds nothing, so callers may pass whatever was hit. The slot
// is only handed on to the listeners of ZombieKilled and changes no count.
void CountKillOf(PlayerStats& stats, const engine::SceneObject& target, int slot)
{
    if (const auto* zombie = target.GetComponent<ZombieBehaviour>())
        stats.CountKill(zombie->ZombieDefinition()->Name(), slot);
}

void CountKillsBy(PlayerStats& stats, const WeaponBehaviour& weapon, size_t kills)
{
    // A weapon may have no Ammo; its kills then count as made with standard ammunition.
    const bool hasSpecialAmmo = weapon.Ammo && weapon.Ammo->PrimaryAmmoType() != AmmoType::STANDARD;
    stats.CountKillsBy(weapon.Definition(), hasSpecialAmmo, static_cast<int>(kills));
}

/// Of a bullet, or of whatever else the weapon sent out.
void CountShot(PlayerStats& stats, const WeaponBehaviour& weapon, const PlayerAttack::Kills& kills)
{
    // Counts one shot for each report, whether it killed nothing or several at once.
    stats.Count(ProfileKeys::StatBulletsFired);
    // Entries that are no zombies are skipped here but still belong to the size below: two zombies
    // and one barrel add 2 to the zombies killed and 3 to the weapon.
    for (const PlayerAttack::ZombieKillData& kill : kills)
        if (kill.IsZombie && kill.m_zombie)
            CountKillOf(stats, *kill.m_zombie, Utils::GetWeaponEquippedSlot(weapon.Definition()));
    if (!kills.empty())
        CountKillsBy(stats, weapon, kills.size());
}

void CountExplosion(PlayerStats& stats, const std::vector<engine::Ref<engine::SceneObject>>& zombies,
                    ZombieDamage::DamageSource source, const WeaponBehaviour* weapon)
{
    using enum ZombieDamage::DamageSource;
    // A grenade attached to a weapon counts for that weapon, a thrown one for StatKillsByGrenade.
    // With another source, or without a weapon for the first two, only the zombies themselves are
    // counted.
    if ((source == WEAPON || source == ATTACHED_GRENADE) && weapon)
        CountKillsBy(stats, *weapon, zombies.size());
    else if (source == GRENADE)
        stats.Count(ProfileKeys::StatKillsByGrenade, static_cast<int>(zombies.size()));
    // The kills are reported with NoSlot even when a weapon got the credit above, so listeners
    // that go by slot do not take an explosion for a shot.
    for (const auto& zombie : zombies)
        if (zombie)
            CountKillOf(stats, *zombie, PlayerStats::NoSlot);
}

void CountKillBy(PlayerStats& stats, const CompanionBehaviour& companion)
{
    // AllCounts makes entries for equippable companions only, and this check is the same one.
    if (companion.Definition()->m_equippable)
        stats.Count(ProfileKeys::StatZombiesKilledByCompanion(companion.Definition()->m_companionIndex));
}

} // namespace

// Connects the events of the run's objects to the counts. Each object is looked up once and may be
// absent, in which case its events are simply not heard; so this has to run after those objects
// are registered in the GameContext.
void PlayerStats::ListenToRun()
{
    const auto game = GameContext::Instance();
    if (const auto hud = game->HUD)
    {
        // The first handler adds the run to the totals, the second writes the results and clears
        // it, so the death has to be reported before the exit.
        hud->OnPlayerDeath.Add(this, &PlayerStats::ApplyStatChanges);
        hud->OnRunExit.Add(this, &PlayerStats::OnRunEnd);
    }
    if (const auto attack = game->PlayerAttack)
    {
        // Shared by the three attack events, so each of them counts a shot. The weapon is
        // dereferenced at once and must not be null.
        const auto countShot = [this](WeaponBehaviour* weapon, const PlayerAttack::Kills& kills) {
            CountShot(*this, *weapon, kills);
        };
        attack->OnZombieKilled.Add(this, countShot);
        // Drops the flags that the event carries besides the weapon and its kills. The handlers
        // copy countShot, as the local one is gone when ListenToRun returns.
        attack->OnBulletFiredEvent.Add(this,
                                       [countShot](bool, WeaponBehaviour* weapon, const PlayerAttack::Kills& kills,
                                                   bool) { countShot(weapon, kills); });
        attack->OnProjectileDetonatedEvent.Add(
            this,
            [countShot](WeaponBehaviour* weapon, const PlayerAttack::Kills& kills, bool) { countShot(weapon, kills); });
    }
    if (const auto movement = game->PlayerMovement)
        movement->OnPlayerStumble.Add(this, [this](float, const ZombieBehaviour* zombie, int) {
            // A stumble that comes without a zombie had another cause and is no glance.
            if (zombie)
                Count(ProfileKeys::StatZombieGlances);
        });
    if (const auto lastChance = game->PlayerLastChance)
        lastChance->OnShankUsed.Add(this, [this](engine::SceneObject* zombie) {
            // One use counts twice over, as a kill and as a shank; the shank counts even if the
            // target is no zombie.
            CountKillOf(*this, *zombie, NoSlot);
            Count(ProfileKeys::StatShanksUsed);
        });
    if (const auto crates = game->WeaponCrateManager)
        crates->OnWeaponCrateCollected.Add(this, [this] { Count(ProfileKeys::StatCratesPickedUp); });
    // The handler takes no arguments, so each destroyed prop counts as one barrel.
    if (const auto world = game->WorldManager)
        world->OnDestructiblePropDestroyed.Add(this, [this] { Count(ProfileKeys::StatBarrelsExploded); });
    if (const auto zombies = game->ZombieManager)
        zombies->OnCriticalHit.Add(this, [this] { Count(ProfileKeys::StatCriticalHits); });
    if (const auto damage = game->ZombieDamage)
    {
        damage->OnZombiesExploded.Add(this, [this](const auto& zombies, auto source, const WeaponBehaviour* weapon) {
            CountExplosion(*this, zombies, source, weapon);
        });
        damage->OnZombieKilledByLastChanceWeapon.Add(
            this, [this](const engine::SceneObject& zombie, const WeaponBehaviour* weapon) {
                CountKillOf(*this, zombie, NoSlot);
                // Without a weapon only the zombie counts. With one, the member function is called
                // directly and told that there is no special ammunition, so StatKillsWithPerk
                // stays as it is whatever is loaded.
                if (weapon)
                    CountKillsBy(weapon->Definition(), false, 1);
            });
        damage->OnZombieKilledByCompanion.Add(this,
                                              [this](const engine::SceneObject& zombie, CompanionBehaviour& companion) {
                                                  // The zombie counts for any companion, the
                                                  // companion's own count only for equippable ones.
                                                  CountKillOf(*this, zombie, NoSlot);
                                                  CountKillBy(*this, companion);
                                              });
        // Nobody gets credit here: only the total and the zombie's kind rise.
        damage->OnZombieKilledByOthers.Add(
            this, [this](const engine::SceneObject& zombie) { CountKillOf(*this, zombie, NoSlot); });
    }
}

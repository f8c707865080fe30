/*
 * Feeds the run's statistics by raising the events of shooting, explosions, stumbling and broken
 * props, and then reads the counters. Nothing is really shot: one living zombie serves as the
 * victim of both kills. The counters are first read as those of the current run, and once death
 * and leaving the run have been announced, from the profile.
 */
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "support/StartedRun.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

namespace
{

using RunStatsTest = StartedRunTest;

TEST_F(RunStatsTest, CountsWhatHappensOnTheRoad)
{
    StartMenus();
    EnterRun("Country");
    const auto game = GameContext::Instance();
    // The events need a real zombie to name, and neither the manager nor the first zombie has to
    // be there as soon as the level is entered.
    ASSERT_TRUE(StepUntil([&] { return game->ZombieManager && !game->ZombieManager->Zombies().empty(); }));

    engine::SceneObject& zombie = *game->ZombieManager->Zombies().front().Instance();
    WeaponBehaviour* weapon = game->PlayerAttack->EquippedWeapon();
    ASSERT_NE(weapon, nullptr);
    // A shot with an empty list of hits: it counts as a bullet fired, but not as a kill.
    game->PlayerAttack->OnBulletFiredEvent.Raise(false, weapon, {}, false);
    game->PlayerAttack->OnBulletFiredEvent.Raise(true, weapon, {{zombie, DamageInfo(), false}}, true);
    // The second kill comes from a grenade, so it adds to the total and to the grenade's own
    // counter, but not to that of the weapon: 2 in all, 1 for each.
    game->ZombieDamage->OnZombiesExploded.Raise({&zombie}, ZombieDamage::DamageSource::GRENADE, nullptr);
    game->PlayerMovement->OnPlayerStumble.Raise(1.0f, nullptr, 1); // over a stone
    game->WorldManager->OnDestructiblePropDestroyed.Raise();

    const auto* stats = game->WorldManager->GetComponent<PlayerStats>();
    EXPECT_EQ(stats->GetCurrentRunStat(ProfileKeys::StatZombiesKilled), 2);
    EXPECT_EQ(stats->GetCurrentRunStat(ProfileKeys::StatBulletsFired), 2);
    const std::string byWeapon = ProfileKeys::StatZombiesKilledBy(weapon->Definition().m_weaponIndex);
    EXPECT_EQ(stats->GetCurrentRunStat(byWeapon), 1);
    EXPECT_EQ(stats->GetCurrentRunStat(ProfileKeys::StatKillsByGrenade), 1);
    // The stumble above named no zombie, so it must not be taken for brushing past one.
    EXPECT_EQ(stats->GetCurrentRunStat(ProfileKeys::StatZombieGlances), 0);
    EXPECT_EQ(stats->GetCurrentRunStat(ProfileKeys::StatBarrelsExploded), 1);

    // These two announcements end the run for the statistics. Only then are the profile's values
    // checked, for the weapon as well as for the run.
    game->HUD->OnPlayerDeath.Raise();
    game->HUD->OnRunExit.Raise();
    EXPECT_EQ(game->PlayerProfile->GetValue(byWeapon), 1.0f);
    EXPECT_EQ(game->PlayerProfile->GetValue(ProfileKeys::RunZombiesKilled), 2.0f);
}

} // namespace

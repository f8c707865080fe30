/*
 * Lets a blade strike zombies that lie in the water and checks that the cut goes roughly through
 * the middle of the body. Take enters the level with the weapon in the first slot and places the
 * player, LetLie puts a zombie in front, and the test then compares the sizes of the two halves.
 */
#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerCollisionHandler.h"
#include "support/StartedRun.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"
#include "zombies/spawning/ZombieSpawnData.h"

#include <gmock/gmock.h>

namespace
{

/// The player stands still, with that in hand, before those who lie in the water.
class MarshTest : public StartedRunTest
{
protected:
    // Player and zombie share this x, so one lies straight ahead of the other.
    static constexpr float BesidePlanks = 2.0f; // metres

    void TearDown() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    void Take(const std::string& weapon)
    {
        StartMenus();
        EnterRun("Level10", [&] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), weapon); });
        World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        StandStill();
        World()->m_playerPhysics->Transform().SetPosition({BesidePlanks, 0.0f, 24.0f});
    }
    static ZombieBehaviour& LetLie(const std::string& kind)
    {
        ZombieSpawnData wanted;
        wanted.NewZombiePos = {BesidePlanks, 0.0f, World()->m_playerPhysics->Transform().Position().z + 8.0f};
        wanted.ZombieDef =
            AssetBundleManager::Instance()->LoadAsset<ZombieDefinition>("level_zombies", "ZombieDefinitions/" + kind);
        // Above 1, so that no roll between 0 and 1 can leave it standing. It stands up only within
        // 0.5, and the player is 8 away.
        wanted.LyingDownChanceOverride = 1.1f;
        wanted.StandupDistance = 0.5f;
        return *GameContext::Instance()->ZombieManager->SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
    }
};

TEST_F(MarshTest, ABladeCutsThoseWhoLieInTheWaterThroughTheMiddle)
{
    Take("Sawyer");
    for (const char* kind : {"Walker01", "Diver01"})
    {
        const ZombieBehaviour& zombie = LetLie(kind);
        Step(25);
        ASSERT_LT(zombie.Height(), 0.0f) << kind;
        WeaponBehaviour& weapon = *GameContext::Instance()->PlayerAttack->EquippedWeapon();
        // The target is handed over directly, so finding one plays no part in the result.
        weapon.SetTargets({zombie.GetObject()}, {});
        weapon.Trigger(false);
        ASSERT_TRUE(StepUntil([&] { return zombie.IsDead(); })) << kind;
        // The number of indices measures how much of the mesh a half received. As a double, the
        // ratio below is not cut to a whole number.
        const auto corners = [&](size_t half) {
            return static_cast<double>(zombie.SkinnedMeshRenderers()[half]->SharedMesh()->Data()->indices.size());
        };
        // Neither half may be five times the other: 900 to 3000 gives 0.3 and passes, 300 to 3000
        // gives 0.1 and fails.
        EXPECT_GT(corners(0) / corners(1), 0.2) << kind;
        EXPECT_LT(corners(0) / corners(1), 5.0) << kind;
        Step(100);
    }
}

} // namespace

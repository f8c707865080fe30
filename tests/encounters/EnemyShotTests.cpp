/*
 * Puts an enemy that fires pretended rounds in front of a standing player and counts how often the
 * player flinches. The constructor starts the run and subscribes to the player's impacts,
 * PlaceShooter builds the enemy from JSON fields, and the tests step on and compare m_flinches.
 */
#include "engine/data/ObjectJson.h"
#include "engine/objects/Objects.h"
#include "player/running/PlayerCollisionHandler.h"
#include "support/StartedRun.h"
#include "weapons/impacts/EnemyFakeWeaponBehaviour.h"
#include "weapons/impacts/EnemyShotImpactComponent.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace
{

/// Somebody fires down the road at a player who stands there.
class EnemyShotTest : public StartedRunTest
{
protected:
    EnemyShotTest()
    {
        StartMenus();
        EnterRun("Country");
        StandStill();
        World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->OnPlayerImpact.Add(
            World().get(), [this](ImpactMaterial::WeightType weight) {
                EXPECT_EQ(weight, ImpactMaterial::WeightType::Heavy);
                ++m_flinches;
            });
    }
    void TearDown() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static void PlaceShooter(std::string_view impactFields)
    {
        auto* shooter = engine::SceneObject::Create("Shooter");
        // One unit above the player's position. The shooter stands 20 further along z and is
        // turned by 180 degrees, so that it faces back at the player.
        const engine::Vector3 chest = World()->m_playerPhysics->Transform().Position() + engine::Vector3::Up();
        shooter->Transform().SetPositionAndRotation(chest + engine::Vector3(0.0f, 0.0f, 20.0f),
                                                    engine::Quaternion::Euler(0.0f, 180.0f, 0.0f));
        auto* gun = engine::SceneObject::Create("Gun", shooter);
        gun->Transform().SetLocalPosition({});
        gun->Transform().SetLocalRotation({});
        engine::OverwriteFromJson(impactFields, *gun->AddComponent<EnemyShotImpactComponent>());
        engine::OverwriteFromJson(R"({"m_secondsBetweenRounds": 0.5})",
                                  *shooter->AddComponent<EnemyFakeWeaponBehaviour>());
    }

    int m_flinches = 0;
};

TEST_F(EnemyShotTest, MakesThePlayerFlinchInItsRhythm)
{
    // 4294967295 is a mask with all 32 bits set, so no layer is left out.
    PlaceShooter(R"({"m_playOnHit": true, "m_hitLayer": 4294967295})");
    Step(130);
    // The range leaves room for when the first round falls within the 130 frames.
    EXPECT_GE(m_flinches, 4);
    EXPECT_LE(m_flinches, 6);
}

TEST_F(EnemyShotTest, DoesNothingWhereItIsToldNotTo)
{
    PlaceShooter(R"({"m_playOnHit": false, "m_hitLayer": 4294967295})");
    // Hit and avoid masks cover the same layers here, so avoiding has to win. The shooter before
    // it is silenced by its flag alone.
    PlaceShooter(R"({"m_playOnHit": true, "m_hitLayer": 4294967295, "m_avoidLayer": 4294967295})");
    Step(130);
    EXPECT_EQ(m_flinches, 0);
}

} // namespace

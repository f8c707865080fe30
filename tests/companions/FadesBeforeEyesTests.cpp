#include "SquadRun.h"

#include "engine/picture/Renderer.h"

namespace
{

class FadesBeforeEyesTest : public SquadRunTest
{
protected:
    /// Of the first soldier's models, once that stands there, seen from the player.
    static float ShareSeenAt(SteppedGame& game, const engine::Vector3& offset)
    {
        CompanionBehaviour& soldier = *Squad().Companions.front();
        soldier.SetCompanionPaused(true);
        soldier.Transform().SetPosition(Player() + offset);
        game.Step();
        const engine::Material& material =
            *soldier.ModelNode()->GetComponentInChildren<engine::Renderer>()->SharedMaterial();
        return material.HasKeyword("DITHER") ? material.Values().GetFloat("_DitherValue") : 1.0f;
    }
};

TEST_F(FadesBeforeEyesTest, WhoeverRunsRightBeforeThePlayerLetsThemSeeTheRoad)
{
    Run({}, {"Mason"});
    Wait(3.0f);
    EXPECT_LT(ShareSeenAt(*this, {0.0f, 0.0f, 0.8f}), 0.1f);
    EXPECT_LT(ShareSeenAt(*this, {0.5f, 0.0f, 5.0f}), 0.3f) << "hides whom the player aims at";
    EXPECT_EQ(ShareSeenAt(*this, {0.0f, 0.0f, 12.0f}), 1.0f);
    EXPECT_EQ(ShareSeenAt(*this, {-3.0f, 0.0f, 5.0f}), 1.0f);
}

} // namespace

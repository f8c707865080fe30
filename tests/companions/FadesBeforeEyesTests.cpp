#include "SquadRun.h"

#include "engine/picture/Renderer.h"

namespace
{

class FadesBeforeEyesTest : public SquadRunTest
{
protected:
    /// Of the first soldier's models, once that stands so far ahead.
    static float ShareSeenAt(SteppedGame& game, float ahead)
    {
        CompanionBehaviour& soldier = *Squad().Companions.front();
        soldier.SetCompanionPaused(true);
        soldier.Transform().SetPosition(Player() + engine::Vector3(0.0f, 0.0f, ahead));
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
    EXPECT_LT(ShareSeenAt(*this, 0.8f), 0.1f);
    EXPECT_EQ(ShareSeenAt(*this, 6.0f), 1.0f);
}

} // namespace

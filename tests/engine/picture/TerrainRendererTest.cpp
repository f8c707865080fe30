/*
 * Draws one terrain tile at three places and judges it by single pixels and by the count of
 * triangles.
 */
#include "SceneFixture.h"

#include "engine/physics/TerrainData.h"
#include "engine/picture/TerrainRenderer.h"
#include "engine/picture/drawing/DrawList.h"

using namespace engine;
using GroundInPicture = test::PictureOfScene;

TEST_F(GroundInPicture, FollowsItsHeightsAndGrowsCoarserInTheDistance)
{
    TerrainData ground;
    ground.SetHeights(9, 9, std::vector<float>(81, 0.25f)); // 2 of 8 metres
    SceneObject* tile = SceneObject::Create("Tile");
    tile->Transform().SetPosition({-16, -3, 1});
    TerrainRenderer* renderer = tile->AddComponent<TerrainRenderer>();
    renderer->SetData(&ground);

    const Image flat = Step();
    EXPECT_NE(test::At(flat, 32, 10), test::Seen::Nothing) << "one metre below the eye";
    EXPECT_EQ(test::At(flat, 32, 40), test::Seen::Nothing);
    // The counters tell of the latest picture, so the near count is kept before the tile moves.
    const size_t fine = Picture::Counters().triangles;

    ground.SetHeights(9, 9, std::vector<float>(81, 1.0f));
    // The surface now lies at -7 + 8 = 1, above the eye, and its underside must not show.
    tile->Transform().SetPosition({-16, -7, 1});
    EXPECT_EQ(test::At(Step(), 32, 10), test::Seen::Nothing) << "seen from below";

    // At -12 + 8 = -4 it is below the eye again, but far off.
    tile->Transform().SetPosition({-16, -12, 60});
    Step();
    EXPECT_LT(Picture::Counters().triangles, fine);
    EXPECT_GT(Picture::Counters().triangles, 0u);
}

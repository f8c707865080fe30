/*
 * Checks how CanvasPicture gathers quads into corners, indices and runs. The tests add squares
 * through Add with a clip and a texture, then look at the area left, at what the cut corners carry
 * and at how many runs came out.
 */
#include "engine/picture/CanvasPicture.h"
#include "engine/picture/Texture.h"

#include <gtest/gtest.h>

#include <array>

using namespace engine;

namespace
{

constexpr std::array<uint16_t, 6> QuadIndices = {0, 1, 2, 0, 2, 3};

// Texture coordinates go from 0 to 1 across the square, and the lowest colour byte from 0 on the
// left to 255 on the right. A corner made by a cut can thus be checked against its position.
std::array<CanvasVertex, 4> Quad(float x, float y, float size)
{
    return {CanvasVertex{{x, y, 0}, 0xff000000, {0, 0}, {}}, CanvasVertex{{x, y + size, 0}, 0xff000000, {0, 1}, {}},
            CanvasVertex{{x + size, y + size, 0}, 0xff0000ff, {1, 1}, {}},
            CanvasVertex{{x + size, y, 0}, 0xff0000ff, {1, 0}, {}}};
}

// Adds up half the cross product of two edges for each triangle. The absolute value makes the
// winding irrelevant, and the sum is right as long as triangles do not overlap.
float Area(const CanvasPicture& picture)
{
    float area = 0.0f;
    for (size_t i = 0; i < picture.Indices().size(); i += 3)
    {
        const Vector3& a = picture.Corners()[picture.Indices()[i]].position;
        const Vector3& b = picture.Corners()[picture.Indices()[i + 1]].position;
        const Vector3& c = picture.Corners()[picture.Indices()[i + 2]].position;
        area += std::abs(Cross(b - a, c - a).z) / 2;
    }
    return area;
}

} // namespace

TEST(CanvasPicture, ClipCutsTrianglesAndWhatTheyCarry)
{
    CanvasPicture picture;
    CanvasPaint paint;
    paint.clip = Rect{5, 5, 10, 10};
    picture.Add(Quad(0, 0, 10), QuadIndices, paint);

    // The clip runs from 5 to 15 both ways and the square from 0 to 10, which leaves 5 by 5.
    EXPECT_NEAR(Area(picture), 25.0f, 1e-3f);
    for (const CanvasVertex& corner : picture.Corners())
    {
        EXPECT_NEAR(corner.texture.x, corner.position.x / 10, 1e-5f);
        // 255 over a width of 10 is 25.5 a unit, so a corner cut at x = 5 should carry about 127.
        EXPECT_NEAR(corner.colour & 255, corner.position.x * 25.5f, 1.0f);
    }

    const uint64_t version = picture.Version();
    // Starts at 20, beyond the clip's end at 15. Neither the version nor the runs may change, so
    // nobody redraws for it.
    picture.Add(Quad(20, 20, 10), QuadIndices, paint);
    EXPECT_EQ(picture.Version(), version) << "nothing of it shows";
    EXPECT_EQ(picture.Runs().size(), 1u);
}

TEST(CanvasPicture, ARectangleOfOneColourStaysOneWhenCut)
{
    auto corners = Quad(0, 0, 10);
    for (CanvasVertex& corner : corners)
        corner.colour = 0xffffffff;
    CanvasPicture picture;
    CanvasPaint paint;
    paint.clip = Rect{5, -5, 10, 7};
    picture.Add(corners, QuadIndices, paint);
    // Cutting triangle by triangle would leave more corners. The clip spans y from -5 to 2, so
    // what stays is 5 wide and 2 high.
    EXPECT_EQ(picture.Corners().size(), 4u);
    EXPECT_NEAR(Area(picture), 10.0f, 1e-3f);
    for (const CanvasVertex& corner : picture.Corners())
        EXPECT_EQ(corner.texture, Vector2(corner.position.x, corner.position.y) / 10);
}

TEST(CanvasPicture, DrawsNeighboursPaintedAlikeTogether)
{
    const Texture font{Image(1, 1)};
    CanvasPicture picture;
    for (const Texture* texture : {&font, &font, static_cast<const Texture*>(nullptr), &font})
    {
        CanvasPaint paint;
        paint.texture = texture;
        paint.clip = Rect{0, 0, 100, 100};
        picture.Add(Quad(1, 1, 5), QuadIndices, paint);
    }
    // The last square has the font again but may not join the first run, since the one without
    // texture was painted between them. Two squares make 12 indices, the third 6 more, so the last
    // run begins at 18.
    ASSERT_EQ(picture.Runs().size(), 3u);
    EXPECT_EQ(picture.Runs()[0].indexCount, 12u);
    EXPECT_EQ(picture.Runs()[2].firstIndex, 18u);
}

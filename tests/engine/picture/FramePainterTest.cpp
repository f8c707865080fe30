/*
 * Renders small scenes off screen with FramePainter and checks single pixels and the painter's
 * counters. A test fills m_world through Add, adjusts look, view or quality, and calls Draw, which
 * paints one frame and reads it back. Items point to meshes and materials owned by the test, so
 * these must live until the last Draw.
 */
#include "BuiltInShaders.h"
#include "Square.h"

#include "engine/picture/GraphicsContext.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Shader.h"
#include "engine/picture/drawing/FramePainter.h"

#include <gtest/gtest.h>

using namespace engine;
using test::At;
using test::Seen;
using test::Square;

namespace
{

constexpr int Size = 64;

/// A scene without fog, lit from everywhere alike, so that a surface shows its own colour.
class FramePainterTest : public testing::Test
{
protected:
    // With a field of view of 90 degrees, half the picture is as wide as the distance. A point
    // therefore lands at pixel 32 + 32 * x / z, and the tests choose their pixels by that.
    FramePainterTest()
    {
        m_painter.quality = QualityLevels::Settings(0);
        m_painter.grade = {1.0f, 0.0f, 1.0f, 0.0f, {}, {}};
        m_world.look = test::PlainLook();
        m_view.projection = Matrix4::Perspective(90, 1, 0.1f, 100);
        m_view.clear = CameraClear::Colour;
    }

    // Each item is allocated on its own, so the pointer in m_world and the returned reference stay
    // good when m_items grows. The bounds are wider than the square, which reaches only half of
    // scale to each side; tests that depend on exact distance set their own.
    RenderItem& Add(const Mesh& mesh, const Vector3& position, float scale = 1.0f)
    {
        m_items.push_back(std::make_unique<RenderItem>());
        RenderItem& item = *m_items.back();
        item.mesh = &mesh;
        item.localToWorld = Matrix4::TRS(position, Quaternion::Identity(), Vector3::One() * scale);
        item.bounds = {position, Vector3::One() * scale};
        m_world.items.push_back(&item);
        return item;
    }

    // Every call paints into a fresh target, so nothing of an earlier picture can show through.
    // Counters can still be read afterwards.
    Image Draw()
    {
        RenderTexture target({Size, Size, RenderTexture::Format::Colour, true});
        m_painter.BeginFrame(m_world);
        m_painter.Draw(m_world, m_view, target);
        m_painter.EndFrame();
        return target.Read();
    }

    // Members are destroyed in reverse order, so the context is still there when the painter and
    // the shaders go.
    std::unique_ptr<GraphicsContext> m_context = GraphicsContext::OffScreen();
    test::BuiltInShaders m_shaders;
    FramePainter m_painter;
    RenderWorld m_world;
    RenderView m_view;
    std::vector<std::unique_ptr<RenderItem>> m_items;
};

} // namespace

TEST_F(FramePainterTest, DrawsWhatIsNearerOverWhatIsBehind)
{
    Mesh red;
    red.SetData(Square(0x000000ff));
    Mesh green;
    green.SetData(Square(0x0000ff00));
    Add(green, {0, 0, 4}, 8);
    Add(red, {0.5f, 0.5f, 2}); // up and to the right

    const Image picture = Draw();
    // Red spans 0 to 1 at depth 2, which is pixels 32 to 48 both ways. Green fills the whole
    // picture behind it.
    EXPECT_EQ(At(picture, 40, 40), Seen::Red);
    EXPECT_EQ(At(picture, 24, 24), Seen::Green);
    EXPECT_EQ(At(picture, 40, 24), Seen::Green);
}

TEST_F(FramePainterTest, LeavesOutWhatTheCameraDoesNotSee)
{
    Mesh red;
    red.SetData(Square(0x000000ff));
    // Three reasons to be left out: behind the eye, far to the side (at depth 5 the view ends at x
    // = 5), and on a layer the view masks.
    Add(red, {0, 0, -5});
    Add(red, {50, 0, 5});
    Add(red, {0, 0, 5}).layer = 7;
    m_view.layers = ~(1u << 7);
    EXPECT_EQ(At(Draw(), 32, 32), Seen::Nothing);
    EXPECT_EQ(m_painter.Counters().items, 0u);
}

TEST_F(FramePainterTest, ThingsMeltIntoFogThatHidesThem)
{
    m_world.look.fog = m_world.look.fogSunwards = Tint{Colour(0, 1, 0)};
    m_world.look.fogThickest = 1.0f;
    m_world.look.fogStart = 0.0f;
    m_world.look.fogEnd = 4.0f;
    Mesh red;
    red.SetData(Square(0x000000ff));
    RenderItem& item = Add(red, {}, 8);
    // Moves the same square and gives it bounds without depth, so that the distance the painter
    // sees is exactly the one asked for.
    const auto greenAt = [&](float distance) {
        item.localToWorld = Matrix4::TRS({0, 0, distance}, Quaternion::Identity(), Vector3::One() * 8);
        item.bounds = {{0, 0, distance}, {4, 4, 0}};
        return Draw().At(32, 32).g;
    };
    // At the fog's end the square is wholly fog coloured. Beyond it, it dissolves into the
    // background, half gone at 4.8, and at 6.5 it is not even counted as an item.
    const float full = greenAt(4);
    EXPECT_GT(full, 0.5f);
    EXPECT_NEAR(greenAt(4.8f), full / 2, 0.1f);
    EXPECT_EQ(greenAt(6.5f), 0);
    EXPECT_EQ(m_painter.Counters().items, 0u);
}

TEST_F(FramePainterTest, ThingsMeltIntoTheSkyWhereSightEnds)
{
    m_view.clear = CameraClear::Sky;
    m_view.farPlane = 100.0f;
    m_world.look.sky.fill(Tint{Colour(0, 1, 0)});
    // The empty sky at the same pixel is the measure for how much red is left.
    const Colour sky = Draw().At(32, 40);
    ASSERT_GT(sky.g, 0.5f);
    Mesh red;
    red.SetData(Square(0x000000ff));
    RenderItem& item = Add(red, {}, 80);
    // Even at 99.9 the square reaches 40 / 99.9 * 32, about 13 pixels from the middle, so row 40,
    // 8 pixels off, is on it at every distance tried.
    const auto redAt = [&](float distance) {
        item.localToWorld = Matrix4::TRS({0, 0, distance}, Quaternion::Identity(), Vector3::One() * 80);
        item.bounds = {{0, 0, distance}, {40, 40, 0}};
        return Draw().At(32, 40).r;
    };
    const float full = redAt(80);
    EXPECT_GT(full, sky.r + 0.5f);
    EXPECT_LT(redAt(92), full);
    EXPECT_LT(redAt(99.9f), sky.r + 0.2f); // it is shown as the root of what there is
}

TEST_F(FramePainterTest, DrawsEqualThingsTogether)
{
    Mesh red;
    red.SetData(Square(0x000000ff));
    for (int i = 0; i < 10; ++i)
        Add(red, {0.1f * static_cast<float>(i), 0, 5});
    Draw();
    // Ten items share a mesh and differ only in place, so one draw has to do for their 20
    // triangles.
    EXPECT_EQ(m_painter.Counters().draws, 1u);
    EXPECT_EQ(m_painter.Counters().triangles, 20u);
}

TEST_F(FramePainterTest, WaterUnderfootDoesNotHideAFlameBeforeIt)
{
    Mesh red;
    red.SetData(Square(0x000000ff));
    RenderItem& flame = Add(red, {0, 0, 3});
    flame.tint = 0xfffefefe;
    flame.givesWay = true;
    // The flame's colour with nothing around it, to compare with once water and wall are there.
    const Colour alone = Draw().At(32, 32);
    ASSERT_GT(alone.r, 0.5f);

    Mesh blue;
    blue.SetData(Square(0x00ff0000));
    Material surface(Shader::BuiltIn("Water"));
    RenderItem& water = Add(blue, {0, 0, 6}, 20);
    water.materials = {&surface};
    // The surface lies at depth 6, behind the flame, but the middle of these bounds is at 3, just
    // where the flame is. Sorting by that alone cannot tell which is in front.
    water.bounds = {{0, 0, 3}, {10, 10, 3}}; // from the eye on
    Add(red, {0, 0, 8}, 20);
    const Image picture = Draw();
    EXPECT_EQ(picture.At(32, 32), alone);
    // The flame reaches only about 5 pixels from the middle, so pixel 5 shows the red wall through
    // the water, and the water must have dimmed it.
    EXPECT_LT(picture.At(5, 32).r, alone.r);
}

TEST_F(FramePainterTest, BonesMoveTheVerticesThatFollowThem)
{
    MeshData data = Square(0x000000ff);
    // All four vertices follow bone 1 with full weight, 255.
    data.boneWeights.assign(4, {{1, 0, 0, 0}, {255, 0, 0, 0}});
    data.boneNames = {"Still", "Moved"};
    data.bindPoses.resize(2);
    Mesh red;
    red.SetData(data);
    RenderItem& item = Add(red, {0, 0, 2}, 4);
    // Bones place the vertices in the world by themselves. If the item's own matrix still counted,
    // the square of size 4 would cover the middle; by bone 1 it spans x from 0.5 to 1.5 at depth
    // 2, pixels 40 to 56.
    item.bones = {Matrix4::Translation({0, 0, 2}), Matrix4::Translation({1, 0, 2})};

    const Image picture = Draw();
    EXPECT_EQ(At(picture, 32, 32), Seen::Nothing);
    EXPECT_EQ(At(picture, 48, 32), Seen::Red);
}

TEST_F(FramePainterTest, OneRenderersValuesWinOverItsMaterial)
{
    Mesh white;
    white.SetData(Square(0x00ffffff));
    Material material;
    material.Values().Set("_Color", Colour(1, 0, 0));
    ShaderValues own;
    own.Set("_Color", Colour(0, 1, 0));
    // Both squares share the material, so the first shows that the second one's own values do not
    // leak into it.
    Add(white, {-1, 0, 2}).materials = {&material};
    RenderItem& exception = Add(white, {1, 0, 2});
    exception.materials = {&material};
    exception.values = &own;

    const Image picture = Draw();
    EXPECT_EQ(At(picture, 16, 32), Seen::Red);
    EXPECT_EQ(At(picture, 48, 32), Seen::Green);
}

TEST_F(FramePainterTest, ThingsShadeWhatLiesBehindThemInTheSun)
{
    m_painter.quality.shadowSize = 512;
    m_painter.quality.shadowDistance = 20;
    // Almost no light from around, or the shade would not be dark enough to tell.
    m_world.look.ambientUp = m_world.look.ambientDown = Tint{Colour::White(), 0.01f};
    m_world.look.rim = 0.0f;
    RenderLight sun{.kind = LightKind::Sun, .direction = {0, -1, 1}};
    m_world.lights = {&sun};
    Mesh red;
    red.SetData(Square(0x000000ff));
    Add(red, {0, 0, 8}, 16);
    // The light goes down as fast as it goes forward: from height 2.5 at depth 5.5 it reaches
    // height 0 at depth 8, the middle of the wall. The shade is one unit wide there, 4 pixels, so
    // pixel 10 stays in the sun.
    RenderItem& blind = Add(red, {0, 2.5f, 5.5f}); // outside the picture's middle, between it and the sun
    blind.localToWorld = blind.localToWorld * Matrix4::TRS({}, Quaternion::Euler(0, 180, 0), Vector3::One());

    const Image picture = Draw();
    EXPECT_LT(picture.At(32, 32).r, 0.3f);
    EXPECT_GT(picture.At(10, 32).r, 0.5f);
}

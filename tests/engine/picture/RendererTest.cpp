/*
 * Draws small scenes of coloured squares with a bare renderer into a 64 by 64 texture and checks
 * single pixels of the result. A test fills the world through Add, may change the view, the lights
 * or the quality, and then calls Draw, which runs one whole frame and reads the texture back. At
 * sorts a pixel into a few kinds of colour, so that small differences in shading do not matter.
 * Where pixels cannot tell, the renderer's counters say how much was drawn.
 */
#include "BuiltInShaders.h"

#include "engine/picture/GraphicsContext.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Renderer.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

constexpr int Size = 64;

/// A square that faces the camera, one unit wide.
MeshData Square(uint32_t colour)
{
    MeshData mesh;
    mesh.positions = {{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}};
    mesh.normals.assign(4, Vector3(0, 0, -1));
    // The lowest byte is red and the next one green: 0x000000ff is a red square, 0x0000ff00 a
    // green one.
    mesh.colours.assign(4, colour);
    mesh.indices = {0, 1, 2, 0, 2, 3};
    mesh.bounds = {{}, {0.5f, 0.5f, 0.0f}};
    return mesh;
}

/// A scene without fog, lit from everywhere alike, so that a surface shows its own colour.
class RendererTest : public testing::Test
{
protected:
    RendererTest()
    {
        m_renderer.quality = PictureQuality::Lowest();
        m_renderer.grade = {1.0f, 0.0f, 1.0f, 0.0f, {}, {}};
        m_world.look.ambientUp = m_world.look.ambientDown = Tint{};
        m_world.look.fogThickest = m_world.look.heightFogDensity = 0.0f;
        // At 90 degrees the view reaches as far to each side as it is deep, so a point lands on
        // pixel 32 + 32 * x / z. For x = 1 and z = 2 that is 48; the tests below pick their pixels
        // by this.
        m_view.projection = Matrix4::Perspective(90, 1, 0.1f, 100);
        m_view.clear = RenderView::Clear::Colour;
    }

    RenderItem& Add(const Mesh& mesh, const Vector3& position, float scale = 1.0f)
    {
        // Items are allocated one by one because the world and the caller hold their addresses,
        // which must stay valid while m_items grows. The mesh is not copied and has to live until
        // the last Draw.
        m_items.push_back(std::make_unique<RenderItem>());
        RenderItem& item = *m_items.back();
        item.mesh = &mesh;
        item.localToWorld = Matrix4::TRS(position, Quaternion::Identity(), Vector3::One() * scale);
        item.bounds = {position, Vector3::One() * scale};
        m_world.items.push_back(&item);
        return item;
    }

    Image Draw()
    {
        RenderTexture target({Size, Size, RenderTexture::Format::Colour, true});
        m_renderer.BeginFrame(m_world);
        m_renderer.Draw(m_world, m_view, target);
        m_renderer.EndFrame();
        return target.Read();
    }

    // Declared first, so that it exists before the shaders and the renderer are made and goes
    // after them.
    std::unique_ptr<GraphicsContext> m_context = GraphicsContext::OffScreen();
    test::BuiltInShaders m_shaders;
    Renderer m_renderer;
    RenderWorld m_world;
    RenderView m_view;
    std::vector<std::unique_ptr<RenderItem>> m_items;
};

enum class Seen
{
    Nothing,
    Red,
    Green,
    Other,
};

Seen At(const Image& image, int x, int y)
{
    const Colour colour = image.At(x, y);
    if (colour.r < 0.1f && colour.g < 0.1f && colour.b < 0.1f)
        return Seen::Nothing;
    // White is Other, since neither red nor green exceeds twice the other. Blue counts in the test
    // for darkness alone.
    return colour.r > 2 * colour.g ? Seen::Red : colour.g > 2 * colour.r ? Seen::Green : Seen::Other;
}

} // namespace

TEST_F(RendererTest, DrawsWhatIsNearerOverWhatIsBehind)
{
    Mesh red;
    red.SetData(Square(0x000000ff));
    Mesh green;
    green.SetData(Square(0x0000ff00));
    Add(green, {0, 0, 4}, 8);
    // Covers pixels 32 to 48 both ways. Pixel (40, 24) lies below it and must be green, which also
    // shows that rows count upwards.
    Add(red, {0.5f, 0.5f, 2}); // up and to the right

    const Image picture = Draw();
    EXPECT_EQ(At(picture, 40, 40), Seen::Red);
    EXPECT_EQ(At(picture, 24, 24), Seen::Green);
    EXPECT_EQ(At(picture, 40, 24), Seen::Green);
}

TEST_F(RendererTest, LeavesOutWhatTheCameraDoesNotSee)
{
    Mesh red;
    red.SetData(Square(0x000000ff));
    // One is behind the camera, one far to the side (at depth 5 the view ends at x = 5), and one
    // in plain view but on the layer that the mask leaves out.
    Add(red, {0, 0, -5});
    Add(red, {50, 0, 5});
    Add(red, {0, 0, 5}).layer = 7;
    m_view.layers = ~(1u << 7);
    EXPECT_EQ(At(Draw(), 32, 32), Seen::Nothing);
    EXPECT_EQ(m_renderer.Counters().items, 0u);
}

TEST_F(RendererTest, DrawsEqualThingsTogether)
{
    Mesh red;
    red.SetData(Square(0x000000ff));
    for (int i = 0; i < 10; ++i)
        Add(red, {0.1f * static_cast<float>(i), 0, 5});
    Draw();
    EXPECT_EQ(m_renderer.Counters().draws, 1u);
    EXPECT_EQ(m_renderer.Counters().triangles, 20u);
}

TEST_F(RendererTest, BonesMoveTheVerticesThatFollowThem)
{
    MeshData data = Square(0x000000ff);
    // All four corners follow bone 1 with full weight. It puts the square at x = 1, on pixels 40
    // to 56; bone 0 would put it in the middle, and the item's own matrix, four times as large,
    // would cover both pixels tested.
    data.boneWeights.assign(4, {{1, 0, 0, 0}, {255, 0, 0, 0}});
    data.boneNames = {"Still", "Moved"};
    data.bindPoses.resize(2);
    Mesh red;
    red.SetData(data);
    RenderItem& item = Add(red, {0, 0, 2}, 4);
    item.bones = {Matrix4::Translation({0, 0, 2}), Matrix4::Translation({1, 0, 2})};

    const Image picture = Draw();
    EXPECT_EQ(At(picture, 32, 32), Seen::Nothing);
    EXPECT_EQ(At(picture, 48, 32), Seen::Red);
}

TEST_F(RendererTest, OneRenderersValuesWinOverItsMaterial)
{
    Mesh white;
    white.SetData(Square(0x00ffffff));
    Material material;
    material.Values().Set("_Color", Colour(1, 0, 0));
    ShaderValues own;
    own.Set("_Color", Colour(0, 1, 0));
    Add(white, {-1, 0, 2}).materials = {&material};
    RenderItem& exception = Add(white, {1, 0, 2});
    exception.materials = {&material};
    exception.values = &own;

    const Image picture = Draw();
    EXPECT_EQ(At(picture, 16, 32), Seen::Red);
    EXPECT_EQ(At(picture, 48, 32), Seen::Green);
}

TEST_F(RendererTest, ThingsShadeWhatLiesBehindThemInTheSun)
{
    m_renderer.quality.shadowSize = 512;
    m_renderer.quality.shadowDistance = 20;
    m_world.look.ambientUp = m_world.look.ambientDown = Tint{Colour::White(), 0.01f};
    m_world.look.rim = 0.0f;
    RenderLight sun{.kind = RenderLight::Kind::Sun, .direction = {0, -1, 1}};
    m_world.lights = {&sun};
    Mesh red;
    red.SetData(Square(0x000000ff));
    Add(red, {0, 0, 8}, 16);
    // The light falls one unit for each unit it goes forward. From z = 5.5 to the wall at 8 it
    // sinks by 2.5, so the shadow of this square lands at y = 0, on the middle pixel, while the
    // square itself appears near row 46.
    Add(red, {0, 2.5f, 5.5f}).castsShadow = true; // outside the picture's middle, between it and the sun

    const Image picture = Draw();
    EXPECT_LT(picture.At(32, 32).r, 0.3f);
    EXPECT_GT(picture.At(10, 32).r, 0.5f);
}

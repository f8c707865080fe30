/*
 * Checks the picture of a running scene: cameras, canvases, command buffers, levels of detail,
 * materials, shadows and edge smoothing. Most tests show a few squares, step the engine and look
 * at pixels whose place follows from the 90 degree view: 32 + 32 * x / z. Several then change one
 * thing and step again, since a change to the scene shows in the next frame drawn. Materials,
 * meshes and canvases made within a test are handed over by address and must outlive the steps
 * that use them.
 */
#include "SceneFixture.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/device/Screen.h"
#include "engine/picture/CanvasPicture.h"
#include "engine/picture/CommandBuffer.h"
#include "engine/picture/ContactShade.h"
#include "engine/picture/Light.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/picture/drawing/DrawList.h"
#include "engine/types/TypeBuilder.h"
#include "support/Fields.h"

#include <gmock/gmock.h>

#include <array>

using namespace engine;
using test::At;
using test::Seen;

namespace
{

/// Notes what the camera tells it, and turns the picture green.
class Witness : public Component
{
    ENGINE_TYPE_PLAIN(Witness, Component)

public:
    std::vector<std::string> m_story;

protected:
    void OnBeforeCull(Camera&) override { m_story.push_back("before"); }
    void OnAfterRender(Camera&) override { m_story.push_back("after"); }
    void OnRenderImage(RenderTexture& source, RenderTexture& destination) override
    {
        // What goes on from here is what gets written to destination, so the source has to be
        // passed on by the blit, here with red and green exchanged by the shader's .grba.
        m_story.push_back("image");
        Picture::Blit(source, destination, &m_green);
    }

private:
    Shader m_shader{R"(
#pass Colour cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D _MainTex;
in vec2 vPlace;
out vec4 result;
void main() { result = texture(_MainTex, vPlace).grba; }
)"};
    // Built from m_shader, which therefore has to be declared above it.
    Material m_green{m_shader};
};

using PictureOfScene = test::PictureOfScene;

} // namespace

TEST_F(PictureOfScene, ShowsWhatMovedAndHidesWhatIsOff)
{
    MeshRenderer& thing = Show({0, 0, 2});
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
    EXPECT_TRUE(thing.IsVisible());

    // One unit to the side at depth 2 is 16 pixels, so the square now covers 40 to 56 and has left
    // the middle.
    thing.Transform().SetPosition({1, 0, 2});
    const Image moved = Step();
    EXPECT_EQ(At(moved, 32, 32), Seen::Nothing);
    EXPECT_EQ(At(moved, 48, 32), Seen::Red);

    thing.GetObject()->SetActive(false);
    EXPECT_EQ(At(Step(), 48, 32), Seen::Nothing);
    EXPECT_FALSE(thing.IsVisible());
}

TEST_F(PictureOfScene, KeepsAWarmShaderThroughASweep)
{
    Shader& lit = const_cast<Shader&>(Shader::BuiltIn("Lit"));
    // The address is kept to recognise the program later. Had Drop freed it, the next program
    // could have been given the same address, which is what the first check looks for; asking for
    // the old keywords again must then return the old program.
    const ShaderProgram* warm = lit.Program(0, 0);
    lit.Drop();
    EXPECT_NE(lit.Program(0, lit.KeywordBit("GLOSS")), warm) << "it has not made room for the next";
    EXPECT_EQ(lit.Program(0, 0), warm);
    // Pass 1 does not depend on TORCH, so asking with and without it must give one and the same
    // program, not two equal ones.
    EXPECT_EQ(lit.Program(1, lit.KeywordBit("TORCH")), lit.Program(1, 0)) << "shadows are the same in any light";
}

TEST_F(PictureOfScene, GoesOnWhileAShaderThatItShowsIsWarmedUpForAnother)
{
    Show({0, 0, 2});
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
    // The shader is in use by the square on screen at this moment; warming it up for another use
    // must not disturb what it already draws.
    Picture::WarmUp(Shader::BuiltIn("Lit"), {}, ShaderUse::Rare);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
}

TEST_F(PictureOfScene, DarkensTheGroundUnderAJointUntilItIsLifted)
{
    // Turned by 90 degrees, the square lies flat as a floor one unit below the eye. Pixel (48, 16)
    // looks half a unit right and half a unit down for each unit ahead, so it meets the floor at
    // (1, -1, 2), just where the figure stands.
    Show({0, -1, 2}, 10).Transform().SetRotation(Quaternion::Euler(90, 0, 0));
    SceneObject* figure = SceneObject::Create("Figure");
    SceneObject* foot = SceneObject::Create("Foot", figure);
    figure->Transform().SetPosition({1, -1, 2});
    foot->Transform().SetLocalPosition({});
    ContactShade::Spot spot;
    spot.m_joint = foot;
    spot.m_size = 1.5f;
    figure->AddComponent<ContactShade>()->SetSpots({spot});
    const float standing = Step().At(48, 16).r;

    // Lifted by as much as the spot's size, the joint must leave the floor clearly brighter than
    // before.
    foot->Transform().SetLocalPosition({0, 1.5f, 0});
    EXPECT_LT(standing, 0.9f * Step().At(48, 16).r);
}

TEST_F(PictureOfScene, NoShadeHangsUnderWhoeverStandsAboveTheEye)
{
    Show({0, 0, 9}, 10);
    const float before = Step().At(32, 48).r;
    SceneObject* figure = SceneObject::Create("Figure");
    // Pixel (32, 48) looks half a unit up for each unit ahead and so passes through (0, 1, 2),
    // this very place. A shade drawn there would show against the wall behind it; the values must
    // be exactly equal, as nothing may be drawn.
    figure->Transform().SetPosition({0, 1, 2});
    ContactShade::Spot spot;
    spot.m_joint = figure;
    spot.m_size = 1.5f;
    figure->AddComponent<ContactShade>()->SetSpots({spot});
    EXPECT_EQ(Step().At(32, 48).r, before);
}

TEST_F(PictureOfScene, TellsComponentsOfTheCameraAndPassesTheImageThroughThem)
{
    Show({0, 0, 2});
    Witness* witness = m_eye->AddComponent<Witness>();
    EXPECT_EQ(At(Step(), 32, 32), Seen::Green);
    // ElementsAre wants exactly these three, so one step may call each of them once, and the image
    // comes after the camera has finished rendering.
    EXPECT_THAT(witness->m_story, testing::ElementsAre("before", "after", "image"));

    witness->SetEnabled(false);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
}

TEST_F(PictureOfScene, LaterCamerasDrawOverEarlierOnes)
{
    Show({0, 0, 2});
    SceneObject* second = SceneObject::Create("Weapon");
    Camera* camera = second->AddComponent<Camera>();
    camera->SetDepth(1);
    camera->SetFieldOfView(90);
    // Keeps the colours of the first camera but forgets its depths. Otherwise the green square at
    // depth 9 would lose against the red one at depth 2.
    camera->SetClear(CameraClear::DepthOnly);
    camera->SetCullingMask(1u << 5);
    // Twice as large but at depth 9, it covers about pixels 28 to 36, within the red square's 24
    // to 40. Pixel 26 is therefore still red.
    MeshRenderer& near = Show({0, 0, 9}, 2);
    near.GetObject()->SetLayer(5);
    m_camera->SetCullingMask(~(1u << 5));
    Material green;
    green.Values().Set("_Color", Colour(0, 1, 0));
    Mesh white;
    white.SetData(test::Square(0x00ffffff));
    near.SetSharedMesh(&white);
    near.SetSharedMaterial(&green);

    const Image picture = Step();
    EXPECT_EQ(At(picture, 32, 32), Seen::Green) << "further away, but drawn by the later camera";
    EXPECT_EQ(At(picture, 26, 32), Seen::Red);
}

TEST_F(PictureOfScene, CamerasSideBySideLeaveEachOthersPartAlone)
{
    Show({0, 0, 2}, 10);
    m_camera->SetViewport({0, 0, 0.5f, 1});
    Camera* right = SceneObject::Create("Right")->AddComponent<Camera>();
    right->SetViewport({0.5f, 0, 0.5f, 1});
    right->SetClear(CameraClear::Colour);
    // Sees no layer at all, so the clearing is all that it does. If that went beyond its own half,
    // the red at pixel 16 would be gone.
    right->SetCullingMask(0);
    right->SetDepth(1);
    const Image picture = Step();
    EXPECT_EQ(At(picture, 16, 32), Seen::Red);
    EXPECT_EQ(At(picture, 48, 32), Seen::Nothing);
}

TEST_F(PictureOfScene, ClipsDriveMaterialValuesOfOneRenderer)
{
    Mesh white;
    white.SetData(test::Square(0x00ffffff));
    MeshRenderer& thing = Show({0, 0, 2});
    thing.SetSharedMesh(&white);
    ClipData data{.name = "turn green", .length = 1.0f, .loops = true, .nodes = {}, .values = {}, .events = {}};
    // Made before the curves are put into data, so this clip drives nothing; the one made below
    // drives red and blue.
    AnimationClip still(data);
    // The empty path means the player's own object. Green is not driven and stays at the
    // material's value, so white turns into (0, 1, 0).
    data.values = {{"", "material._Color.r", Curve::Constant(0)}, {"", "material._Color.b", Curve::Constant(0)}};
    AnimationClip green(data);
    ClipPlayer* player = thing.GetObject()->AddComponent<ClipPlayer>();
    player->AddClip(&green, "green");
    player->AddClip(&still, "still");
    player->Play("green");
    EXPECT_EQ(At(Step(), 32, 32), Seen::Green);
    player->Play("still");
    EXPECT_EQ(At(Step(), 32, 32), Seen::Other);
    // Playing a clip without these curves must take the driven values away, not just set them back
    // to white; left behind, they would go on hiding changes to the material.
    EXPECT_TRUE(thing.Values().Empty()) << "it follows its material again";
}

TEST_F(PictureOfScene, PlayersMayRestWhileNobodySeesThem)
{
    MeshData data = test::Square(0x000000ff);
    data.boneNames = {"hips"};
    data.bindPoses = {Matrix4()};
    data.boneWeights.resize(data.positions.size());
    Mesh mesh;
    mesh.SetData(data);
    SceneObject* body = SceneObject::Create("Body");
    body->Transform().SetPosition({0, 0, 3});
    const SceneObject* hips = SceneObject::Create("hips", body);
    SceneObject::Create("Skin", body)->AddComponent<SkinnedMeshRenderer>()->SetSharedMesh(&mesh);
    // The hips climb one unit per second, 0.02 in a step. The test takes nine steps in all, 0.18
    // seconds, so the loop never jumps back to the start and a higher place always means that the
    // clip was played.
    AnimationClip rise(ClipData{.name = "rise",
                                .length = 1.0f,
                                .loops = true,
                                .nodes = {{"hips", {{0.0f, {}}, {1.0f, {0, 1, 0}}}, {}, {}}},
                                .values = {},
                                .events = {}});
    ClipPlayer* player = body->AddComponent<ClipPlayer>();
    player->AddClip(&rise);
    player->SetAnimateOffScreen(false);
    player->Play("rise");

    // Tells whether the hips climb during one step. Two steps go first, because the player acts on
    // what was seen in the frame before, and the camera may just have been turned.
    const auto rises = [&] {
        Step();
        Step(); // what is seen in one frame moves in the next
        const float before = hips->Transform().LocalPosition().y;
        Step();
        return hips->Transform().LocalPosition().y > before;
    };
    EXPECT_TRUE(rises());
    m_eye->Transform().SetRotation(Quaternion::Euler(0, 180, 0));
    EXPECT_FALSE(rises());
    m_eye->Transform().SetRotation({});
    EXPECT_TRUE(rises());
}

TEST_F(PictureOfScene, LevelsOfDetailFollowTheSizeInThePicture)
{
    MeshRenderer& fine = Show({0, 0, 2});
    MeshRenderer& coarse = Show({0, 0, 2});
    LodGroup* group = fine.GetObject()->AddComponent<LodGroup>();
    // The numbers are shares of the picture's height from which a level is used. At 90 degrees a
    // square one unit high takes 1 / (2 * distance) of it: 0.33 at 1.5 gives level 0, 0.125 at 4
    // gives level 1, and 0.01 at 50 is below both, which gives -1 and shows neither.
    group->SetLevels({{0.25f, {&fine}}, {0.05f, {&coarse}}});

    for (const auto& [distance, level] : {std::pair(1.5f, 0), std::pair(4.0f, 1), std::pair(50.0f, -1)})
    {
        fine.Transform().SetPosition({0, 0, distance});
        coarse.Transform().SetPosition({0, 0, distance});
        Step();
        EXPECT_EQ(group->CurrentLevel(), level) << distance;
        EXPECT_EQ(fine.IsVisible(), level == 0) << distance;
        EXPECT_EQ(coarse.IsVisible(), level == 1) << distance;
    }
    // The fine square is still 50 units away, where the group had hidden it. Once it is out of the
    // group, it must be shown again at any size.
    group->SetLevels({{0.0f, {&coarse}}});
    Step();
    EXPECT_TRUE(fine.IsVisible()) << "no longer one of its forms";
    group->SetLevels({{0.25f, {&fine}}, {0.05f, {&coarse}}});
    Picture::Quality().finestLod = 1;
    // Half the picture's height would choose level 0, but the quality allows nothing finer than
    // level 1.
    fine.Transform().SetPosition({0, 0, 1});
    Step();
    EXPECT_EQ(group->CurrentLevel(), 1);
    Picture::Quality() = {};
}

TEST_F(PictureOfScene, AFormFadesIntoTheNextForWhoeverWalksTowardsIt)
{
    Mesh green;
    green.SetData(Square(0x0000ff00));
    // At 2.05 the square takes 0.244 of the height, just under the 0.25 of the fine form. A step
    // of 0.1 towards it makes that 0.256 and starts the change.
    MeshRenderer& fine = Show({0, 0, 2.05f});
    fine.SetSharedMesh(&green);
    MeshRenderer& coarse = Show({0, 0, 2.05f});
    fine.GetObject()->AddComponent<LodGroup>()->SetLevels({{0.25f, {&fine}}, {0.05f, {&coarse}}});
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);

    m_eye->Transform().SetPosition({0, 0, 0.1f});
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
    // In the first frame of the change both forms are drawn, and the old one still prevails.
    EXPECT_TRUE(fine.IsVisible() && coarse.IsVisible());
    // More than half a second passes in these two steps, enough for the fade to end and for the
    // old form to vanish.
    m_engine.Step(0.3f);
    m_engine.Step(0.3f);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Green);
    EXPECT_FALSE(coarse.IsVisible());
}

TEST_F(PictureOfScene, CanvasesLieOverThePicture)
{
    Show({0, 0, 2}, 10);
    CanvasPicture controls;
    // A canvas on the screen is measured in pixels, so this one fills the quarter from (0, 0) to
    // (32, 32). The highest byte is opacity, here full.
    const CanvasVertex corners[] = {{{0, 0, 0}, 0xff00ff00, {}, {}},
                                    {{0, 32, 0}, 0xff00ff00, {}, {}},
                                    {{32, 32, 0}, 0xff00ff00, {}, {}},
                                    {{32, 0, 0}, 0xff00ff00, {}, {}}};
    const uint16_t indices[] = {0, 1, 2, 0, 2, 3};
    controls.Add(corners, indices, {});
    RenderCanvas canvas;
    canvas.picture = &controls;
    canvas.onScreen = true;
    Picture::Add(canvas);

    const Image picture = Step();
    EXPECT_EQ(picture.At(16, 16), Colour(0, 1, 0)) << "its own colour, not graded";
    EXPECT_EQ(At(picture, 48, 48), Seen::Red);
    // The canvas and its picture are locals that Picture refers to, so it has to be taken out
    // before they go.
    Picture::Remove(canvas);
    EXPECT_EQ(At(Step(), 16, 16), Seen::Red);
}

TEST_F(PictureOfScene, NothingIsDrawnBelowACanvasThatFillsTheView)
{
    SetField(*m_camera, "m_overPicture", true);
    Camera* second = SceneObject::Create("Second")->AddComponent<Camera>();
    second->SetDepth(1);
    second->SetClear(CameraClear::Nothing);
    SetField(*second, "m_overPicture", true);
    // Sees the canvas on layer 5 but not the square, which keeps its default layer. As this camera
    // clears nothing, the first camera's picture remains wherever the canvas does not cover it.
    second->SetCullingMask(1u << 5);
    const MeshRenderer& thing = Show({0, 0, 2}, 10);
    const uint16_t indices[] = {0, 1, 2, 2, 3, 0};
    // Lays a canvas of this half-width before the second camera for one frame and returns the
    // picture. It is removed again before the function ends, since the canvas and its picture are
    // locals.
    const auto show = [&](float size, uint32_t colour) {
        CanvasPicture cover;
        const CanvasVertex corners[] = {{{-size, -size, 0}, colour, {}, {}},
                                        {{-size, size, 0}, colour, {}, {}},
                                        {{size, size, 0}, colour, {}, {}},
                                        {{size, -size, 0}, colour, {}, {}}};
        cover.Add(corners, indices, {});
        RenderCanvas canvas{
            .picture = &cover, .camera = second, .placement = Matrix4::Translation({0, 0, 300}), .layer = 5};
        Picture::Add(canvas);
        const Image picture = Step();
        Picture::Remove(canvas);
        return picture;
    };
    EXPECT_EQ(At(show(400, 0xff00ff00), 32, 32), Seen::Green);
    // Not merely covered: under an opaque canvas that fills the view, the square is not drawn at
    // all. With half opacity, below, it has to be.
    EXPECT_FALSE(thing.IsVisible());
    EXPECT_GT(show(400, 0x8000ff00).At(32, 32).r, 0.2f) << "it shines through";
    EXPECT_TRUE(thing.IsVisible());
    EXPECT_EQ(At(show(150, 0xff00ff00), 2, 32), Seen::Red) << "the canvas leaves a margin";
}

TEST_F(PictureOfScene, CommandBuffersDrawWhatIsNotHidden)
{
    Show({0.5f, 0, 1.5f}); // hides the right half
    MeshRenderer& thing = Show({0, 0, 2});
    RenderTexture glow({64, 64, RenderTexture::Format::Colour});
    Material plain;
    auto commands = std::make_shared<CommandBuffer>();
    commands->TakeTemporary("Glow", glow.GetSettings());
    // Glow gets its own colours but shares the depths of the camera, so what other things hide is
    // left out when the square is drawn again. For that reason only the colour is cleared next;
    // the depths are still needed.
    commands->SetTarget("Glow", CommandBuffer::DepthOf::Camera);
    commands->ClearTarget(CommandBuffer::Clear::Colour, Colour::Black());
    commands->Draw(thing, plain);
    commands->Blit("Glow", glow);
    // The moment matters: before the drawing there would be no depths to compare with.
    m_camera->AddCommandBuffer(CameraMoment::AfterDrawing, commands);
    Step();

    const Image picture = glow.Read();
    EXPECT_EQ(At(picture, 28, 32), Seen::Red);
    EXPECT_EQ(At(picture, 40, 32), Seen::Nothing);
}

TEST_F(PictureOfScene, ARenderersOwnMaterialsStayWhenOthersJoinThem)
{
    Mesh white;
    white.SetData(test::Square(0x00ffffff));
    Material shared;
    MeshRenderer& thing = Show({0, 0, 2});
    thing.SetSharedMesh(&white);
    thing.SetSharedMaterial(&shared);
    // Asking for the own material puts a copy in place of the shared one, so the colour set here
    // must not reach the material that others may use.
    thing.OwnMaterial().Values().Set("_Color", Colour(0, 1, 0));
    EXPECT_FALSE(shared.Values().Has("_Color"));

    std::vector<Ref<Material>> more = thing.SharedMaterials();
    more.push_back(more[0]);
    thing.SetSharedMaterials(more);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Green);
    // The list came back with the renderer's own material in it, now twice. Asking for the second
    // as its own must return that same one, not make another copy.
    EXPECT_EQ(&thing.OwnMaterial(1), more[0].get());
}

TEST_F(PictureOfScene, FurtherMaterialsLieOverTheLastPart)
{
    Mesh white;
    white.SetData(test::Square(0x00ffffff));
    std::array<Material, 3> skins;
    for (size_t i = 0; i < skins.size(); ++i)
        skins[i].Values().Set("_Color", i == 2 ? Colour(0, 1, 0) : Colour(1, 0, 0));
    MeshRenderer& thing = Show({0, 0, 2});
    thing.SetSharedMesh(&white);
    // The square has one part but gets two materials, and below three. Those beyond the number of
    // parts draw the last part once more at the same depth, so the last in the list is what one
    // sees.
    thing.SetSharedMaterials({&skins[0], &skins[1]});
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
    thing.SetSharedMaterials({&skins[0], &skins[1], &skins[2]});
    EXPECT_EQ(At(Step(), 32, 32), Seen::Green);
}

TEST_F(PictureOfScene, CommandBuffersMayDrawBeforeEverythingElse)
{
    Mesh white;
    white.SetData(test::Square(0x00ffffff));
    Material green;
    green.Values().Set("_Color", Colour(0, 1, 0));
    auto wall = std::make_shared<CommandBuffer>();
    wall->Draw(white, Matrix4::TRS({0, 0, 4}, {}, Vector3::One() * 8), green);
    auto broken = std::make_shared<CommandBuffer>();
    // This name was never taken as a temporary. The buffer is added before the good one to show
    // that its failure neither stops the next buffer nor leaves it with a wrong target.
    broken->SetTarget("Nobody took this");
    m_camera->AddCommandBuffer(CameraMoment::BeforeDrawing, broken);
    m_camera->AddCommandBuffer(CameraMoment::BeforeDrawing, wall);
    Show({0, 0, 2});

    const Image picture = Step();
    EXPECT_EQ(At(picture, 32, 32), Seen::Red);
    // The wall, 8 wide at depth 4, fills the view exactly, and the square covers pixels 24 to 40.
    // At 5 one sees the wall alone.
    EXPECT_EQ(At(picture, 5, 32), Seen::Green);
}

TEST_F(PictureOfScene, CamerasDrawIntoTexturesAtOnceAndWithTheirCanvases)
{
    Show({0, 0, 2}, 10);
    CanvasPicture controls;
    // At depth 1 the view reaches from -1 to 1, so these corners cover the left half of the
    // texture from top to bottom.
    const CanvasVertex corners[] = {{{-1, -1, 0}, 0xff00ff00, {}, {}},
                                    {{-1, 1, 0}, 0xff00ff00, {}, {}},
                                    {{0, 1, 0}, 0xff00ff00, {}, {}},
                                    {{0, -1, 0}, 0xff00ff00, {}, {}}};
    const uint16_t indices[] = {0, 1, 2, 0, 2, 3};
    controls.Add(corners, indices, {});
    RenderCanvas canvas{.picture = &controls, .camera = m_camera, .placement = Matrix4::Translation({0, 0, 1})};
    Picture::Add(canvas);
    RenderTexture texture({64, 64, RenderTexture::Format::Colour, true});
    m_camera->SetTargetTexture(&texture);
    Picture::Grade().vignette = 1.0f;
    // Draws at once, without a step of the engine, so the texture can be read right afterwards.
    m_camera->Render();

    const Image picture = texture.Read();
    EXPECT_EQ(At(picture, 16, 32), Seen::Green);
    EXPECT_EQ(At(picture, 48, 32), Seen::Red);
    // Changed after the canvas was added, and it must still count: Picture looks at the canvas
    // itself and not at a copy.
    canvas.layer = 5;
    m_camera->SetCullingMask(~(1u << canvas.layer));
    m_camera->Render();
    EXPECT_NE(At(texture.Read(), 16, 32), Seen::Green) << "layers that a camera does not see are canvases' too";
    EXPECT_NEAR(picture.At(63, 63).r, picture.At(40, 32).r, 0.02f) << "only the screen has dark corners";
    // The one camera of the scene draws into the texture, so none is left for the screen.
    EXPECT_EQ(At(Step(), 48, 32), Seen::Nothing) << "nothing draws on the screen";
    Picture::Remove(canvas);
}

TEST_F(PictureOfScene, PassesOverThePictureCanReadHowFarThingsAre)
{
    const Shader nearThings(R"(
#pass Colour cull=None depthTest=Always depthWrite=off
#vertex
#include "Screen.glsl"
#fragment
uniform sampler2D _CameraDepthTexture;
in vec2 vPlace;
out vec4 result;
void main() { result = vec4(texture(_CameraDepthTexture, vPlace).r < 1.0 ? 1.0 : 0.0, 0.0, 0.0, 1.0); }
)");
    const Material near(nearThings);
    RenderTexture found({64, 64, RenderTexture::Format::Colour});
    auto commands = std::make_shared<CommandBuffer>();
    // The shader does not read the source, so the target is given for both. It writes red where
    // the depth is below 1, the value left by clearing, and black where nothing was drawn.
    commands->Blit(found, found, &near);
    m_camera->SetDepthTexture(true);
    m_camera->AddCommandBuffer(CameraMoment::AfterDrawing, commands);
    Show({1, 0, 2});
    Step();
    EXPECT_EQ(At(found.Read(), 48, 32), Seen::Red);
    EXPECT_EQ(At(found.Read(), 16, 32), Seen::Nothing);
}

TEST_F(PictureOfScene, PlacesInTheWorldAndOnTheScreenCorrespond)
{
    m_eye->Transform().SetLocal({1, 2, 3}, Quaternion::Euler(10, 40, 0), Vector3::One());
    m_camera->SetViewport({0, 0, 0.5f, 1});
    // Half a unit left of the view's middle, one above it and five ahead, given in the camera's
    // own space. The scale is one, so 5 is also the depth that the pixel's z must carry.
    const Vector3 point = m_eye->Transform().TransformPoint({-0.5f, 1, 5});
    const Vector3 pixel = m_camera->WorldToScreen(point);
    EXPECT_LT(pixel.x, 16) << "left of the middle of the left half";
    EXPECT_GT(pixel.y, 32);
    EXPECT_NEAR(pixel.z, 5, 1e-4f);
    EXPECT_LT(Distance(m_camera->ScreenToWorld(pixel), point), 1e-3f);
    const Ray ray = m_camera->ScreenToRay({pixel.x, pixel.y});
    // The cross product of two unit vectors has no length when they lie along one line, so the ray
    // must lead through the point.
    EXPECT_LT(Cross(ray.direction, (point - ray.origin).Normalised()).Length(), 1e-3f);
}

TEST_F(PictureOfScene, BoardsStayBeforeTheirWallFarFromTheOrigin)
{
    Mesh green;
    green.SetData(test::Square(0x0000ff00));
    m_camera->SetFieldOfView(40);
    Show({0, 0, 1560}, 60);
    // Only 0.01 behind the red board. Floats near 1560 are about 0.00012 apart, so the gap is some
    // 80 of their smallest steps, and positions rounded carelessly on the way to the screen would
    // let green through.
    Show({0, 0, 1560.01f}, 64).SetSharedMesh(&green);
    for (int step = 0; step < 20; ++step)
    {
        // Moves and turns the camera a little each time, by at most 2.6 units and about 5 degrees,
        // so that rounding falls differently while the red board still fills the picture.
        const float way = static_cast<float>(step) * 0.137f;
        m_eye->Transform().SetLocal({0.2f * way, 1.7f, 1500 + way}, Quaternion::Euler(way, 2 * way, way),
                                    Vector3::One());
        const Image picture = Step();
        for (int y = 4; y < 64; y += 8)
            for (int x = 4; x < 64; x += 8)
                ASSERT_EQ(At(picture, x, y), Seen::Red) << x << ", " << y << " in step " << step;
    }
}

TEST_F(PictureOfScene, ThePictureTakesTheScreensResolution)
{
    Screen::SetResolution(40, 20);
    const Image picture = Step();
    EXPECT_EQ(picture.width, 40);
    EXPECT_EQ(picture.height, 20);
}

TEST_F(PictureOfScene, NoBrightLineRunsAlongTheEdgeOfAShadow)
{
    Picture::Look().ambientUp.strength = Picture::Look().ambientDown.strength = 0.1f;
    Show({0, 0, 1}, 4);
    SceneObject* sun = SceneObject::Create("Sun");
    sun->Transform().SetRotation(Quaternion::Euler(0, 45, 0));
    sun->AddComponent<Light>()->SetKind(LightKind::Sun);
    // Beside the picture; its shadow ends within it, a little aslant, so that each row meets the edge elsewhere.
    Show({-2.5f, 0, -0.5f}, 2).Transform().SetRotation(Quaternion::Euler(0, 180, 2));
    const Image picture = Step();
    EXPECT_GT(picture.At(62, 32).r, picture.At(1, 32).r + 0.2f) << "there is no shadow";
    for (int y = 0; y < 64; ++y)
        for (int x = 1; x < 64; ++x)
            ASSERT_GE(picture.At(x, y).r, picture.At(x - 1, y).r - 0.03f) << x << ", " << y;
}

TEST_F(PictureOfScene, SmoothingLeavesAStarWhole)
{
    Picture::Quality().samples = 1;
    Picture::Quality().smoothsEdges = true;
    // The width of a pixel at depth 1, where the view is 2 wide and has 64 pixels.
    constexpr float Pixel = 1.0f / 32;
    Mesh glimmer;
    glimmer.SetData(Square(0x00000060));
    Show({0.5f * Pixel, 0.5f * Pixel, 1}, 0.6f * Pixel);
    // Sits on the pixel above the first, in a darker red. Together they make a star two pixels
    // high; in both rows it has to stay brighter than its neighbours, or the smoothing has torn it
    // apart.
    Show({0.5f * Pixel, 1.5f * Pixel, 1}, 0.6f * Pixel).SetSharedMesh(&glimmer);
    const Image picture = Step();
    for (const int row : {32, 33})
        for (const int beside : {31, 33})
            EXPECT_GT(picture.At(32, row).r, picture.At(beside, row).r) << row << ": it falls into dashes";
}

TEST_F(PictureOfScene, SmoothingGrowsNoHornsOnALitWindow)
{
    Picture::Quality().samples = 1;
    Picture::Quality().smoothsEdges = true;
    constexpr float Pixel = 1.0f / 32;
    // Four pixels wide, from 30 to 33. The loop looks at the four pixels diagonally outside its
    // corners, where smoothing must not spill any light.
    Show({0, 0, 1}, 4 * Pixel);
    const Image picture = Step();
    EXPECT_GT(picture.At(30, 30).r, 0.5f);
    for (const int x : {29, 34})
        for (const int y : {29, 34})
            EXPECT_LT(picture.At(x, y).r, 0.1f) << x << ", " << y;
}

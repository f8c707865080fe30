/*
 * Draws squares in a scene and judges the picture by single pixels: whether a changed texture
 * reaches the next picture, what a glossy surface mirrors, and which pass of a shader is drawn.
 * Meshes, textures and materials are locals handed over by address, so they must live through each
 * Step that draws them.
 */
#include "SceneFixture.h"

#include "engine/picture/FloatTexture.h"

using namespace engine;
using test::At;
using test::Seen;

namespace
{

using TextureInScene = test::PictureOfScene;

// The upper right corner gets (1, 1), so texels lie in the picture as they do in the texture.
MeshData TexturedSquare()
{
    MeshData square = test::Square(0x00ffffff);
    square.texture[0] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    return square;
}

} // namespace

TEST_F(TextureInScene, CodeMayPaintPixelByPixel)
{
    Mesh mesh;
    mesh.SetData(TexturedSquare());
    FloatTexture board(2, 2, Colour(1, 0, 0));
    Material screen(Shader::BuiltIn("Unlit/Texture"));
    screen.Values().Set("_MainTex", &board);
    MeshRenderer& thing = Show({0, 0, 2}, 2);
    thing.SetSharedMesh(&mesh);
    thing.SetSharedMaterial(&screen);
    EXPECT_EQ(At(Step(), 40, 40), Seen::Red);

    board.Set(1, 1, Colour(0, 1, 0));
    // Wrapped round, this would land on texel (0, 1) and turn the pixel at (24, 40) green.
    board.Set(2, 1, Colour(0, 1, 0)); // outside
    const Image picture = Step();
    EXPECT_EQ(At(picture, 40, 40), Seen::Green);
    EXPECT_EQ(At(picture, 24, 40), Seen::Red);
}

TEST_F(TextureInScene, ShiningThingsMirrorWhatTheSceneNames)
{
    Image strip(6, 1, Colour::Black());
    strip.Set(0, 0, Colour(0, 1, 0)); // to the right
    strip.Set(1, 0, Colour(1, 0, 0)); // to the left
    Texture around(strip);
    MeshData data = test::Square(0);
    data.surfaces.assign(4, {.gloss = 255});
    Mesh mirror;
    mirror.SetData(data);
    MeshRenderer& thing = Show({0, 0, 2}, 2);
    thing.SetSharedMesh(&mirror);
    Picture::SetReflection(&around);
    // Taking red from green cancels light that has as much of both. At yaw -45 the normal points
    // midway between the eye and the right, so the middle pixel mirrors the green side.
    const auto greenMoreThanRed = [&](float yaw) { // water tints what it mirrors
        thing.Transform().SetRotation(Quaternion::Euler(0, yaw, 0));
        const Colour seen = Step().At(32, 32);
        return seen.g - seen.r;
    };
    EXPECT_GT(greenMoreThanRed(-45), 0.01f);
    EXPECT_LT(greenMoreThanRed(45), -0.01f);
    // The texture is a local, so the picture must let go of it before the test ends.
    Picture::SetReflection(nullptr);
    EXPECT_NEAR(greenMoreThanRed(-45), greenMoreThanRed(45), 0.005f) << "the sky";
}

TEST_F(TextureInScene, ShadersLeaveOutWhatIsTooFine)
{
    const auto pass = [](const std::string& state, const std::string& colour) {
        return "#pass Colour " + state +
               "\n#vertex\n#include \"Vertex.glsl\"\nvoid main() { gl_Position = InPicture(ReadPlace()); }"
               "\n#fragment\nout vec4 result;\nvoid main() { result = vec4(" +
               colour + ", 1.0); }\n";
    };
    Shader shader(pass("lod=400", "1.0, 0.0, 0.0") + pass("lod=398", "0.0, 1.0, 0.0"));
    Material material(shader);
    Show({0, 0, 2}).SetSharedMaterial(&material);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
    // The pass with 400 is now above the limit and the one with 398 still fits; at 100 neither
    // does.
    shader.SetMaximumLod(399);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Green);
    shader.SetMaximumLod(100);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Nothing);
}

/*
 * Packs small picture files with the real packer and looks at the images that land in the bundle.
 * The fixture writes a scratch asset folder with a light, a model, a clip and a base picture;
 * tests add or change files there, call Pack, and then read pixels, logged faults or the number of
 * scenes drawn. The cache folder outlives a call of Pack, so a second call within a test shows
 * what is drawn again and what is reused.
 */
#include "app/GameTypes.h"
#include "engine/Engine.h"
#include "engine/assets/ZipBundle.h"
#include "engine/log/Log.h"
#include "engine/picture/Picture.h"
#include "pack/AssetFiles.h"
#include "pack/Packer.h"

#include <gmock/gmock.h>

namespace
{

/// A red post with a green head, which a clip tips over to the right, in the game's shaders and a plain light.
class PictureTest : public testing::Test
{
protected:
    PictureTest()
    {
        RegisterGameTypes();
        // Clears what an earlier test left, above all its cache, which would change the number of
        // scenes drawn.
        std::filesystem::remove_all(m_folder);
        std::filesystem::create_directories(m_folder / "assets/resources");
        // A copy, because one test changes a shader and must not touch the real assets.
        std::filesystem::copy(pack::AssetFolder() / "resources/Shaders", m_folder / "assets/resources/Shaders",
                              std::filesystem::copy_options::recursive);
        Write("world/Noon.asset.json", R"({"type": "LevelLightingDefinition", "m_ambientLightColour": "white",
            "m_lightingPrefab": "Sun", "m_look": {"fogThickest": 0}})");
        Write("world/Sun.template.json",
              R"({"rotation": [30, 40, 0], "components": [{"type": "Light", "m_kind": "Sun"}]})");
        Write("world/Head.mesh.json", R"({"piece": true, "parts": [{"box": [1, 1, 1], "colour": "#00c000"}]})");
        // The post reaches from 0 to 3 and the head, a box of 1 around 3.5, from 3 to 4, so it
        // sits on top. As the head hangs on the foot, the clip tips both by turning the foot.
        Write("world/Post.mesh.json", R"({"nodes": {"foot": {}, "head": {"in": "foot", "at": [0, 3.5, 0]}}, "parts": [
            {"node": "foot", "box": [1, 3, 1], "at": [0, 1.5, 0], "colour": "#c00000"},
            {"node": "head", "from": "Head"}]})");
        Write("world/tip.clip.json", R"({"length": 2, "nodes": {"foot": {"turn": [0, 0, "-90 * time"]}}})");
        Write("world/Prop.template.json", R"({"from": "Post", "components": [{"type": "BoxCollider"}]})");
        Write("ui/Base.picture.json", R"({"piece": true, "size": [20, 20], "style": "CutOut", "light": "world:Noon",
            "camera": {"fieldOfView": 2, "margin": 0.1}, "children": [{"name": "Model", "from": "world:Prop"}]})");
        // The listener holds a pointer to this fixture, so the destructor has to remove it.
        m_listener = engine::Log::AddListener(engine::Log::Thread::Any,
                                              [this](const engine::LogLine& line) { m_faults.push_back(line.text); });
    }
    ~PictureTest() override { engine::Log::RemoveListener(m_listener); }

    void Write(const std::string& file, const std::string& text)
    {
        std::filesystem::create_directories((m_folder / "assets" / file).parent_path());
        std::ofstream(m_folder / "assets" / file) << text;
    }
    bool Pack()
    {
        // Leaves only what the coming run logs, so tests can compare the faults of a single build.
        m_faults.clear();
        engine::EngineSettings settings;
        settings.contentFolder = "/dev/null";
        const engine::Engine engine(settings);
        // The counter is not reset for a new engine, so the scenes of this run are the difference.
        const uint32_t framesBefore = engine::Picture::FrameNumber();
        const bool packed =
            pack::Packer({m_folder / "assets", m_folder / "content", m_folder / "cache", SourceRoot()}).Run();
        m_scenesDrawn = engine::Picture::FrameNumber() - framesBefore;
        return packed;
    }
    std::shared_ptr<const engine::BundleFile> Bundle() const
    {
        // Opened anew for each call, so it shows the content of the latest run.
        return engine::ZipBundle::Open(m_folder / "content/AssetBundles/ui", 0);
    }
    engine::Image Packed(const std::string& name) const
    {
        const auto bundle = Bundle();
        // Throws when the bundle has no picture of that name.
        const std::vector<std::byte> png = bundle->ReadBytes(bundle->Find(name).at(0));
        return engine::Image::FromPng({reinterpret_cast<const uint8_t*>(png.data()), png.size()});
    }

    std::filesystem::path m_folder = ScratchFolder() / "pictures";
    std::vector<std::string> m_faults;
    uint32_t m_scenesDrawn = 0;

private:
    int m_listener = 0;
};

/// Nothing, or the strongest of red, green and blue.
char LetterOfPixel(const engine::Colour& colour)
{
    if (colour.a < 0.1f)
        return '.';
    // Blue wins a tie, so white and grey read as 'b', and red has to be strictly above green.
    return colour.b >= std::max(colour.r, colour.g) ? 'b' : colour.r > colour.g ? 'r' : 'g';
}

// The smoke has a range of sizes to choose from, and the pose stops the clip at 0.2, where the
// post leans by 18 degrees. Both must come out alike however often the picture is drawn.
constexpr const char* SmokingPost = R"({"from": "Base", "style": "Scene", "camera": {"fieldOfView": 40}, "children": [
    {"name": "Model", "pose": {"clip": "world:tip", "at": 0.2}},
    {"name": "Smoke", "components": [{"type": "ParticleSystem", "m_size": {"m_least": 0.5, "m_most": 2}}]}]})";

} // namespace

TEST_F(PictureTest, ShowsWhatTheFileSays)
{
    struct Case
    {
        std::string name;
        std::string says;
        std::string seen; // at the places below
    };
    // Of 40 by 40 pixels: the middle, top, left and right within the margin, and the margin above.
    const std::pair<int, int> places[] = {{20, 20}, {20, 32}, {7, 20}, {32, 20}, {20, 38}};
    // In "Whole" the margin of 0.1 takes 4 of 40 pixels on each side, which leaves 32 for a height
    // of 4, or 8 for each metre. The post is then red from 4 to 28 and green up to 36, with y
    // counting upward, and covers x from 16 to 24. So the middle is red, the top green and the
    // other three places are empty.
    const Case cases[] = {
        {"Whole", R"("style": "CutOut")", "rg..."},
        {"Posed", R"("children": [{"name": "Model", "pose": {"clip": "world:tip", "at": 1}}])", "r.rg."},
        {"Close", R"("camera": {"on": "head"})", "gggg."},
        {"Tilted", R"("camera": {"rotation": [0, 0, -90]})", "r.gr."},
        {"Placed", R"("camera": {"position": [0, 1, -10]})", "rrrrr"},
        {"Shape", R"("style": "Silhouette", "colour": "#0000ff")", "bb..."},
    };
    for (const Case& each : cases)
        Write("ui/" + each.name + ".picture.json", R"({"from": "Base", )" + each.says + "}");
    Write("ui/Edges.picture.json", R"({"from": "Close", "style": "Lines", "colour": "#0000ff"})");
    Write("ui/Edged.picture.json", R"({"from": "Close", "edge": "#0000ff"})");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);

    for (const Case& each : cases)
    {
        const engine::Image picture = Packed(each.name);
        // The base asks for a size of 20, and the image has twice as many pixels.
        ASSERT_EQ(picture.width, 40);
        std::string seen;
        for (const auto& [x, y] : places)
            seen += LetterOfPixel(picture.At(x, y));
        EXPECT_EQ(seen, each.seen) << each.name;
    }
    // The head fills 4 to 36 here. "Lines" leaves its inside empty and draws on pixel 4, its
    // outermost, while "edge" colours pixel 3 just outside and leaves the head as it is.
    EXPECT_EQ(LetterOfPixel(Packed("Edges").At(20, 20)), '.');
    EXPECT_EQ(LetterOfPixel(Packed("Edges").At(4, 20)), 'b');
    EXPECT_EQ(LetterOfPixel(Packed("Edged").At(3, 20)), 'b');
    EXPECT_EQ(LetterOfPixel(Packed("Edged").At(4, 20)), 'g');
    // A piece serves other files and is not packed itself.
    EXPECT_THAT(Bundle()->Find("Base"), testing::IsEmpty());
    // The pictures are made from things in world, but the finished images no longer need that
    // bundle.
    EXPECT_THAT(Bundle()->Dependencies(), testing::IsEmpty());
}

TEST_F(PictureTest, IsDrawnAgainOnlyWhenWhatItShowsChanges)
{
    struct Case
    {
        std::string file;
        std::string text;
        uint32_t drawn;
    };
    // The order matters, as each case changes one file on top of the cases before it. Going back
    // to the unscaled prop draws nothing, because the cache still holds the picture for that
    // state. A collider is not visible and so changes nothing, but a shader counts by its text,
    // even for an added line break.
    const Case cases[] = {
        {"ui/Post.picture.json", SmokingPost, 1},
        {"ui/Post.picture.json", std::string("// A comment.\n") + SmokingPost, 0},
        {"world/Another.mesh.json", R"({"parts": [{"box": [1, 1, 1], "colour": "#808080"}]})", 0},
        {"world/Prop.template.json", R"({"from": "Post", "components": [{"type": "SphereCollider"}]})", 0},
        {"world/Prop.template.json", R"({"from": "Post", "scale": 2})", 1},
        {"world/Prop.template.json", R"({"from": "Post"})", 0}, // as another checkout has it
        {"world/Head.mesh.json", R"({"piece": true, "parts": [{"box": [1, 1, 1], "colour": "#0000c0"}]})", 1},
        {"world/tip.clip.json", R"({"length": 2, "nodes": {"foot": {"turn": [0, 0, "90 * time"]}}})", 1},
        {"world/Sun.template.json", R"({"components": [{"type": "Light", "m_kind": "Sun"}]})", 1},
        {"resources/Shaders/Fog.glsl", pack::ReadAsset("resources/Shaders/Fog.glsl") + "\n", 1},
    };
    for (const Case& each : cases)
    {
        Write(each.file, each.text);
        ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);
        EXPECT_EQ(m_scenesDrawn, each.drawn) << each.file << ": " << each.text.substr(0, 80);
    }
}

TEST_F(PictureTest, IsTheSameWhateverWasDrawnBefore)
{
    Write("ui/Post.picture.json", SmokingPost);
    ASSERT_TRUE(Pack());
    const engine::Image alone = Packed("Post");

    // Otherwise the second run would take the picture from the cache and prove nothing.
    std::filesystem::remove_all(m_folder / "cache");
    // The name sorts ahead of "Post", and its other camera and blur differ from what "Post" needs.
    Write("ui/Before.picture.json", R"({"from": "Post", "camera": {"position": [1, 2, -8]}, "blurred": true})");
    ASSERT_TRUE(Pack());
    // Compared inside EXPECT_TRUE, so a failure does not print the pixels.
    EXPECT_TRUE(Packed("Post").pixels == alone.pixels);
}

TEST_F(PictureTest, MistakesFailEveryBuildWithFileAndPlace)
{
    // The files are written as one line, so faults that give a line say 1; the last two name the
    // file alone.
    const std::pair<std::string, std::string> cases[] = {
        {R"("stile": "Scene")", ":1: PictureSetup has no field 'stile'"},
        {R"("light": "world:Night")", ":1: there is no LevelLightingDefinition 'world:Night'"},
        {R"("children": [{"name": "Model", "pose": {"clip": "world:top"}}])", ":1: there is no AnimationClip"},
        {R"("children": [{"name": "Lamp", "components": [{"type": "Lihgt"}]}])", ":1: unknown type 'Lihgt'"},
        {R"("camera": {"on": "tail"})", ": the camera finds nothing to frame at 'tail'"},
        {R"("size": [20, 0])", ": a picture needs a \"size\""},
    };
    for (const auto& [says, fault] : cases)
    {
        Write("ui/Post.picture.json", R"({"from": "Base", )" + says + "}");
        // The second build must report the fault again, so a failed picture may not pass as done
        // through the cache.
        for (int build = 0; build < 2; ++build)
        {
            EXPECT_FALSE(Pack()) << says;
            // Exactly one message is allowed, so a mistake must not set off further ones.
            EXPECT_THAT(m_faults, testing::ElementsAre(testing::HasSubstr("ui/Post.picture.json" + fault)));
        }
    }
}

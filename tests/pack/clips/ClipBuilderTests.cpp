/*
 * Builds animation clips from JSON text and checks the curves by sampling them. Build serves the
 * files of a test from a map and adds a small leg model, and TrackOf picks out the track of one
 * node. Most tests compare samples within a tolerance, because the builder reduces the motion to
 * few keys. The last two tests run over the real assets instead and guard their contents as well
 * as the code.
 */
#include "base/Errors.h"
#include "pack/AssetFiles.h"
#include "pack/clips/ClipBuilder.h"
#include "pack/clips/ClipSampler.h"
#include "pack/meshes/PartReader.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>

using namespace pack;
using engine::ClipData;
using engine::Quaternion;
using engine::Vector3;

namespace
{

// Takes the files by value so that it can add the model without changing the caller's map. A path
// that is not in the map makes at() throw.
ClipData Build(std::map<std::string, std::string> files, const std::string& path = "test.clip.json")
{
    // A straight leg of two boxes. The hip is at height 1, each box is 0.5 long and hangs below
    // its node, so the lower one ends exactly at height 0.
    files["legs.mesh.json"] = R"({
        "nodes": {"hip": {"at": [0, 1, 0]}, "knee": {"in": "hip", "at": [0, -0.5, 0]}},
        "parts": [{"node": "hip", "box": [0.1, 0.5, 0.1], "at": [0, -0.25, 0]},
                  {"node": "knee", "box": [0.1, 0.5, 0.1], "at": [0, -0.25, 0]}]})";
    return BuildClip(path, [&](const std::string& name) { return files.at(name); }).clip;
}

// The result refers into the clip, which must outlive it. Build's result therefore has to be kept
// in a variable first. A missing track throws, and one test relies on that.
const ClipData::NodeTrack& TrackOf(const ClipData& clip, const std::string& node)
{
    for (const ClipData::NodeTrack& track : clip.nodes)
        if (track.node == node)
            return track;
    throw std::runtime_error("no track for " + node);
}

} // namespace

// One wave spans the length of 2, so wave(t) equals sin(pi * t). The first key equals the last,
// which closes the loop.
TEST(ClipBuilder, FormulasLoopWithoutASeam)
{
    const ClipData clip = Build({{"test.clip.json", R"json({"length": 2, "loop": true, "nodes": {
        "arm_R": {"turn": ["30 * wave(t)", 10, 0], "move": [0.1, 0, "0.5 * wave(t)"], "mirrored": 0.5}}})json"}});
    EXPECT_EQ(clip.name, "test");
    EXPECT_TRUE(clip.loops);
    const auto& right = TrackOf(clip, "arm_R");
    const auto& left = TrackOf(clip, "arm_L");
    EXPECT_EQ(right.turns.front().value, right.turns.back().value);
    EXPECT_EQ(right.turns.back().time, 2);
    EXPECT_LT(right.turns.size(), 45u) << "straight stretches need no keys of their own";
    for (float time = 0; time < 2; time += 0.05f)
    {
        const float wave = std::sin(time * 3.14159265f);
        EXPECT_LT(Angle(ClipData::Sample(right.turns, time), Quaternion::Euler(30 * wave, 10, 0)), 0.5f);
        // "mirrored": 0.5 makes arm_L from arm_R, half the length later. A shift of 1 second turns
        // 30 * wave into -30 * wave. Mirroring keeps the turn about x, flips the one about y from
        // 10 to -10, and flips the sideways move from 0.1 to -0.1.
        EXPECT_LT(Angle(ClipData::Sample(left.turns, time), Quaternion::Euler(-30 * wave, -10, 0)), 0.5f)
            << "half a turn later, and mirrored";
        EXPECT_LT(Distance(ClipData::Sample(left.moves, time), Vector3(-0.1f, 0, -0.5f * wave)), 0.005f);
    }
}

// Each key is a time followed by x, y and z. A smooth curve through 0, 1, 1, 0 would tend to rise
// above 1 between the two middle keys, but here the value has to stay level.
TEST(ClipBuilder, KeysAreMetWithoutSwingingPast)
{
    const ClipData clip = Build({{"test.clip.json", R"({"length": 3, "nodes": {
        "slide": {"move": [[0, 0, 0, 0], [1, 0, 0, 1], [2, 0, 0, 1], [3, 0, 0, 0]]}}})"}});
    const auto& moves = TrackOf(clip, "slide").moves;
    for (float time = 0; time <= 3; time += 0.02f)
    {
        const float z = ClipData::Sample(moves, time).z;
        EXPECT_TRUE(z >= -1e-3f && z <= 1.001f) << time << ": " << z;
        if (time >= 1 && time <= 2)
            EXPECT_NEAR(z, 1, 2e-3);
    }
    EXPECT_NEAR(ClipData::Sample(moves, 0.5f).z, 0.5f, 0.02f);
}

// Two keys a millisecond apart are a cut. An even blend would put the eye at x = 4 at the time
// 1.6995, halfway through space, so the old shot has to hold until the new one begins.
TEST(ClipBuilder, EyesAreNowhereBetweenTwoShots)
{
    const ClipData clip = Build({{"test.clip.json", R"({"length": 3, "nodes": {"Eye": {
        "move": [[0, 0, 0, 0], [1.699, 0, 0, 1], [1.7, 8, 0, 0], [3, 9, 0, 0]],
        "turn": [[0, 0, 0, 0], [1.699, 0, 0, 0], [1.7, 0, 180, 0], [3, 0, 180, 0]]}}})"}});
    const ClipData::NodeTrack& eye = TrackOf(clip, "Eye");
    for (const float time : {1.69f, 1.698f, 1.6995f, 1.6999f})
    {
        EXPECT_LT(ClipData::Sample(eye.moves, time).x, 0.01f) << time;
        EXPECT_LT(Angle(ClipData::Sample(eye.turns, time), Quaternion()), 1) << time;
    }
    EXPECT_GT(ClipData::Sample(eye.moves, 1.7001f).x, 7.99f);
    EXPECT_GT(Angle(ClipData::Sample(eye.turns, 1.7001f), Quaternion()), 179);
}

// After the last key of the wheel at 1.5 the curve runs on to its first key, which comes again at
// 2.5. The seam lies midway between the values 3 and 1, so both ends give 2. The single key of the
// axle holds throughout.
TEST(ClipBuilder, KeysOfALoopGoRound)
{
    const ClipData clip = Build({{"test.clip.json", R"({"length": 2, "loop": true, "nodes": {
        "wheel": {"move": [[0.5, 0, 0, 1], [1.5, 0, 0, 3]]}, "axle": {"move": [[1, 0, 0, 5]]},
        "crank": {"move": [[0, 0, 0, 0], [1, 0, 0, 4], [2, 0, 0, 0]]}}})"}});
    const auto& wheel = TrackOf(clip, "wheel").moves;
    EXPECT_NEAR(ClipData::Sample(wheel, 0).z, 2, 0.02f);
    EXPECT_NEAR(ClipData::Sample(wheel, 1).z, 2, 0.02f);
    EXPECT_NEAR(ClipData::Sample(wheel, 2).z, 2, 0.02f);
    EXPECT_EQ(ClipData::Sample(TrackOf(clip, "axle").moves, 0.3f), Vector3(0, 0, 5));
    EXPECT_NEAR(ClipData::Sample(TrackOf(clip, "crank").moves, 0.5f).z, 2, 0.02f) << "its last key is its first";
}

// The head is absent from the middle pose and goes straight from 0 to 90 degrees, which is 45 at
// half time. The jaw has a key there and must meet its 40.
TEST(ClipBuilder, PosesGiveEachNodeItsOwnKeys)
{
    const ClipData clip = Build({{"test.clip.json", R"({"length": 1, "poses": [
        {"at": 0, "turn": {"head": [0, 0, 0], "jaw": [10, 0, 0]}},
        {"at": 0.5, "turn": {"jaw": [40, 0, 0]}},
        {"at": 1, "turn": {"head": [0, 90, 0], "jaw": [0, 0, 0]}}]})"}});
    EXPECT_LT(Angle(ClipData::Sample(TrackOf(clip, "head").turns, 0.5f), Quaternion::Euler(0, 45, 0)), 0.5f);
    EXPECT_LT(Angle(ClipData::Sample(TrackOf(clip, "jaw").turns, 0.5f), Quaternion::Euler(40, 0, 0)), 0.5f);
}

// The builder moves the hip so that the lowest part of the model touches the ground. At the end
// the thigh is tilted by 80 degrees and the shin by 20, so the leg reaches down only about 0.5 *
// cos 80 + 0.5 * cos 20, or 0.56, and the hip has to sink by more than 0.3.
TEST(ClipBuilder, FeetStayOnTheGround)
{
    const std::string text = R"({"length": 1, "model": "legs", "stands": "hip", "nodes": {
        "hip": {"turn": ["-80 * t", 0, 0]}, "knee": {"turn": ["100 * t", 0, 0]}}})";
    const ClipData clip = Build({{"test.clip.json", text}});
    const auto& moves = TrackOf(clip, "hip").moves;
    // Moves count from the rest position, so a hip at height 1 starts with 0.
    EXPECT_NEAR(moves.front().value.y, 0, 1e-3);
    EXPECT_LT(moves.back().value.y, -0.3f);

    const ClipData flying = Build({{"test.clip.json", R"({"from": "base", "flight": 1})"}, {"base.clip.json", text}});
    EXPECT_NEAR(TrackOf(flying, "hip").moves.back().value.y, 0, 0.02f) << "the body keeps its height";

    const ClipData sunk = Build({{"test.clip.json", R"({"from": "base", "nodes": {"hip": {"move": [0, -0.03, 0]}}})"},
                                 {"base.clip.json", text}});
    // A move written for the standing node is added to the height found for it and does not
    // replace it.
    EXPECT_NEAR(TrackOf(sunk, "hip").moves.back().value.y, moves.back().value.y - 0.03f, 1e-3);
}

// "like" takes the turns of another clip's pose, and what the pose says itself goes before them:
// the arm comes from rest, the hip keeps its 15 degrees.
TEST(ClipBuilder, EndsInASharedPoseEitherWayRound)
{
    const std::map<std::string, std::string> files = {
        {"rest.clip.json", R"({"poses": [{"turn": {"hip": [-90, 0, 0], "arm_L": [10, 20, 30]}}]})"},
        {"fall.clip.json", R"({"length": 1, "poses": [{"at": 0, "turn": {"arm_L": [0, 0, 0]}},
            {"at": 1, "like": "rest", "turn": {"hip": [-90, 15, 0]}, "move": {"hip": [1, 0, 2]}}]})"},
        {"other.clip.json", R"({"from": "fall", "otherWayRound": true})"}};
    const ClipData fall = Build(files, "fall.clip.json");
    EXPECT_EQ(TrackOf(fall, "arm_L").turns.back().value, Quaternion::Euler(10, 20, 30));
    EXPECT_EQ(TrackOf(fall, "hip").turns.back().value, Quaternion::Euler(-90, 15, 0)) << "the pose's own word holds";

    const ClipData other = Build(files, "other.clip.json");
    // Turning the clip the other way round swaps the sides and mirrors the values, so 20 and 30
    // about y and z change sign and 10 about x stays.
    EXPECT_EQ(TrackOf(other, "arm_R").turns.back().value, Quaternion::Euler(10, -20, -30));
    EXPECT_EQ(TrackOf(other, "hip").moves.back().value, Vector3(-1, 0, 2));
    // The track has moved to the other side and was not copied.
    EXPECT_THROW(TrackOf(other, "arm_L"), std::runtime_error);
}

// "from" is looked up beside the clip itself, here in the folder a. What the new clip leaves out
// comes from the base: it still loops, and the head keeps its move while its turn is replaced.
TEST(ClipBuilder, BuildsOnAnotherClip)
{
    const ClipData clip = Build({{"a/base.clip.json", R"({"length": 1, "loop": true, "values": {"lean": 5},
                    "nodes": {"hip": {"turn": ["lean", 0, 0]}, "head": {"turn": [1, 0, 0], "move": [0, 1, 0]}},
                    "events": [{"at": 0.5, "call": "Step", "with": "left"}]})"},
                                 {"a/test.clip.json", R"({"from": "base", "with": {"lean": 20}, "length": 4,
                    "nodes": {"head": {"turn": [2, 0, 0]}},
                    "sets": [{"node": "flash", "value": "active", "keys": [[0, 0], [1, 1], [2, 0]]}],
                    "events": [{"at": 0.1, "call": "Groan"}]})"}},
                                "a/test.clip.json");
    EXPECT_EQ(clip.length, 4);
    EXPECT_TRUE(clip.loops);
    // The base sets lean to 5, and "with" changes it to 20 before the formula is worked out.
    EXPECT_EQ(TrackOf(clip, "hip").turns.front().value, Quaternion::Euler(20, 0, 0));
    EXPECT_EQ(TrackOf(clip, "hip").turns.size(), 1u) << "what stands still takes one key";
    EXPECT_EQ(TrackOf(clip, "head").turns.front().value, Quaternion::Euler(2, 0, 0));
    EXPECT_EQ(TrackOf(clip, "head").moves.front().value, Vector3(0, 1, 0));
    ASSERT_EQ(clip.events.size(), 2u);
    // Events are put in order of time, so the clip's own at 0.1 stands before the inherited one at
    // 0.5.
    EXPECT_EQ(clip.events[0].method, "Groan");
    EXPECT_EQ(std::get<std::string>(clip.events[1].argument), "left");
    ASSERT_EQ(clip.values.size(), 1u);
    EXPECT_EQ(clip.values[0].curve.Evaluate(0.99f), 0) << "on or off, nothing between";
    EXPECT_EQ(clip.values[0].curve.Evaluate(1.5f), 1);
}

// A message has to name the path to the mistake within the JSON. Two keys at the same time count
// as out of order, and an event at 1.1 lies beyond the length of 1.
TEST(ClipBuilder, SaysWhereAMistakeIs)
{
    const struct
    {
        const char* text;
        const char* message;
    } cases[] = {
        {R"({"nodes": {}})", "test.clip.json.length: "},
        {R"({"length": 1, "nodes": {"hip": {"trun": [0, 0, 0]}}})", "nodes.hip: unknown key \"trun\""},
        {R"({"length": 1, "nodes": {"hip": {"turn": [0, "q", 0]}}})", "nodes.hip.turn: unknown name \"q\""},
        {R"({"length": 1, "nodes": {"hip": {"turn": [[0, 1, 1, 1], [0, 2, 2, 2]]}}})", "keys belong in order"},
        {R"({"length": 1, "model": "legs", "stands": "hip", "nodes": {"tail": {"turn": [0, 0, 0]}}})",
         "has no node \"tail\""},
        {R"({"length": 1, "events": [{"at": 0}]})", "events[0].call: is missing"},
        {R"({"length": 1, "events": [{"at": 1.1, "call": "Bark"}]})", "events[0].at: the clip never gets there"},
        {R"({"length": 1, "from": "test"})", "builds on itself"},
    };
    for (const auto& [text, message] : cases)
    {
        // Stays empty if Build does not throw, and the search below then fails as it should.
        std::string error;
        try
        {
            Build({{"test.clip.json", text}});
        }
        catch (const base::FormatError& e)
        {
            error = e.what();
        }
        EXPECT_NE(error.find(message), std::string::npos) << text << "\n says: " << error;
    }
}

// Looks at the last moment of each matching clip, where the origins of hips and chest must be
// close to the ground. A fall to the side may leave them higher, up to 0.2 instead of 0.11.
TEST(Content, TheDeadLieOnTheGround)
{
    int falls = 0;
    for (const std::string& path : AssetsEnding(".clip.json"))
    {
        const std::filesystem::path file(path);
        if (!file.filename().string().starts_with("death_") || path.find("level_zombies") == path.npos)
            continue;
        ++falls;
        const auto nodes =
            ReadModel((file.parent_path().parent_path() / "Models/Walker01.mesh.json").string(), ReadAsset, 0).nodes;
        const ClipData clip = BuildClip(path, ReadAsset).clip;
        // The placements are in the order of the nodes, which lets one index serve both.
        const auto placements = PoseNodes(nodes, clip, clip.length);
        for (size_t i = 0; i < nodes.size(); ++i)
            if (nodes[i].name == "hipsRot" || nodes[i].name == "chest")
                EXPECT_LT(placements[i].TransformPoint({}).y, clip.name.starts_with("death_side") ? 0.2f : 0.11f)
                    << path << ": a limb props up the " << nodes[i].name;
    }
    // Without this the test would pass unnoticed if the files were moved or renamed and none
    // matched.
    EXPECT_GT(falls, 0);
}

TEST(Content, ClipsBuild)
{
    const std::vector<std::string> paths = AssetsEnding(".clip.json");
    EXPECT_FALSE(paths.empty());
    for (const std::string& path : paths)
        EXPECT_NO_THROW(BuildClip(path, ReadAsset)) << path;
}

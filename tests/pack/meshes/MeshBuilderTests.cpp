/*
 * Builds models from JSON texts held in memory and checks what comes out: volume, corners,
 * colours, shading, sway, nodes, levels of detail, and the messages for faulty input. Build hands
 * BuildModel a function that looks files up in a map, BuildPart wraps a list of parts for it, and
 * ErrorOf turns a FormatError into its text. Volume and Opening measure a finished mesh from its
 * triangles. The last tests work on the real assets instead: they build some of them twice, search
 * their sources, and count triangles in the packed bundles, which have to exist beforehand.
 */
#include "base/Errors.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Json.h"
#include "engine/picture/Mesh.h"
#include "pack/AssetFiles.h"
#include "pack/meshes/MeshBuilder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

using namespace pack;
using engine::MeshData;
using engine::Vector3;

namespace
{

/// Files by path, as if below assets/.
Model Build(const std::map<std::string, std::string>& files, const std::string& path = "test.mesh.json")
{
    // A path that is not in the map makes at() throw, which is how a test plays a file that cannot
    // be read.
    return BuildModel(path, [&](const std::string& name) { return files.at(name); });
}

// The text is pasted between the brackets of the list, so it may hold several parts with commas
// between them.
Model BuildPart(const std::string& part)
{
    return Build({{"test.mesh.json", R"({"levels": [], "parts": [)" + part + "]}"}});
}

/// Six times the volume that the triangles enclose: positive when they face outward.
float Volume(const MeshData& mesh)
{
    float sum = 0;
    for (size_t i = 0; i < mesh.indices.size(); i += 3)
        sum += Dot(mesh.positions[mesh.indices[i]],
                   Cross(mesh.positions[mesh.indices[i + 1]], mesh.positions[mesh.indices[i + 2]]));
    // Each product above is six times the signed volume of the tetrahedron between a triangle and
    // the origin, so this division gives the volume itself: 6 for a box of 1 by 2 by 3.
    return sum / 6;
}

/// Zero for a surface without holes.
Vector3 Opening(const MeshData& mesh)
{
    Vector3 sum;
    // Each cross product is twice a triangle's area, pointing along its normal. Over a closed
    // surface these cancel out, while a triangle left out would leave its own share in the sum.
    for (size_t i = 0; i < mesh.indices.size(); i += 3)
    {
        const Vector3& a = mesh.positions[mesh.indices[i]];
        sum += Cross(mesh.positions[mesh.indices[i + 1]] - a, mesh.positions[mesh.indices[i + 2]] - a);
    }
    return sum;
}

// Gives an empty text when the build succeeds, so a search for a message in it fails. Exceptions
// of other types pass through to the test.
std::string ErrorOf(const std::map<std::string, std::string>& files)
{
    try
    {
        Build(files);
    }
    catch (const base::FormatError& error)
    {
        return error.what();
    }
    return {};
}

/// Parts whose number changes with the level of detail, but which may be left out there for their size.
void FindThinnedOut(const engine::DataNode& parts, std::vector<std::string>& found)
{
    for (const engine::DataNode& part : parts.Items())
    {
        // This also passes over the parts inside, as the limit on the outer part covers them.
        if (part.Find("furthest"))
            continue;
        // A plain search for the word in the formula's text, so a number that depends on the level
        // through another name is not noticed.
        for (const auto& [counter, number] : part["repeat"].Entries())
            if (number.Text().find("level") != std::string::npos)
                found.push_back(number.Place());
        FindThinnedOut(part["parts"], found);
    }
}

} // namespace

TEST(MeshBuilder, ShapesAreClosedAndFaceOutward)
{
    // The volumes follow from the sizes. A taper of 0 makes a pyramid, 2 * 2 * 1 / 3 = 4/3. A
    // wedge is half its box, 6 / 2 = 3, and with a top of 0.5 it is (1 + 0.5) / 2 * 6 = 4.5.
    // Cutting 0.25 off the corners of a square of 1 by 1 leaves 1 - 4 * 0.25 * 0.25 / 2 = 0.875,
    // times a length of 2 is 1.75. The mirrored box counts twice, 2 * 6 = 12.
    const struct
    {
        const char* part;
        float volume;
        float tolerance;
    } cases[] = {
        {R"({"box": [1, 2, 3]})", 6, 1e-4f},
        {R"({"box": [1, 2, 3], "bevel": 0.1})", 5.87f, 0.05f},
        {R"({"box": [2, 1, 2], "taper": 0})", 4 / 3.0f, 1e-4f},
        {R"({"wedge": [1, 2, 3]})", 3, 1e-4f},
        {R"({"wedge": [1, 2, 3], "top": 0.5})", 4.5f, 1e-4f},
        {R"({"cylinder": [1, 2], "sides": 64})", 6.28f, 0.02f},
        {R"({"capsule": [1, 4], "sides": 16})", 10.715f, 0.01f},
        {R"({"lathe": [[0, 1, 1], [2, 1, 1]], "sides": 4})", 2, 1e-4f},
        {R"({"lathe": [[2, 1, 1], [0, 1, 1]], "sides": 4})", 2, 1e-4f},
        {R"({"lathe": [[0, 1, 1], [2, 1, 1]], "corner": 0.25})", 1.75f, 1e-4f},
        {R"({"lathe": [[0, 2], [1, 2], [1, 1], [0.5, 1]], "sides": 4})", 1.75f, 1e-4f},
        {R"({"outline": [[0, 0], [2, 0], [2, 1], [1, 1], [1, 2], [0, 2]], "width": 1})", 3, 1e-4f},
        {R"({"outline": [[0, 2], [1, 2], [1, 1], [2, 1], [2, 0], [0, 0]], "width": 1, "bevel": 0.05})", 2.98f, 0.05f},
        {R"({"tube": [[0, 0, 0, 1], [0, 0, 2, 1]], "sides": 4})", 1, 1e-4f},
        {R"({"tube": [[0, 0, 0, 0.2], [0, 2, 0, 0.2], [2, 2, 1, 0.2], [2, 0, 1, 0.2]], "sides": 8})", 0.175f, 0.01f},
        {R"({"box": [1, 2, 3], "scale": [-1, 1, 2]})", 12, 1e-3f},
        {R"({"box": [1, 2, 3], "at": [4, 0, 0], "turn": [10, 20, 30], "mirrored": true})", 12, 1e-3f},
    };
    // Some shapes are listed twice with their points in opposite order, and one has a negative
    // scale. They must still give a positive volume, so the builder has to turn the triangles
    // outward itself.
    for (const auto& [part, volume, tolerance] : cases)
    {
        const Model model = BuildPart(part);
        EXPECT_NEAR(Volume(model.levels[0].mesh), volume, tolerance) << part;
        EXPECT_LT(Opening(model.levels[0].mesh).Length(), 1e-4f) << part;
    }
}

TEST(MeshBuilder, FlatSidesShareCornersAndFoldsDoNot)
{
    const Model model = BuildPart(R"({"box": [1, 1, 1]})");
    const MeshData& mesh = model.levels[0].mesh;
    // Six sides of two triangles with three corners each make 36 indices. The two triangles of a
    // side share two corners, which leaves 4 for each side and 24 in all, as sides that meet at a
    // fold need normals of their own.
    EXPECT_EQ(mesh.indices.size(), 36u);
    EXPECT_EQ(mesh.positions.size(), 24u);
    EXPECT_EQ(mesh.normals.size(), 24u);
    EXPECT_EQ(mesh.colours.size(), 24u);
    // The model names no nodes, so there is nothing for its corners to hang on.
    EXPECT_TRUE(mesh.boneWeights.empty());
    EXPECT_EQ(mesh.bounds.Size(), Vector3(1, 1, 1));
    // The box lies around the origin, so a normal that faces outward points the same way as the
    // corner it belongs to.
    for (size_t i = 0; i < 24; ++i)
        EXPECT_GT(Dot(mesh.normals[i], mesh.positions[i]), 0);
}

TEST(MeshBuilder, LeavesOutWhatOtherPartsHide)
{
    const std::string inner = R"({"box": [0.2, 0.2, 0.2]})";
    const std::string outer = R"({"box": [1, 1, 1]})";
    EXPECT_EQ(BuildPart(inner + "," + outer).levels[0].mesh.indices.size(), 36u);
    const std::string half = R"({"box": [0.2, 2, 0.2]})"; // only its ends stick out
    // The long sides of the thin box run through the big one but end outside it, so no triangle of
    // either box is wholly hidden. Nothing is cut where they cross, and both keep their 36
    // indices.
    EXPECT_EQ(BuildPart(half + "," + outer).levels[0].mesh.indices.size(), 36u + 36u);
}

TEST(MeshBuilder, CornersNearOthersAreDarker)
{
    const Model model = BuildPart(R"({"box": [2, 0.1, 2]}, {"box": [0.4, 1, 0.4], "at": [0, 0.55, 0]})");
    const MeshData& mesh = model.levels[0].mesh;
    uint8_t foot = 255;
    uint8_t head = 0;
    for (size_t i = 0; i < mesh.positions.size(); ++i)
    {
        // Keeps the sides of the post, whose corners are at 0.2 from the middle. Tops and
        // undersides go by their normal, and the rim of the plate by its corners at 1.
        if (std::abs(mesh.normals[i].y) > 0.1f || std::abs(mesh.positions[i].x) > 0.3f)
            continue;
        // The post stands on the plate from 0.05 to 1.05, so its corners lie either above 1 or
        // just above 0.
        if (mesh.positions[i].y > 1)
            head = std::max(head, mesh.occlusion[i]);
        else if (mesh.positions[i].y > 0)
            foot = std::min(foot, mesh.occlusion[i]);
    }
    // A higher value means more open. The sum is an int, so adding 40 to the byte cannot wrap
    // round.
    EXPECT_LT(foot + 40, head);
    EXPECT_GT(head, 240);
}

TEST(MeshBuilder, ABentSheetHasNoRoomBetweenItsSides)
{
    const Model sheet = BuildPart(
        R"({"sheet": [[-1, 0, -1], [1, 0, -1], [1, 1, 1], [-1, 0, 1]], "facing": [0, 1, 0], "twoSided": true})");
    // Four corners make two triangles, and both sides are drawn: 2 * 2 * 3 = 12.
    EXPECT_EQ(sheet.levels[0].mesh.indices.size(), 12u);
    // The raised corner takes the four points out of one plane. Both sides have to be split along
    // the same diagonal, or the two would enclose a tetrahedron and the volume would not be zero.
    EXPECT_NEAR(Volume(sheet.levels[0].mesh), 0.0f, 1e-5f);
}

TEST(MeshBuilder, WhatGrowsGivesWayTheMoreTheHigherItIs)
{
    const std::string blade = R"("sheet": [[-0.1, 3, 0], [0.1, 3, 0], [0, 5, 0]], "facing": [0, 0, -1])";
    const auto swayOf = [&](const std::string& sway) {
        // A copy, since the model is a temporary that is gone after this line; a reference into it
        // would dangle.
        const MeshData mesh = BuildPart("{" + blade + sway + "}").levels[0].mesh;
        std::pair<float, float> ends; // of foot and tip, in metres
        // The foot is at 3 and the tip at 5, so 4 tells them apart. The stored byte is a share of
        // MostSway, with 255 as the whole of it, and its rounding is why the checks below allow
        // 0.01.
        for (size_t i = 0; i < mesh.positions.size(); ++i)
            (mesh.positions[i].y > 4 ? ends.second : ends.first) =
                static_cast<float>(mesh.surfaces[i].sway) / 255.0f * MeshData::Surface::MostSway;
        return ends;
    };
    EXPECT_EQ(swayOf(""), std::pair(0.0f, 0.0f));
    // A single number is the sway of the tip. The foot gets none though it is 3 metres up, so the
    // height counts from the lower end of the sheet, not from the ground. A list of two sets both
    // ends.
    EXPECT_EQ(swayOf(R"(, "sway": 2)").first, 0.0f);
    EXPECT_NEAR(swayOf(R"(, "sway": 2)").second, 2.0f, 0.01f);
    EXPECT_NEAR(swayOf(R"(, "sway": [1, 3])").first, 1.0f, 0.01f) << "a leaf high on its stem";
    EXPECT_NEAR(swayOf(R"(, "sway": 2, "scale": [-1, 1, 1])").second, 2.0f, 0.01f) << "as a mirror shows it";
}

TEST(MeshBuilder, NodesCarryTheirPartsAndMirrorSides)
{
    const Model model = Build({{"test.mesh.json", R"json({
        "levels": [],
        "nodes": {
            "body": { "at": [0, 1, 0] },
            "arm_R": { "in": "body", "at": [0.5, 0, 0], "turn": [0, 0, 30], "mirrored": true },
            "hand_R": { "in": "arm_R", "at": [0, -1, 0], "mirrored": true }
        },
        "parts": [
            { "node": "body", "box": [0.4, 0.4, 0.4] },
            { "node": "hand_R", "box": [0.1, 0.1, 0.3], "at": [0.2, 0, 0], "mirrored": true, "colour": "if(side > 0, #ff0000, #0000ff)" }
        ]})json"}});
    // Each mirrored node is followed by its twin: body, arm_R, arm_L, hand_R, hand_L. A twin's x
    // and its turn about z change sign, and hand_L hangs on arm_L at index 2 rather than on arm_R.
    ASSERT_EQ(model.nodes.size(), 5u);
    EXPECT_EQ(model.nodes[2].name, "arm_L");
    EXPECT_EQ(model.nodes[2].position, Vector3(-0.5f, 0, 0));
    EXPECT_EQ(model.nodes[2].rotation, engine::Quaternion::Euler(0, 0, -30));
    EXPECT_EQ(model.nodes[4].name, "hand_L");
    EXPECT_EQ(model.nodes[4].parent, 2);

    const MeshData& mesh = model.levels[0].mesh;
    // Only nodes that carry parts become bones, so the arms are absent and the numbers here differ
    // from those in model.nodes: 1 is the right hand and 2 the left.
    EXPECT_EQ(mesh.boneNames, (std::vector<std::string>{"body", "hand_R", "hand_L"}));
    float right = 0;
    float left = 0;
    for (size_t i = 0; i < mesh.positions.size(); ++i)
    {
        const uint8_t bone = mesh.boneWeights[i].bones[0];
        if (bone == 0)
            continue;
        // Red is the lowest byte of a colour. It is full for #ff0000 and zero for #0000ff, so the
        // threshold has room for shading on either side.
        const bool isRed = (mesh.colours[i] & 0xFF) > 200;
        EXPECT_EQ(isRed, bone == 1);
        // The bind pose takes a corner from the model into the space of its node. There the box of
        // 0.1 at 0.2 reaches from 0.15 to 0.25, hence 0.05 either way and a little for rounding.
        const Vector3 inNode = mesh.bindPoses[bone].TransformPoint(mesh.positions[i]);
        EXPECT_NEAR(std::abs(inNode.x), 0.2f, 0.051f);
        EXPECT_EQ(inNode.x > 0, bone == 1);
        (bone == 1 ? right : left) += mesh.positions[i].x;
    }
    EXPECT_GT(right, 0);
    // Both hands have equally many corners, so for a true mirror image the sums differ only in
    // sign.
    EXPECT_NEAR(right, -left, 1e-3);
    // Mirroring turns triangles inside out, so the left hand's have to be wound the other way
    // again to count as positive.
    EXPECT_GT(Volume(mesh), 0);
}

TEST(MeshBuilder, PartsInAMirroredGroupKnowTheirSide)
{
    const Model model = BuildPart(R"json({"mirrored": true, "parts": [
        {"repeat": {"i": 2}, "box": [0.1, 0.1, 0.1], "at": [1, "i", 0], "colour": "if(side > 0, #ff0000, #0000ff)"}]})json");
    const MeshData& mesh = model.levels[0].mesh;
    // Two repeats on two sides make four boxes of 24 corners. The mirroring is set on the group,
    // yet the formula of the part inside has to see the side.
    ASSERT_EQ(mesh.positions.size(), 4 * 24u);
    for (size_t i = 0; i < mesh.positions.size(); ++i)
        EXPECT_EQ((mesh.colours[i] & 0xFF) > 200, mesh.positions[i].x > 0);
}

TEST(MeshBuilder, PiecesOfGroundMeet)
{
    const Model model =
        Build({{"land.mesh.json", R"json({"piece": true, "formulas": {"height(x, z)": "x * 0.1 + noise(x, 0)"}})json"},
               {"test.mesh.json", R"json({"levels": [], "uses": "land", "parts": [{"ground": {
        "x": [0, 1, 3, 4], "z": {"from": 0, "to": 10, "steps": 5}, "height": "height(x, z)", "colour": "mix(#000000, #ffffff, z / 10)"}}]})json"}});
    const MeshData& mesh = model.levels[0].mesh;
    // Four places along x leave 3 squares, and z has 5 steps; each square is two triangles.
    EXPECT_EQ(mesh.indices.size(), 3 * 5 * 2 * 3u);
    std::map<float, float> near;
    std::map<float, float> far;
    for (const Vector3& p : mesh.positions)
        if (p.z == 0 || p.z == 10)
            (p.z == 0 ? near : far)[p.x] = p.y;
    EXPECT_EQ(near.size(), 4u);
    // The height does not depend on z, so both edges must agree to the last bit in place and
    // height, or pieces laid end to end would show a gap. The maps merge corners that share an x.
    EXPECT_EQ(near, far);
    for (const Vector3& normal : mesh.normals)
        EXPECT_GT(normal.y, 0);
}

TEST(MeshBuilder, GroundLeavesOutOnlyWhatLiesWhollyBelow)
{
    // With no jitter the corners stay at whole numbers, so the four squares span 0 to -1, -1 to
    // -2, -2 to -3 and -3 to -4. The last two are wholly below -1.5 and go.
    const Model model = Build({{"test.mesh.json", R"json({"levels": [], "parts": [{"ground": {
        "x": [0, 1, 2, 3, 4], "z": [0, 1], "jitter": 0, "height": "0 - x", "above": -1.5}}]})json"}});
    const MeshData& mesh = model.levels[0].mesh;
    EXPECT_EQ(mesh.indices.size(), 2 * 2 * 3u); // the second square reaches from -1 to -2
}

TEST(MeshBuilder, IncludedFilesTakeValuesAndPlaces)
{
    const std::map<std::string, std::string> files = {
        {"a/test.mesh.json",
         R"({"levels": [], "nodes": {"hip": {"at": [0, 1, 0]}}, "parts": [
            {"from": "../b/leg", "node": "hip", "at": [1, 0, 0], "turn": [0, 90, 0], "scale": 2, "with": {"length": "1 + 2"}}]})"},
        {"b/leg.mesh.json",
         R"({"piece": true, "values": {"length": 1, "width": 0.5}, "nodes": {"knee": {"at": [0, 0, "length"]}},
             "parts": [{"node": "knee", "box": ["width", "width", "length"]}]})"}};
    const Model model = Build(files, "a/test.mesh.json");
    // The name in "from" is taken relative to the folder of the file that says it, and without its
    // ending.
    EXPECT_EQ(model.files, (std::vector<std::string>{"a/test.mesh.json", "b/leg.mesh.json"}));
    EXPECT_FALSE(model.isPiece);
    EXPECT_TRUE(Build(files, "b/leg.mesh.json").isPiece);
    EXPECT_EQ(model.nodes[1].parent, 0);
    // The value passed in makes the length 3, which replaces the file's own 1. The knee is thus at
    // z = 3, the scale makes it 6, the turn of 90 degrees about y lays it along x, and the place
    // adds 1.
    EXPECT_EQ(model.nodes[1].position, Vector3(1 + 6, 0, 0));
    EXPECT_EQ(model.levels[0].mesh.bounds.centre, Vector3(7, 1, 0));
    // The box of 0.5 by 0.5 by 3 is doubled to 1 by 1 by 6 and turned along x.
    EXPECT_EQ(model.levels[0].mesh.bounds.Size(), Vector3(6, 1, 1));
}

TEST(MeshBuilder, FarLevelsSaveTriangles)
{
    const std::string text = R"({"levels": [0.3, 0.1], "parts": [
        {"lathe": [[0, 1], [0.5, 1.2], [1, 1], [1.5, 0.6], [2, 0.1]], "sides": 12},
        {"repeat": {"i": 40}, "box": [0.02, 0.02, 0.02], "at": ["0.7 + i * 0.01", "i * 0.04", 0]},
        {"sheet": [[0, 0, -2], [0, 0.01, -2], [0.01, 0, -2]], "facing": [0, 0, -1], "glow": 3}]})";
    const Model model = Build({{"test.mesh.json", text}});
    ASSERT_EQ(model.levels.size(), 3u);
    EXPECT_EQ(model.levels[0].screenHeight, 0.3f);
    EXPECT_EQ(model.levels[1].screenHeight, 0.1f);
    // Two heights make three levels; the last has no lower limit.
    EXPECT_EQ(model.levels[2].screenHeight, 0.0f);
    for (size_t i = 1; i < 3; ++i)
    {
        // Each level must have less than three quarters of the triangles of the one before.
        EXPECT_LT(model.levels[i].mesh.indices.size() * 4, model.levels[i - 1].mesh.indices.size() * 3);
        // The glowing sheet measures 0.01, less than the boxes of 0.02 that may vanish, yet it
        // must be left in each level. It is the one part with a glow, which is kept in the top
        // byte of the colour.
        const auto& colours = model.levels[i].mesh.colours;
        EXPECT_TRUE(std::any_of(colours.begin(), colours.end(), [](uint32_t c) { return c >> 24 != 0; }))
            << "lights stay visible from afar";
    }
}

TEST(MeshBuilder, SaysWhereAMistakeIs)
{
    // A message may match in the middle of the error, so some cases give the whole path and others
    // only its tail.
    const struct
    {
        const char* text;
        const char* message;
    } cases[] = {
        {"{", "test.mesh.json: "},
        {"[]", "test.mesh.json: an object"},
        {R"({"parts": [{"box": [1, 1]}]})", "test.mesh.json.parts[0].box: a list of 3 numbers"},
        {R"({"parts": [{"box": [1, 1, 1]}, {"box": [1, 1, 1], "color": "#ffffff"}]})",
         "test.mesh.json.parts[1]: unknown key \"color\""},
        {R"({"parts": [{"parts": [{"box": ["w", 1, 1]}]}]})", "parts[0].parts[0].box: unknown name \"w\""},
        {R"({"parts": [{"box": [1, 1, 1], "colour": 3}]})", "parts[0].colour: a colour"},
        {R"({"parts": [{"box": [1, 1, "1 / 0"]}]})", "parts[0].box: a number"},
        {R"({"parts": [{"at": [0, 0, 0]}]})", "parts[0]: a part needs a shape"},
        {R"({"parts": [{"node": "arm", "box": [1, 1, 1]}]})", "parts[0].node: there is no node \"arm\""},
        {R"({"parts": [{"from": "other", "with": {"size": 1}}]})", "parts[0].with: the file has no value \"size\""},
        {R"({"parts": [{"from": "missing"}]})", "parts[0].from: "},
        {R"({"parts": [{"from": "test"}]})", "test.mesh.json: includes itself"},
        {R"({"parts": [{"repeat": {"i": 1e9}, "box": [1, 1, 1]}]})", "the model has more than"},
        {R"({"parts": []})", "test.mesh.json: the model has no parts"},
        {R"({"wheels": 4, "parts": []})", "test.mesh.json: unknown key \"wheels\""},
    };
    for (const auto& [text, message] : cases)
    {
        // The second file is there for the case that includes "other"; the remaining cases ignore
        // it.
        const std::string error =
            ErrorOf({{"test.mesh.json", text}, {"other.mesh.json", R"({"parts": [{"box": [1, 1, 1]}]})"}});
        EXPECT_NE(error.find(message), std::string::npos) << text << "\n says: " << error;
    }
}

TEST(MeshBuilder, ModelsComeOutTheSameEveryTime)
{
    for (const char* path : {"level_zombies/Zombies/Models/Walker01.mesh.json", "weapons/Models/Thresher.mesh.json",
                             "level_environment/Nature/Models/Pine01.mesh.json"})
    {
        const Model first = BuildModel(path, ReadAsset);
        const Model again = BuildModel(path, ReadAsset);
        // Compared exactly, and for the nearest level only.
        EXPECT_EQ(again.levels[0].mesh.indices, first.levels[0].mesh.indices) << path;
        EXPECT_EQ(again.levels[0].mesh.colours, first.levels[0].mesh.colours) << path;
        EXPECT_EQ(again.levels[0].mesh.occlusion, first.levels[0].mesh.occlusion) << path;
    }
}

// Or a hedge of twenty metres is a smooth shell until one stands beside it, as each leaf is small in it.
TEST(Content, WhatIsThinnedOutFromAfarSaysHowFarItIsSeen)
{
    std::vector<std::string> found;
    // The path goes into the parser as well, so that the places found name their file.
    for (const std::string& path : AssetsEnding(".mesh.json"))
        FindThinnedOut(engine::ParseJson(ReadAsset(path), path)["parts"], found);
    // Compared with an empty list rather than asking for its size, so that a failure prints the
    // places.
    EXPECT_EQ(found, std::vector<std::string>());
}

TEST(Content, ModelsAreLight)
{
    std::map<std::string, size_t> zombies; // by model, the triangles that are left of it from afar
    size_t models = 0;
    for (const auto& folder : std::filesystem::directory_iterator(AssetFolder()))
    {
        const std::string name = folder.path().filename();
        // The folder "resources" is packed directly below content, the others below AssetBundles.
        const auto bundle =
            engine::ZipBundle::Open(BuildRoot() / "content" / (name == "resources" ? name : "AssetBundles/" + name));
        for (size_t i = 0; i < bundle->Entries().size(); ++i)
        {
            const auto& [path, ending, type, size] = bundle->Entries()[i];
            if (ending != "mesh")
                continue;
            ++models;
            const size_t triangles = engine::ReadMesh(bundle->ReadBytes(i)).indices.size() / 3;
            const bool isWholeCountry = path.find("Map/") != std::string::npos; // may be as heavy as a run's scenery
            EXPECT_LE(triangles, isWholeCountry ? 26000u : 5000u) << path;
            if (!path.starts_with("Zombies/Models/"))
                continue;
            EXPECT_LE(triangles, 1000u) << path; // a skirt has two sides
            // The name is cut at "_LOD", so the levels of a model share one entry. emplace adds
            // the first count and otherwise returns the entry that is there, which the next line
            // lowers if this level has fewer triangles.
            size_t& least = zombies.emplace(path.substr(0, path.find("_LOD")), triangles).first->second;
            least = std::min(least, triangles);
        }
    }
    // Without these two checks the test would pass when no meshes or zombies are found.
    EXPECT_GT(models, 0u);
    EXPECT_GT(zombies.size(), 0u);
    for (const auto& [path, triangles] : zombies)
        EXPECT_LE(triangles, 320u) << path;
}

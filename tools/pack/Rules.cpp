/*
 * Turns source files into packed ones by a table that maps an ending to a function. Each function
 * reads through the reader it is given and returns bytes with an ending and, for the meshes of a
 * model, a suffix. Models become meshes and a template that refers to them; clips, mixers and
 * sounds become one file of binary data, and pictures are drawn by another program. Sources marked
 * as pieces give no files.
 */
#include "pack/Rules.h"

#include "base/Errors.h"
#include "engine/animation/AnimationClip.h"
#include "engine/data/Binary.h"
#include "engine/data/Json.h"
#include "engine/picture/Mesh.h"
#include "engine/sound/SoundMixer.h"
#include "engine/types/ValueTypes.h"
#include "pack/clips/ClipBuilder.h"
#include "pack/meshes/MeshBuilder.h"
#include "pack/sounds/SoundRecipe.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <memory>
#include <unistd.h>

using engine::DataNode;

namespace pack
{

namespace
{

/// Runs a program on a text and gives what it writes.
std::string Filter(const std::string& command, const std::string& input, const std::string& file)
{
    // mkstemp replaces the six X in place, so afterwards this string holds the real path.
    std::string name = (std::filesystem::temp_directory_path() / "pack-XXXXXX").string();
    const int temporary = mkstemp(name.data());
    // Deletes the file on each way out of the function, exceptions included.
    const std::unique_ptr<std::string, void (*)(std::string*)> removed(
        &name, [](std::string* path) { unlink(path->c_str()); });
    // A text that was written only in part counts as a failure.
    const bool written = temporary >= 0 && write(temporary, input.data(), input.size()) == ssize_t(input.size());
    if (temporary >= 0)
        close(temporary);
    // What the program complains about is joined to its output, so that it can be shown if it
    // fails.
    FILE* pipe = written ? popen((command + " " + name + " 2>&1").c_str(), "r") : nullptr;
    if (!pipe)
        throw base::FormatError(file + ": " + command + " cannot be run");
    std::string output;
    std::array<char, 65536> part;
    // Everything is read before the pipe is closed, as a program with more to say would otherwise
    // wait or break off.
    while (const size_t size = fread(part.data(), 1, part.size(), pipe))
        output.append(part.data(), size);
    if (pclose(pipe) != 0)
        throw base::FormatError(file + ": " + output);
    return output;
}

/// Pictures are twice as large as they say, so they stay sharp on screens of up to 1440 lines.
std::vector<Packed> PackPicture(const Source& source, const ReadSource& read)
{
    const std::string text = read(source.File());
    // The attribute has to be written just like this, with double quotes and no spaces.
    const bool isPattern = text.find("class=\"pattern\"") != std::string::npos;
    return {{isPattern ? "pattern" : "png", Filter("rsvg-convert --zoom 2", text, source.File())}};
}

std::string BinaryOf(const DataNode& data)
{
    const std::vector<std::byte> bytes = engine::ToBinary(data);
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// Builds the object of a node and all below it. The node -1 stands for the root, which gets no
// name or place here; its children are the nodes whose parent is -1. With the parents -1, 0, 0 the
// root has one child, and that has two. Parents must not form a ring, or this would not end.
DataNode ObjectOf(const Model& model, int node)
{
    DataNode object;
    if (node >= 0)
    {
        const ModelNode& own = model.nodes[static_cast<size_t>(node)];
        object.Set("name", own.name);
        object.Set("position", engine::ValueTypeOf<engine::Vector3>().Write(&own.position));
        object.Set("rotation", engine::ValueTypeOf<engine::Quaternion>().Write(&own.rotation));
    }
    DataNode children{DataNode::List()};
    for (size_t child = 0; child < model.nodes.size(); ++child)
        if (model.nodes[child].parent == node)
            children.Append(ObjectOf(model, static_cast<int>(child)));
    if (!children.Items().empty())
        object.Set("children", std::move(children));
    return object;
}

/// What shows a model: a renderer for each level, and who chooses between them.
DataNode RenderersOf(const Model& model, const std::vector<std::string>& meshes)
{
    // A model with nodes needs a renderer that follows them.
    const std::string renderer = model.nodes.empty() ? "MeshRenderer" : "SkinnedMeshRenderer";
    DataNode components{DataNode::List()};
    DataNode levels{DataNode::List()};
    for (size_t i = 0; i < meshes.size(); ++i)
    {
        DataNode& component = components.Append(DataNode::Map());
        component.Set("type", renderer);
        component.Set("m_mesh", meshes[i]);
        if (!model.nodes.empty())
            component.Set("m_rootBone", "@");
        if (!model.castsShadow)
            component.Set("m_castsShadow", false);
        DataNode& level = levels.Append(DataNode::Map());
        // There is one mesh for each level of the model, in the same order, so one number serves
        // both lists.
        level.Set("m_screenHeight", model.levels[i].screenHeight);
        // The renderers are counted from 1, so the second level of a model without nodes names
        // "@:MeshRenderer#2".
        level.Set("m_renderers", DataNode::List{"@:" + renderer + "#" + std::to_string(i + 1)});
    }
    // With a single mesh there is nothing to choose, and the levels are dropped.
    if (meshes.size() > 1)
    {
        DataNode& group = components.Append(DataNode::Map());
        group.Set("type", "LodGroup");
        group.Set("m_levels", std::move(levels));
    }
    return components;
}

/// The meshes, "Walker01" and "Walker01_LOD1" for the distance, and a template that shows them, with the model's nodes.
std::vector<Packed> PackModel(const Source& source, const ReadSource& read)
{
    const Model model = BuildModel(source.File(), read);
    if (model.isPiece)
        return {};
    std::vector<Packed> packed;
    std::vector<std::string> meshes;
    for (size_t level = 0; level < model.levels.size(); ++level)
    {
        // The nearest level has no suffix, the next one is "_LOD1".
        const std::string suffix = level > 0 ? "_LOD" + std::to_string(level) : std::string();
        packed.push_back({"mesh", engine::WriteMesh(model.levels[level].mesh), suffix});
        // The packer names the file from the same path and suffix, so the template finds the mesh
        // under this name.
        meshes.push_back(source.path + suffix);
    }
    DataNode root = ObjectOf(model, -1);
    root.Set("name", std::string(source.Name()));
    root.Set("components", RenderersOf(model, meshes));
    packed.push_back({"template", BinaryOf(root)});
    return packed;
}

std::vector<Packed> PackSounds(const Source& source, const ReadSource& read)
{
    const DataNode sound = ReadSoundFile(source.File(), read);
    // A missing "piece", or one that is not a truth value, counts as false.
    if (const DataNode* const piece = sound.Find("piece"); piece && piece->AsBool().value_or(false))
        return {};
    return {{"sound", BinaryOf(PackSound(sound))}};
}

std::vector<Packed> PackMixer(const Source& source, const ReadSource& read)
{
    const DataNode mixer = engine::ParseJson(read(source.File()), source.File());
    engine::SoundMixer{mixer}; // what the game would refuse, the build refuses
    return {{"mixer", BinaryOf(mixer)}};
}

std::vector<Packed> PackClip(const Source& source, const ReadSource& read)
{
    const BuiltClip built = BuildClip(source.File(), read);
    if (built.isPiece)
        return {};
    return {{"clip", BinaryOf(engine::AnimationClip::ToContent(built.clip))}};
}

// The folders name the code that a result depends on, so clips list that of the meshes too.
// Pictures list none, as another program draws them.
const std::array Rules = {
    Rule{"mesh.json", {"tools/pack/meshes", "src/engine/maths", "src/engine/picture"}, PackModel},
    Rule{"clip.json", {"tools/pack/clips", "tools/pack/meshes", "src/engine/maths", "src/engine/animation"}, PackClip},
    Rule{"mixer.json", {"src/engine/sound"}, PackMixer},
    Rule{"sound.json", {"tools/pack/sounds", "src/engine/sound"}, PackSounds},
    Rule{"svg", {}, PackPicture},
};

} // namespace

// The whole ending must match, so "json" alone finds nothing. Null means that the file is not made
// by a rule; otherwise the pointer leads into the constant table and stays valid.
const Rule* FindRule(std::string_view ending)
{
    const auto found =
        std::find_if(Rules.begin(), Rules.end(), [&](const Rule& rule) { return rule.ending == ending; });
    return found == Rules.end() ? nullptr : &*found;
}

} // namespace pack

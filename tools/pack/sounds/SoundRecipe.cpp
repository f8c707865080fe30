/*
 * Makes rendered clips, or the packed node that the game loads, out of a sound file. ReadSoundFile
 * comes first and settles "like" and "uses", so that the later steps need just the one node it
 * returns. RenderClips and PackSound both send that node through ForEachClip, which renders on
 * several threads but gives the results back in the order of the recipes, on the caller's thread.
 */
#include "pack/sounds/SoundRecipe.h"

#include "engine/data/Json.h"
#include "engine/sound/DataReader.h"
#include "engine/sound/SoundEvent.h"
#include "pack/sounds/OggFile.h"
#include "pack/sounds/Synthesiser.h"

#include <deque>
#include <filesystem>
#include <future>
#include <thread>
#include <utility>

namespace pack
{

using engine::DataNode;

namespace
{

/// Renders them side by side, for a minute of music takes a second, and hands over in order what is made of each.
template <typename Make, typename Take>
void ForEachClip(const DataNode& sound, Make make, Take take)
{
    // The tasks below hold references into this list, so it must be declared before the futures:
    // those are destroyed first and wait for their tasks, even when an exception leaves the
    // function.
    const std::vector<ClipRecipe> recipes = ReadRecipes(sound);
    std::deque<std::future<std::invoke_result_t<Make, RenderedClip>>> clips;
    // Waits for the oldest task, not for the quickest, which keeps the order. An exception from
    // rendering comes out here, and `take` needs no lock.
    const auto takeFirst = [&] {
        take(clips.front().get());
        clips.pop_front();
    };
    for (const ClipRecipe& recipe : recipes)
        for (int variation = 0; variation < recipe.variations; ++variation)
        {
            // Finished clips that wait for their turn count too, which bounds the memory: with 8
            // threads the ninth clip starts once the first is taken. The thread count may be
            // reported as 0.
            if (clips.size() >= std::max(std::thread::hardware_concurrency(), 1u))
                takeFirst();
            clips.push_back(std::async(std::launch::async,
                                       [&recipe, variation, make] { return make(RenderClip(recipe, variation)); }));
        }
    while (!clips.empty())
        takeFirst();
}

/// Of a number, of several, or of points in time.
DataNode Times(const DataNode& pitch, double factor)
{
    if (!pitch.IsList())
        return DataNode(pitch.AsNumber().value_or(0.0) * factor);
    DataNode product{DataNode::List()};
    // A pair inside a list is a point whose first item is a time and stays: by 1.2, [[0, 200], [1,
    // 300]] becomes [[0, 240], [1, 360]], but the plain [200, 300] becomes [240, 360].
    for (const DataNode& item : pitch.Items())
        if (item.IsList() && item.Items().size() == 2)
            product.Append(DataNode(DataNode::List{item.Items()[0], Times(item.Items()[1], factor)}));
        else
            product.Append(Times(item, factor));
    return product;
}

/// The same clips, where a throat sounds from another one.
DataNode InOtherVoice(const DataNode& clips, double pitch, double size)
{
    DataNode changed{DataNode::Map()};
    for (const auto& [name, clip] : clips.Entries())
    {
        DataNode layers{DataNode::List()};
        for (DataNode layer : clip["layers"].Items())
        {
            if (layer.Find("voice"))
            {
                layer.Set("pitch", Times(layer["pitch"], pitch));
                // Multiplies what is there, so files that refer to each other in a chain add up:
                // 0.9 of a size of 0.8 is 0.72.
                layer.Set("size", DataNode(layer["size"].AsNumber().value_or(1.0) * size));
            }
            layers.Append(std::move(layer));
        }
        DataNode other = clip;
        other.Set("layers", std::move(layers));
        changed.Set(name, std::move(other));
    }
    return changed;
}

} // namespace

DataNode ReadSoundFile(const std::string& file, const std::function<std::string(const std::string&)>& read)
{
    DataNode sound = engine::ParseJson(read(file), file);
    if (sound.Find("like"))
    {
        const engine::DataReader asked(sound);
        asked.AllowOnly({"like", "pitch", "size"});
        const auto original = std::filesystem::path(file).parent_path() / (asked["like"].Text() + ".sound.json");
        DataNode other = ReadSoundFile(original.lexically_normal().generic_string(), read);
        other.Set("clips",
                  InOtherVoice(other["clips"], asked["pitch"].Number(0.25f, 4.0f), asked["size"].Number(0.5f, 2.0f)));
        return other;
    }
    const DataNode* const uses = sound.Find("uses");
    if (!uses)
        return sound;
    const auto folder = std::filesystem::path(file).parent_path();
    DataNode tunes{DataNode::Map()};
    for (const DataNode& name : uses->Items())
    {
        // Relative to the folder of the file that names it. Normalising turns "a/../b" into "b",
        // so that `read` gets the plain path.
        const std::string used = (folder / (name.Text() + ".sound.json")).lexically_normal().generic_string();
        const DataNode other = engine::ParseJson(read(used), used);
        // Takes the tunes alone; a "uses" inside the used file is not followed.
        for (const auto& [tune, bars] : other["tunes"].Entries())
            tunes.Set(tune, bars);
    }
    // The file's own tunes come last, so they win over used ones of the same name. They must be
    // copied before "tunes" is replaced below, for `own` points into `sound`.
    if (const DataNode* const own = sound.Find("tunes"))
        for (const auto& [tune, bars] : own->Entries())
            tunes.Set(tune, bars);
    sound.Set("tunes", std::move(tunes));
    return sound;
}

std::vector<RenderedClip> RenderClips(const DataNode& sound)
{
    std::vector<RenderedClip> clips;
    ForEachClip(
        sound, [](RenderedClip clip) { return clip; },
        [&clips](RenderedClip clip) { clips.push_back(std::move(clip)); });
    return clips;
}

DataNode PackSound(const DataNode& sound)
{
    DataNode packed{DataNode::Map()};
    for (const std::string_view key : {"group", "events"})
        if (const DataNode* const kept = sound.Find(key))
            packed.Set(std::string(key), *kept);

    DataNode clips{DataNode::Map()};
    // Encoding is part of the task and runs beside the others; just the appending is done in turn,
    // so the variations of a name stay in order.
    ForEachClip(
        sound, [](const RenderedClip& clip) { return std::pair(clip.name, EncodeOgg(clip)); },
        [&clips](std::pair<std::string, std::string> clip) { clips.At(clip.first).Append(std::move(clip.second)); });

    // What the game would refuse, the build refuses.
    const auto anySamples = engine::SoundSamples::FromValues(std::vector<float>(1), 1);
    // One sample stands in for each rendered clip and an empty list for a name without one, as the
    // check needs no real sound. It must run before `clips` is moved away.
    engine::ReadSoundEvents(packed,
                            [&](const std::string& clip) { return std::vector(clips.Find(clip) ? 1 : 0, anySamples); });

    packed.Set("clips", std::move(clips));
    DataNode& loops = packed.Set("loops", DataNode::List());
    for (const ClipRecipe& recipe : ReadRecipes(sound))
        if (recipe.loop)
            loops.Append(recipe.name);
    return packed;
}

} // namespace pack

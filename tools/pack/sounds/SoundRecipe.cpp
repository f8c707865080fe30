#include "pack/sounds/SoundRecipe.h"

#include "engine/sound/SoundEvent.h"
#include "pack/sounds/OggFile.h"
#include "pack/sounds/Synthesiser.h"

namespace pack
{

using engine::DataNode;

std::vector<RenderedClip> RenderClips(const DataNode& sound)
{
    std::vector<RenderedClip> clips;
    for (const ClipRecipe& recipe : ReadRecipes(sound))
        for (int variation = 0; variation < recipe.variations; ++variation)
            clips.push_back(RenderClip(recipe, variation));
    return clips;
}

DataNode PackSound(const DataNode& sound)
{
    DataNode clips{DataNode::Map()};
    for (const RenderedClip& clip : RenderClips(sound))
        clips.At(clip.name).Append(EncodeOgg(clip));

    // What the game would refuse, the build refuses.
    const auto anySamples = engine::SoundSamples::FromValues(std::vector<float>(1), 1);
    engine::ReadSoundEvents(sound,
                            [&](const std::string& clip) { return std::vector(clips.Find(clip) ? 1 : 0, anySamples); });

    DataNode packed = sound;
    packed.Set("clips", std::move(clips));
    return packed;
}

} // namespace pack

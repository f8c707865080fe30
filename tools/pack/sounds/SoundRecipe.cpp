#include "pack/sounds/SoundRecipe.h"

#include "engine/sound/SoundEvent.h"
#include "pack/sounds/OggFile.h"
#include "pack/sounds/Synthesiser.h"

#include <nlohmann/json.hpp>

#include <map>

namespace pack
{

std::vector<RenderedClip> RenderClips(std::string_view soundText)
{
    std::vector<RenderedClip> clips;
    for (const ClipRecipe& recipe : ReadRecipes(soundText))
        for (int variation = 0; variation < recipe.variations; ++variation)
            clips.push_back(RenderClip(recipe, variation));
    return clips;
}

PackedSound PackSound(std::string_view soundText, std::string_view fileStem)
{
    PackedSound packed;
    std::map<std::string, std::vector<std::string>> filesOfClip;
    for (const RenderedClip& clip : RenderClips(soundText))
    {
        std::vector<std::string>& files = filesOfClip[clip.name];
        files.push_back(std::string(fileStem) + "." + clip.name + "." + std::to_string(files.size() + 1) + ".ogg");
        packed.files.emplace_back(files.back(), EncodeOgg(clip));
    }

    // What the game would refuse, the build refuses.
    const auto anySound = engine::SoundSamples::FromValues(std::vector<float>(1), 1);
    engine::ReadSoundEvents(
        soundText, [&](const std::string& clip) { return std::vector(filesOfClip.contains(clip) ? 1 : 0, anySound); });

    auto text = nlohmann::ordered_json::parse(soundText, nullptr, true, true);
    text["clips"] = filesOfClip;
    packed.text = text.dump();
    return packed;
}

} // namespace pack

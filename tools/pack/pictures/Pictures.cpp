#include "pack/pictures/Pictures.h"

#include "base/Errors.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "pack/Cache.h"
#include "pack/pictures/PictureSetup.h"
#include "pack/pictures/Studio.h"

using engine::Log;

namespace pack
{

namespace
{

/// Folders of the repository that decide what a picture looks like.
constexpr std::string_view DrawingCode[] = {"tools/pack/pictures", "src/engine/picture", "src/engine/particles",
                                            "src/engine/animation", "src/engine/maths"};

/// Empty after any fault, also one that the loader or the renderer only logged: the cache would hide it from then on.
std::string DrawPng(const Source& source, StudioContent& content, Studio& studio)
{
    bool isSound = true;
    const int listener = Log::AddListener(
        Log::Thread::Any, [&](const engine::LogLine& line) { isSound &= line.type < engine::LogType::Error; });
    std::vector<uint8_t> png;
    try
    {
        if (const engine::SceneObject* picture = content.Load(source); picture && isSound)
        {
            using enum engine::Image::Channels;
            const bool isOpaque = picture->GetComponent<PictureSetup>()->style == PictureStyle::Scene;
            png = studio.Draw(*picture).ToPng(isOpaque ? Colour : ColourAndOpacity);
        }
    }
    catch (const std::exception& error)
    {
        Log::Error(source.File() + ": " + error.what());
    }
    Log::RemoveListener(listener);
    return isSound ? std::string(png.begin(), png.end()) : std::string();
}

} // namespace

std::vector<std::string> PackPictures(const std::vector<PictureRecipe>& pictures, const SourceBundles& bundles,
                                      Cache& cache)
{
    Studio studio;
    StudioContent content(bundles, pictures);
    std::vector<std::string> files;
    for (const PictureRecipe& picture : pictures)
        files.push_back(cache.Make(DrawingCode, content.Fingerprint(picture.source),
                                   [&] { return DrawPng(picture.source, content, studio); }));
    return files;
}

} // namespace pack

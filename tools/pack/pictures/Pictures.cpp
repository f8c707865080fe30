/*
 * Makes the PNG files of all pictures, taking each from the cache if its fingerprint is known
 * there and drawing it otherwise. Loading and drawing happen one after the other on the calling
 * thread, while up to eight tasks turn finished images into PNGs and store them in the cache.
 * Results are collected oldest first and put at the index of their recipe, so the order of the
 * files matches that of the pictures.
 */
#include "pack/pictures/Pictures.h"

#include "base/Errors.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "pack/Cache.h"
#include "pack/pictures/PictureSetup.h"
#include "pack/pictures/Studio.h"

#include <deque>
#include <future>
#include <optional>

using engine::Log;

namespace pack
{

namespace
{

/// Folders of the repository that decide what a picture looks like.
constexpr std::string_view DrawingCode[] = {"tools/pack/pictures", "src/engine/picture", "src/engine/particles",
                                            "src/engine/animation", "src/engine/maths"};

struct Drawn
{
    std::string ToPng() const
    {
        using enum engine::Image::Channels;
        // Only scenes fill every pixel; the other styles need their opacity in the file.
        const std::vector<uint8_t> png = image.ToPng(isOpaque ? Colour : ColourAndOpacity);
        return {png.begin(), png.end()};
    }

    engine::Image image;
    bool isOpaque = false;
};

/// None after any fault, also one that the loader or the renderer only logged: the cache would hide it from then on.
std::optional<Drawn> Draw(const Source& source, StudioContent& content, Studio& studio)
{
    bool isSound = true;
    // The listener writes to a local variable, so it must be removed before this function returns,
    // after a fault as well.
    const int listener = Log::AddListener(
        Log::Thread::Any, [&](const engine::LogLine& line) { isSound &= line.type < engine::LogType::Error; });
    Drawn drawn;
    try
    {
        // An error logged while loading already spoils the picture, so it is not drawn at all
        // then.
        if (const engine::SceneObject* picture = content.Load(source); picture && isSound)
            drawn = {studio.Draw(*picture), picture->GetComponent<PictureSetup>()->style == PictureStyle::Scene};
    }
    catch (const std::exception& error)
    {
        // Logged while the listener is still there, which is what marks the picture as faulty.
        Log::Error(source.File() + ": " + error.what());
    }
    Log::RemoveListener(listener);
    return isSound && !drawn.image.Empty() ? std::optional(std::move(drawn)) : std::nullopt;
}

} // namespace

std::vector<std::string> PackPictures(const std::vector<PictureRecipe>& pictures, const SourceBundles& bundles,
                                      Cache& cache)
{
    Studio studio;
    StudioContent content(bundles, pictures);
    std::vector<std::string> files(pictures.size());
    // One thread draws, and others make PNGs of what is drawn, which takes about as long.
    constexpr size_t MostAtOnce = 8;
    // Declared after what its tasks use: should an exception leave this function, the futures are
    // destroyed first, and those of std::async wait for their tasks, which still refer to the
    // cache.
    std::deque<std::pair<size_t, std::future<std::string>>> packing;
    const auto takeOldest = [&] {
        // Waits for the task if need be, and passes on an exception it has thrown.
        files[packing.front().first] = packing.front().second.get();
        packing.pop_front();
    };
    for (size_t i = 0; i < pictures.size(); ++i)
    {
        const std::string inputs = content.Fingerprint(pictures[i].source);
        files[i] = cache.Recall(DrawingCode, inputs);
        if (!files[i].empty())
            continue;
        // Without a drawing nothing is cached and the file stays empty, so the next run tries
        // again.
        if (std::optional<Drawn> drawn = Draw(pictures[i].source, content, studio))
            packing.emplace_back(i, std::async(std::launch::async, [&cache, inputs, picture = std::move(*drawn)] {
                                     const std::string png = picture.ToPng();
                                     cache.Keep(DrawingCode, inputs, png);
                                     return png;
                                 }));
        // Keeps finished images from piling up in memory when packing is slower than drawing: the
        // eighth has to wait for the oldest.
        if (packing.size() == MostAtOnce)
            takeOldest();
    }
    while (!packing.empty())
        takeOldest();
    return files;
}

} // namespace pack

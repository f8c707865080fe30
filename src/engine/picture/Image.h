#pragma once

#include "engine/maths/Colour.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine
{

/// A picture in memory: 8-bit red, green, blue and opacity in sRGB, row by row from the bottom left, as screen
/// positions count.
struct Image
{
    enum class Channels
    {
        Colour,
        ColourAndOpacity
    };

    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;

    Image() = default;
    Image(int width, int height, const Colour& fill = Colour::Clear());

    bool Empty() const { return pixels.empty(); }
    Colour At(int x, int y) const;
    void Set(int x, int y, const Colour& colour);
    /// The part that lies inside this image.
    Image Region(int x, int y, int width, int height) const;

    /// Throws base::FormatError for data that is no PNG or larger than any picture of the game.
    static Image FromPng(std::span<const uint8_t> data);
    std::vector<uint8_t> ToPng(Channels channels = Channels::ColourAndOpacity) const;
};

} // namespace engine

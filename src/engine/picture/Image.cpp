/*
 * Holds 8-bit pictures and converts them from and to PNG. Rows start at the bottom here but at the
 * top in a PNG, so both directions give libpng a negative row stride instead of turning the
 * picture over afterwards. Failures of libpng go through PngImage, which frees its record while
 * the exception leaves.
 */
#include "engine/picture/Image.h"

#include "base/Errors.h"

#include <png.h>

#include <algorithm>
#include <cmath>
#include <string>

namespace engine
{

namespace
{

constexpr uint32_t LargestSide = 16384;
constexpr uint64_t MostPixels = 64u << 20;

// Rounds to the nearest step, so 0.5 becomes 128. Values outside 0 to 1 are clamped first, as they
// would not fit a byte.
uint8_t ToByte(float value)
{
    return static_cast<uint8_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255.0f));
}

/// libpng's image record, released however the function ends.
struct PngImage
{
    png_image image{};

    PngImage() { image.version = PNG_IMAGE_VERSION; }
    ~PngImage() { png_image_free(&image); }
    PngImage(const PngImage&) = delete;
    PngImage& operator=(const PngImage&) = delete;

    // The message lies in the record itself, so it is copied into the exception before the
    // destructor runs.
    [[noreturn]] void Fail() const { throw base::FormatError(std::string("PNG: ") + image.message); }
};

} // namespace

Image::Image(int width_, int height_, const Colour& fill) : width(width_), height(height_)
{
    // New bytes are zero, which is why a clear fill needs no loop.
    pixels.resize(static_cast<size_t>(width) * height * 4);
    if (fill == Colour::Clear())
        return;
    const uint8_t bytes[4] = {ToByte(fill.r), ToByte(fill.g), ToByte(fill.b), ToByte(fill.a)};
    for (size_t i = 0; i < pixels.size(); ++i)
        pixels[i] = bytes[i % 4];
}

Colour Image::At(int x, int y) const
{
    const uint8_t* pixel = &pixels[(static_cast<size_t>(y) * width + x) * 4];
    return Colour::FromBytes(pixel[0], pixel[1], pixel[2], pixel[3]);
}

void Image::Set(int x, int y, const Colour& colour)
{
    uint8_t* pixel = &pixels[(static_cast<size_t>(y) * width + x) * 4];
    pixel[0] = ToByte(colour.r);
    pixel[1] = ToByte(colour.g);
    pixel[2] = ToByte(colour.b);
    pixel[3] = ToByte(colour.a);
}

Image Image::Region(int x, int y, int regionWidth, int regionHeight) const
{
    const int left = std::clamp(x, 0, width);
    const int bottom = std::clamp(y, 0, height);
    // Right is held at or beyond left, so a region wholly outside comes out empty and not
    // negative. In a picture 100 wide, x = -10 and a width of 30 give columns 0 to 19.
    const int right = std::clamp(x + regionWidth, left, width);
    const int top = std::clamp(y + regionHeight, bottom, height);
    Image region(right - left, top - bottom);
    for (int row = bottom; row < top; ++row)
    {
        const auto from = pixels.begin() + (static_cast<ptrdiff_t>(row) * width + left) * 4;
        std::copy_n(from, region.width * 4,
                    region.pixels.begin() + static_cast<ptrdiff_t>(row - bottom) * region.width * 4);
    }
    return region;
}

Image Image::FromPng(std::span<const uint8_t> data)
{
    PngImage png;
    if (!png_image_begin_read_from_memory(&png.image, data.data(), data.size()))
        png.Fail();
    // Only the header has been read so far, so an oversized picture is refused before its pixels
    // take memory. Both limits count: 16384 by 16384 passes the first but has four times the
    // pixels that the second allows.
    if (png.image.width > LargestSide || png.image.height > LargestSide ||
        static_cast<uint64_t>(png.image.width) * png.image.height > MostPixels)
        throw base::FormatError("PNG: the picture is too large");

    png.image.format = PNG_FORMAT_RGBA;
    Image result(static_cast<int>(png.image.width), static_cast<int>(png.image.height));
    const int bottomUp = -result.width * 4;
    if (!png_image_finish_read(&png.image, nullptr, result.pixels.data(), bottomUp, nullptr))
        png.Fail();
    return result;
}

std::vector<uint8_t> Image::ToPng(Channels channels) const
{
    if (Empty())
        throw base::ArgumentError("PNG: the picture has no pixels");
    std::vector<uint8_t> packed;
    if (channels == Channels::Colour)
    {
        packed.reserve(pixels.size() / 4 * 3);
        for (size_t i = 0; i < pixels.size(); i += 4)
            packed.insert(packed.end(), {pixels[i], pixels[i + 1], pixels[i + 2]});
    }
    const std::vector<uint8_t>& source = channels == Channels::Colour ? packed : pixels;
    const int bottomUp = -width * (channels == Channels::Colour ? 3 : 4);

    PngImage png;
    png.image.width = static_cast<png_uint_32>(width);
    png.image.height = static_cast<png_uint_32>(height);
    png.image.format = channels == Channels::Colour ? PNG_FORMAT_RGB : PNG_FORMAT_RGBA;
    // An upper bound for the compressed size; writing puts the true one into size, and the rest is
    // cut off.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png.image);
    std::vector<uint8_t> data(size);
    if (!png_image_write_to_memory(&png.image, data.data(), &size, 0, source.data(), bottomUp, nullptr))
        png.Fail();
    data.resize(size);
    return data;
}

} // namespace engine

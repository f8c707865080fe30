/*
 * Checks that Image survives the way to PNG and back, refuses damaged data and cuts regions to its
 * own size. Pixels are compared as raw bytes, so a changed row order or opacity shows up.
 */
#include "engine/picture/Image.h"

#include "base/Errors.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// Four bytes a pixel, row after row: in an image 3 wide, pixel (2, 1) begins at byte (1 * 3 + 2) *
// 4 = 20. No range check, so x and y must lie inside.
std::vector<int> Bytes(const Image& image, int x, int y)
{
    const auto pixel = image.pixels.begin() + (y * image.width + x) * 4;
    return {pixel, pixel + 4};
}

} // namespace

TEST(Image, KeepsRowsAndOpacityThroughPng)
{
    Image image(3, 2, Colour::Black());
    image.Set(0, 0, Colour::FromBytes(200, 10, 20));
    image.Set(2, 1, Colour::FromBytes(1, 2, 3, 128));

    const Image back = Image::FromPng(image.ToPng());
    EXPECT_EQ(back.width, 3);
    EXPECT_EQ(back.pixels, image.pixels);

    // Without the opacity channel the half clear pixel comes back solid, with its colour bytes
    // untouched.
    const Image opaque = Image::FromPng(image.ToPng(Image::Channels::Colour));
    EXPECT_EQ(Bytes(opaque, 2, 1), std::vector({1, 2, 3, 255}));
    EXPECT_EQ(Bytes(opaque, 0, 0), std::vector({200, 10, 20, 255}));
}

TEST(Image, RefusesBrokenPng)
{
    std::vector<uint8_t> data = Image(8, 8, Colour::White()).ToPng();
    // The beginning is still a valid PNG, so the error has to come from the data ending early.
    data.resize(data.size() / 2);
    EXPECT_THROW(Image::FromPng(data), base::FormatError);
    EXPECT_THROW(Image::FromPng({}), base::FormatError);
}

TEST(Image, RegionIsCutAtTheEdges)
{
    Image image(4, 4, Colour::Black());
    image.Set(3, 3, Colour::White());
    // Only 2 by 2 pixels are left from (2, 2) on, and the white one at (3, 3) becomes (1, 1).
    const Image region = image.Region(2, 2, 10, 10);
    EXPECT_EQ(region.width, 2);
    EXPECT_EQ(region.height, 2);
    EXPECT_EQ(Bytes(region, 1, 1), std::vector({255, 255, 255, 255}));
    // A start beyond the edge gives an empty image, not an error.
    EXPECT_TRUE(image.Region(9, 9, 2, 2).Empty());
}

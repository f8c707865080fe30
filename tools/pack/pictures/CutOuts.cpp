/*
 * Turns a drawing whose pixels are fully opaque or fully clear into outlines, edged cut-outs or
 * flat shapes. LinesOf looks for borders between neighbouring pixels and stamps dots along them,
 * and Edged keeps only the part of those lines that lies on clear pixels. Both compare opacities
 * exactly, so they have to run before Shrunk, which makes pixels that are partly clear.
 */
#include "pack/pictures/CutOuts.h"

#include <algorithm>
#include <cmath>

using engine::Colour;
using engine::Image;

namespace pack
{

namespace
{

constexpr float SeamContrast = 0.1f; // between two pixels; the faces of one surface differ by less
constexpr float SeamOpacity = 0.6f;

float Contrast(const Colour& a, const Colour& b)
{
    return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
}

// A dot only ever raises opacity, so a faint seam dot that lands on the outline leaves it at full
// strength, whichever of the two comes first.
void PutDot(Image& image, int middleX, int middleY, int radius, float opacity)
{
    for (int y = std::max(middleY - radius, 0); y <= std::min(middleY + radius, image.height - 1); ++y)
        for (int x = std::max(middleX - radius, 0); x <= std::min(middleX + radius, image.width - 1); ++x)
            if (std::hypot(x - middleX, y - middleY) < radius + 0.5 && image.At(x, y).a < opacity)
                image.Set(x, y, {1.0f, 1.0f, 1.0f, opacity});
}

} // namespace

Image LinesOf(const Image& drawn, int width)
{
    Image lines(drawn.width, drawn.height);
    for (int y = 1; y < drawn.height; ++y)
        for (int x = 1; x < drawn.width; ++x)
        {
            const Colour here = drawn.At(x, y);
            // Looking only left and up meets each border between two pixels once. With a width of
            // 7, an outline dot has radius 3 and is 7 pixels across, a seam dot has radius 1 and
            // is 3 across.
            for (const Colour& beside : {drawn.At(x - 1, y), drawn.At(x, y - 1)})
                if (here.a != beside.a)
                    PutDot(lines, x, y, width / 2, 1.0f);
                else if (Contrast(here, beside) > SeamContrast)
                    PutDot(lines, x, y, width / 4, SeamOpacity);
        }
    return lines;
}

Image Edged(Image drawn, int width, const Colour& colour)
{
    const Image lines = LinesOf(drawn, width);
    // Seam dots stay below an opacity of 1, so those that reach past the shape are not painted
    // here.
    for (int y = 0; y < drawn.height; ++y)
        for (int x = 0; x < drawn.width; ++x)
            if (drawn.At(x, y).a == 0.0f && lines.At(x, y).a == 1.0f)
                drawn.Set(x, y, colour);
    return drawn;
}

Image Shrunk(const Image& drawn, int factor)
{
    // Rows and columns left over when the size is no multiple of the factor are dropped.
    Image small(drawn.width / factor, drawn.height / factor);
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x)
        {
            Colour sum = Colour::Clear();
            for (int i = 0; i < factor * factor; ++i)
            {
                const Colour part = drawn.At(x * factor + i % factor, y * factor + i / factor);
                // Colours are weighted by opacity: three opaque red pixels among nine clear or red
                // ones give pure red at opacity 3/9, not a darkened red.
                sum = {sum.r + part.r * part.a, sum.g + part.g * part.a, sum.b + part.b * part.a, sum.a + part.a};
            }
            if (sum.a > 0.0f)
                small.Set(x, y,
                          {sum.r / sum.a, sum.g / sum.a, sum.b / sum.a, sum.a / static_cast<float>(factor * factor)});
        }
    return small;
}

Image Filled(Image image, const Colour& colour)
{
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x)
            image.Set(x, y, {colour.r, colour.g, colour.b, colour.a * image.At(x, y).a});
    return image;
}

} // namespace pack

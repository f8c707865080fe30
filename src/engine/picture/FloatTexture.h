#pragma once

#include "engine/picture/Texture.h"

#include <vector>

namespace engine
{

/// A texture that code writes pixel by pixel, each channel a float of any size. It is never smoothed.
class FloatTexture final : public Texture
{
public:
    FloatTexture(int width, int height, const Colour& fill = Colour::Clear());

    int Width() const override { return m_width; }
    int Height() const override { return m_height; }
    size_t MemorySize() const override { return m_pixels.size() * sizeof(Colour); }
    GLuint Prepare() const override;

    const Colour& At(int x, int y) const { return m_pixels[static_cast<size_t>(y) * m_width + x]; }
    /// From the bottom left; what lies outside is left out.
    void Set(int x, int y, const Colour& colour);
    void Fill(const Colour& colour);

private:
    int m_width;
    int m_height;
    std::vector<Colour> m_pixels;
    mutable bool m_changed = true;
};

} // namespace engine

/*
 * Keeps a picture of float colours in memory and gives it to OpenGL on demand: writes only mark it
 * as changed, and Prepare uploads the whole of it once before its next use.
 */
#include "engine/picture/FloatTexture.h"

#include <algorithm>

namespace engine
{

FloatTexture::FloatTexture(int width, int height, const Colour& fill)
    : m_width(width), m_height(height), m_pixels(static_cast<size_t>(width) * height, fill)
{
    // glTexImage2D reads the pixels as an unbroken run of floats, so padding in Colour would shift
    // the channels.
    static_assert(sizeof(Colour) == 4 * sizeof(float));
    KeepBulk();
    // OpenGL ES 3.0 cannot smooth 32-bit float textures without an extension.
    SetFilter(Filter::Point);
}

void FloatTexture::Set(int x, int y, const Colour& colour)
{
    if (x < 0 || x >= m_width || y < 0 || y >= m_height)
        return;
    m_pixels[static_cast<size_t>(y) * m_width + x] = colour;
    m_changed = true;
}

void FloatTexture::Fill(const Colour& colour)
{
    std::ranges::fill(m_pixels, colour);
    m_changed = true;
}

GLuint FloatTexture::Prepare() const
{
    if (m_changed || !m_texture.Exists())
    {
        m_changed = false;
        m_texture.Create();
        glBindTexture(GL_TEXTURE_2D, m_texture.Name());
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, m_width, m_height, 0, GL_RGBA, GL_FLOAT, m_pixels.data());
        ApplySampling();
    }
    return m_texture.Name();
}

} // namespace engine

/*
 * Keeps a picture in memory and its copies on the graphics processor in step. Setters mostly raise
 * flags; Prepare() acts on them, first uploading pixels and then applying the sampling, while
 * PrepareCube() builds a separate cube from the same pixels when there is none. After Upload() the
 * pixels of a texture with a file are let go, and Pixels() reads them back on demand. These
 * methods are const, so the members they touch are mutable.
 */
#include "engine/picture/Texture.h"

#include <algorithm>

namespace engine
{

namespace
{

int g_limit = 0;

} // namespace

int Texture::Width() const
{
    Need();
    return m_image.width;
}

int Texture::Height() const
{
    Need();
    return m_image.height;
}

bool Texture::IsSolid() const
{
    Need();
    return m_isSolid;
}

const engine::Image& Texture::Pixels() const
{
    Need();
    if (m_forgotPixels)
    {
        // ReadBulk() raises m_pixelsChanged, but reading the same file again changes nothing, so
        // the flag is put back and no needless upload follows.
        const bool changed = m_pixelsChanged;
        const_cast<Texture*>(this)->ReadAgain();
        m_pixelsChanged = changed;
    }
    return m_image;
}

void Texture::ForgetPixels() const
{
    // Without a file nothing could bring the pixels back, so they stay. The size is kept either
    // way, for Width() and Height().
    if (!HasFile())
        return;
    m_image.pixels = {};
    m_forgotPixels = true;
}

void Texture::ReadBulk(std::span<const std::byte> file)
{
    // Signature (8 bytes), chunk length and type (8), width and height (8) and bit depth (1) come
    // before it. Type 2 is RGB without alpha; grey and palette pictures count as not solid.
    constexpr size_t ColourType = 25; // where a PNG says what its pixels hold
    constexpr std::byte Colour{2};
    m_image = engine::Image::FromPng({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
    m_isSolid = file[ColourType] == Colour;
    m_forgotPixels = false;
    m_pixelsChanged = true;
}

void Texture::DropBulk()
{
    m_image = {};
    m_forgotPixels = false;
    m_texture.Reset();
    m_cube.Reset();
}

void Texture::SetPixels(engine::Image image)
{
    KeepBulk();
    // The new pixels are not searched for opacity, so the texture stops counting as solid.
    m_isSolid = false;
    m_image = std::move(image);
    m_forgotPixels = false;
    m_pixelsChanged = true;
    m_cube.Reset();
}

void Texture::SetPixels(int x, int y, const engine::Image& part)
{
    // Brings back pixels that were let go, as the part is copied into the whole picture. It must
    // fit inside, for nothing is clipped. In a picture 100 wide, x = 10 and y = 2 start at byte (2
    // * 100 + 10) * 4 = 840.
    Pixels();
    KeepBulk();
    m_isSolid = false;
    for (int row = 0; row < part.height; ++row)
        std::copy_n(part.pixels.begin() + static_cast<ptrdiff_t>(row) * part.width * 4, part.width * 4,
                    m_image.pixels.begin() + (static_cast<ptrdiff_t>(y + row) * m_image.width + x) * 4);
    // The next Prepare() sends the whole picture in these cases, this part included.
    if (m_pixelsChanged || !m_texture.Exists())
        return;
    glBindTexture(GL_TEXTURE_2D, m_texture.Name());
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, part.pixels.data());
    if (m_filter == Filter::Trilinear)
        glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::SetFilter(Filter filter)
{
    // Smaller copies are made when pixels are sent, so a switch to Trilinear asks for an upload.
    // Both comparisons need the old filter, so it is replaced last.
    m_pixelsChanged |= filter == Filter::Trilinear && m_filter != filter;
    m_samplingChanged |= m_filter != filter;
    m_filter = filter;
}

void Texture::SetWrap(Wrap wrap)
{
    m_samplingChanged |= m_wrap != wrap;
    m_wrap = wrap;
}

size_t Texture::MemorySize() const
{
    if (!HasBulk())
        return 0;
    const size_t size = m_image.pixels.size(); // asking for them would count as a use
    // Each smaller copy takes a quarter of the one before, a third more in all: 262144 bytes
    // become 349525.
    return m_filter == Filter::Trilinear ? size * 4 / 3 : size;
}

GLuint Texture::Prepare() const
{
    Need();
    if (m_pixelsChanged || !m_texture.Exists())
        Upload();
    // Upload() raises m_samplingChanged, so this check must follow it. SetLimit() only stores a
    // number; each texture notices the difference here.
    if (m_samplingChanged || m_limit != g_limit)
        ApplySampling();
    return m_texture.Name();
}

void Texture::Upload() const
{
    m_texture.Create();
    m_samplingChanged = true;
    // Lowered before Pixels() is called, which hands back the flag as it found it.
    m_pixelsChanged = false;
    glBindTexture(GL_TEXTURE_2D, m_texture.Name());
    const uint32_t white = 0xffffffff;
    const engine::Image& picture = Pixels();
    const bool empty = picture.Empty();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, empty ? 1 : picture.width, empty ? 1 : picture.height, 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, empty ? static_cast<const void*>(&white) : picture.pixels.data());
    if (m_filter == Filter::Trilinear)
        glGenerateMipmap(GL_TEXTURE_2D);
    // The reference above points into m_image, so the pixels may go only once they are sent.
    ForgetPixels();
}

GLuint Texture::PrepareCube() const
{
    Need();
    if (!m_cube.Exists())
        UploadCube();
    return m_cube.Name();
}

void Texture::UploadCube() const
{
    const engine::Image white(1, 1, Colour::White());
    const engine::Image& picture = Pixels().Empty() ? white : m_image;
    // A picture of 600 by 100 is a strip with faces at x = 0, 100 and so on to 500; one of 300 by
    // 200 gives the same 200 by 200 square to all six.
    const bool strip = picture.width == picture.height * 6;
    const int side = std::min(picture.width, picture.height);
    m_cube.Create();
    glBindTexture(GL_TEXTURE_CUBE_MAP, m_cube.Name());
    for (int face = 0; face < 6; ++face)
    {
        const engine::Image seen = picture.Region(strip ? face * side : 0, 0, side, side);
        std::vector<uint8_t> downwards; // cubes count their rows from the top
        for (int row = side - 1; row >= 0; --row)
            downwards.insert(downwards.end(), seen.pixels.begin() + row * side * 4,
                             seen.pixels.begin() + (row + 1) * side * 4);
        glTexImage2D(GL_TEXTURE_CUBE_MAP_POSITIVE_X + static_cast<GLenum>(face), 0, GL_RGBA8, side, side, 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, downwards.data());
    }
    glGenerateMipmap(GL_TEXTURE_CUBE_MAP);
    glTexParameteri(GL_TEXTURE_CUBE_MAP, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
}

void Texture::SetLimit(int halvings)
{
    g_limit = halvings;
}

void Texture::ApplySampling() const
{
    m_samplingChanged = false;
    m_limit = g_limit;
    const GLint near = m_filter == Filter::Point ? GL_NEAREST : GL_LINEAR;
    const GLint wrap = m_wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glBindTexture(GL_TEXTURE_2D, m_texture.Name());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    m_filter == Filter::Trilinear ? GL_LINEAR_MIPMAP_LINEAR : near);
    // A limit of 2 lets a texture 1024 wide start at its copy 256 wide. Without smaller copies
    // only level 0 is filled.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, m_filter == Filter::Trilinear ? g_limit : 0);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

Texture& Texture::White()
{
    // Never freed, so its destructor cannot run at exit, when the context may be gone.
    static Texture* const s_white = new Texture(engine::Image(1, 1, Colour::White()));
    return *s_white;
}

} // namespace engine

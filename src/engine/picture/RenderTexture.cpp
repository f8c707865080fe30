/*
 * Draws pictures into OpenGL textures that can be read afterwards, and lends such textures out for
 * short use. Nothing exists on the graphics card until Prepare first runs and calls Make. With
 * several samples, drawing goes to a separate framebuffer, and Resolve has to copy the result into
 * the plain texture before that is read or shown. Drawing, copying and reading change the global
 * framebuffer bindings and do not restore them. TemporaryTargets matches requests to idle textures
 * by their settings and drops those left idle too long.
 */
#include "engine/picture/RenderTexture.h"

#include "base/Errors.h"

#include <algorithm>
#include <utility>

namespace engine
{

namespace
{

constexpr int FramesTextureKeptIdle = 30;

struct PixelFormat
{
    GLenum internal;
    GLenum format;
    GLenum type;
};

PixelFormat FormatOf(RenderTexture::Format format)
{
    switch (format)
    {
    case RenderTexture::Format::Light:
        return {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT};
    case RenderTexture::Format::DepthOnly:
    case RenderTexture::Format::DepthAsNumbers:
        return {GL_DEPTH_COMPONENT16, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT};
    case RenderTexture::Format::Colour:
        break;
    }
    return {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE};
}

// Serves both the depth texture and the multisampled depth buffer, because OpenGL copies depth
// between framebuffers only if their formats match.
constexpr PixelFormat DepthOfPictures = {GL_DEPTH_COMPONENT32F, GL_DEPTH_COMPONENT, GL_FLOAT};

bool HoldsDepth(RenderTexture::Format format)
{
    return format == RenderTexture::Format::DepthOnly || format == RenderTexture::Format::DepthAsNumbers;
}

// Leaves the new texture bound, which Make relies on. The filters have to be set: OpenGL's default
// for shrinking wants mipmaps, and a texture with level 0 alone would then be incomplete.
void MakeTexture(GlTexture& texture, const PixelFormat& format, int width, int height)
{
    texture.Create();
    glBindTexture(GL_TEXTURE_2D, texture.Name());
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format.internal), width, height, 0, format.format, format.type,
                 nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

/// Lends out the depth of a render texture, for as long as that lives.
class DepthOf final : public Texture
{
public:
    explicit DepthOf(const RenderTexture& source) : m_source(source) {}
    int Width() const override { return m_source.Width(); }
    int Height() const override { return m_source.Height(); }
    GLuint Prepare() const override { return m_source.PrepareDepth(); }

private:
    const RenderTexture& m_source;
};

void CheckComplete()
{
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw base::Error("The graphics driver refuses this kind of render texture");
}

} // namespace

RenderTexture::RenderTexture(const Settings& settings) : m_settings(settings) {}

size_t RenderTexture::MemorySize() const
{
    if (!m_texture.Exists())
        return 0;
    const size_t pixels = static_cast<size_t>(m_settings.width) * m_settings.height;
    // With several samples, each sample counts as a full copy and the resolved texture as one
    // more: 100 by 100 in Light with depth and 4 samples gives 10000 * 12 * 5 = 600000 bytes.
    const size_t bytes = (m_settings.format == Format::Light ? 8 : 4) + (m_settings.depth ? 4 : 0);
    return pixels * bytes * (m_settings.samples > 1 ? m_settings.samples + 1 : 1);
}

GLuint RenderTexture::Prepare() const
{
    if (!m_texture.Exists())
        Make();
    // Depth formats keep the filters that Make gave them.
    if (m_samplingChanged && !HoldsDepth(m_settings.format))
        ApplySampling();
    return m_texture.Name();
}

GLuint RenderTexture::PrepareDepth() const
{
    Prepare();
    return HoldsDepth(m_settings.format) ? m_texture.Name() : m_depth.Name();
}

const Texture& RenderTexture::DepthPicture() const
{
    if (!m_depthPicture)
        m_depthPicture = std::make_unique<DepthOf>(*this);
    return *m_depthPicture;
}

void RenderTexture::Make() const
{
    const PixelFormat format = FormatOf(m_settings.format);
    MakeTexture(m_texture, format, m_settings.width, m_settings.height);
    m_samplingChanged = true;

    const bool depthOnly = HoldsDepth(m_settings.format);
    // These calls act on the bound texture, so they come before m_depth is made and bound in its
    // place. DepthAsNumbers skips them, so shaders read its stored depths instead of the result of
    // a comparison.
    if (m_settings.format == Format::DepthOnly)
    {
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    }
    if (m_settings.depth)
        MakeTexture(m_depth, DepthOfPictures, m_settings.width, m_settings.height);

    m_framebuffer.Create();
    glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer.Name());
    glFramebufferTexture2D(GL_FRAMEBUFFER, depthOnly ? GL_DEPTH_ATTACHMENT : GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D,
                           m_texture.Name(), 0);
    if (m_settings.depth)
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, m_depth.Name(), 0);
    // Checks whichever framebuffer is bound, so it has to run before MakeSampled binds another.
    CheckComplete();
    if (m_settings.samples > 1)
        MakeSampled();
}

void RenderTexture::MakeSampled() const
{
    m_sampledFramebuffer.Create();
    glBindFramebuffer(GL_FRAMEBUFFER, m_sampledFramebuffer.Name());
    const auto attach = [&](GlRenderbuffer& buffer, GLenum format, GLenum place) {
        buffer.Create();
        glBindRenderbuffer(GL_RENDERBUFFER, buffer.Name());
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, m_settings.samples, format, m_settings.width,
                                         m_settings.height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer.Name());
    };
    attach(m_sampledColour, FormatOf(m_settings.format).internal, GL_COLOR_ATTACHMENT0);
    if (m_settings.depth)
        attach(m_sampledDepth, DepthOfPictures.internal, GL_DEPTH_ATTACHMENT);
    CheckComplete();
}

void RenderTexture::BindForDrawing() const
{
    // Has to precede the bind below, because Make binds framebuffers of its own.
    Prepare();
    m_drawn = true;
    const bool sampled = m_settings.samples > 1;
    glBindFramebuffer(GL_FRAMEBUFFER, sampled ? m_sampledFramebuffer.Name() : m_framebuffer.Name());
    glViewport(0, 0, m_settings.width, m_settings.height);
    // Attachments stay with the framebuffer object, so borrowed depth would still be there at the
    // next plain draw. 0 detaches it where there is no depth of its own.
    if (std::exchange(m_borrowsDepth, false))
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D,
                               m_settings.depth ? m_depth.Name() : 0, 0);
}

void RenderTexture::BindForDrawing(const RenderTexture& depthSource) const
{
    // Comes first, because making the other texture binds its framebuffer, and the attachment
    // below would land there.
    const GLuint depth = depthSource.PrepareDepth();
    BindForDrawing();
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth, 0);
    m_borrowsDepth = true;
}

void RenderTexture::SwapColour(RenderTexture& other)
{
    Prepare();
    other.Prepare();
    std::swap(m_texture, other.m_texture);
    // The framebuffers still refer to the textures from before the swap, so both are attached
    // anew. Filter and wrap are stored in the OpenGL texture, so each side has to apply its own to
    // the one it received.
    for (const RenderTexture* target : {this, &other})
    {
        target->m_samplingChanged = true;
        glBindFramebuffer(GL_FRAMEBUFFER, target->m_framebuffer.Name());
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target->m_texture.Name(), 0);
    }
}

void RenderTexture::Resolve() const
{
    Resolve(GL_COLOR_BUFFER_BIT);
}

void RenderTexture::ResolveDepth() const
{
    Resolve(GL_DEPTH_BUFFER_BIT);
}

void RenderTexture::Resolve(GLbitfield part) const
{
    // With one sample, drawing went straight into the readable texture. Otherwise BindForDrawing
    // must have run before, as nothing here makes the framebuffers.
    if (m_settings.samples <= 1)
        return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_sampledFramebuffer.Name());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_framebuffer.Name());
    glBlitFramebuffer(0, 0, m_settings.width, m_settings.height, 0, 0, m_settings.width, m_settings.height, part,
                      GL_NEAREST);
}

void RenderTexture::ShowInWindow(int width, int height) const
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_framebuffer.Name());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, m_settings.width, m_settings.height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

engine::Image RenderTexture::Read() const
{
    return Read(0, 0, m_settings.width, m_settings.height);
}

engine::Image RenderTexture::Read(int x, int y, int width, int height) const
{
    Prepare();
    engine::Image image(width, height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_framebuffer.Name());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // Rows arrive from the bottom up, as OpenGL counts them. Values are clamped to 0 to 1 for the
    // bytes, so Light loses what is brighter.
    glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    return image;
}

RenderTexture& TemporaryTargets::Take(const RenderTexture::Settings& settings)
{
    for (Entry& entry : m_entries)
    {
        if (entry.taken || entry.target->GetSettings() != settings)
            continue;
        entry.taken = true;
        entry.idleFrames = 0;
        return *entry.target;
    }
    // The entry holds its target by pointer, so references lent out earlier stay valid when the
    // vector grows.
    m_entries.push_back({std::make_unique<RenderTexture>(settings), true, 0});
    return *m_entries.back().target;
}

void TemporaryTargets::Return(RenderTexture& target)
{
    for (Entry& entry : m_entries)
        if (entry.target.get() == &target)
            entry.taken = false;
    target.SetFilter(Texture::Filter::Linear); // for the next one
    target.SetWrap(Texture::Wrap::Clamp);
}

void TemporaryTargets::Sweep()
{
    // Taken targets do not age. Take sets the count to 0, so a returned one survives 30 sweeps in
    // a row and is destroyed by the 31st, after which its reference must not be used.
    std::erase_if(m_entries, [](Entry& entry) { return !entry.taken && ++entry.idleFrames > FramesTextureKeptIdle; });
}

} // namespace engine

#pragma once

#include "engine/picture/Texture.h"

#include <memory>
#include <utility>

namespace engine
{

/// A picture that is drawn into, and can then be drawn with.
class RenderTexture : public Texture
{
    ENGINE_TYPE_PLAIN(RenderTexture, Texture)

public:
    enum class Format : uint8_t
    {
        Colour,    // 8 bits a channel, as screens show it
        Light,     // half floats: linear light beyond what a screen can show
        DepthOnly, // 16 bits, compared when read, as shadow maps are
        DepthAsNumbers,
    };
    struct Settings
    {
        int width = 0;
        int height = 0;
        Format format = Format::Colour;
        bool depth = false; // a depth buffer of its own, which shaders can read
        int samples = 1;    // 4 smooths edges; what was drawn becomes readable by Resolve
        bool operator==(const Settings&) const = default;
    };

    RenderTexture() = default;
    explicit RenderTexture(const Settings& settings);

    const Settings& GetSettings() const { return m_settings; }
    int Width() const override { return m_settings.width; }
    int Height() const override { return m_settings.height; }
    size_t MemorySize() const override;
    GLuint Prepare() const override;

    /// The OpenGL texture that holds the depth of what was drawn.
    GLuint PrepareDepth() const;
    /// The same for shaders: 0 at the near plane, 1 at the far one.
    const Texture& DepthPicture() const;
    /// Draws into this from here on, the whole of it.
    void BindForDrawing() const;
    /// Draws into this colour, hidden by what `depthSource` holds.
    void BindForDrawing(const RenderTexture& depthSource) const;
    /// Tells whether anybody has drawn into this since it was last asked.
    bool TakeDrawn() const { return std::exchange(m_drawn, false); }
    /// Both have to be of one size and format. Each keeps its depth.
    void SwapColour(RenderTexture& other);
    /// Brings what was drawn with several samples into the texture that can be read.
    void Resolve() const;
    /// The same for its depth, which few have a use for.
    void ResolveDepth() const;

    /// Stretches what was drawn over the window.
    void ShowInWindow(int width, int height) const;

    /// Waits until everything is drawn. Works for colour only.
    engine::Image Read() const;
    engine::Image Read(int x, int y, int width, int height) const;

private:
    void Make() const;
    void MakeSampled() const;
    void Resolve(GLbitfield part) const;

    Settings m_settings;
    mutable GlTexture m_depth;
    mutable GlFramebuffer m_framebuffer;
    mutable GlFramebuffer m_sampledFramebuffer;
    mutable GlRenderbuffer m_sampledColour;
    mutable GlRenderbuffer m_sampledDepth;
    mutable bool m_borrowsDepth = false; // drawn into last with another's
    mutable bool m_drawn = false;
    mutable std::unique_ptr<Texture> m_depthPicture;
};

/// Render textures that are needed for a moment, kept for whoever next asks for the same kind.
class TemporaryTargets
{
public:
    RenderTexture& Take(const RenderTexture::Settings& settings);
    void Return(RenderTexture& target);
    /// Frees what nobody asked for lately; once per frame.
    void Sweep();

private:
    struct Entry
    {
        std::unique_ptr<RenderTexture> target;
        bool taken = false;
        int idleFrames = 0;
    };
    std::vector<Entry> m_entries;
};

} // namespace engine

#pragma once

#include "engine/assets/BulkAsset.h"
#include "engine/picture/Image.h"
#include "engine/picture/drawing/GlObject.h"

namespace engine
{

/// A picture that materials and controls draw with. It reaches the graphics processor on first use, so it works without
/// a context too.
class Texture : public BulkAsset
{
    ENGINE_TYPE_PLAIN(Texture, BulkAsset)

public:
    enum class Filter : uint8_t
    {
        Point,
        Linear,
        Trilinear, // smaller copies for the distance
    };
    enum class Wrap : uint8_t
    {
        Clamp,
        Repeat,
    };

    Texture() = default;
    explicit Texture(engine::Image image) : m_image(std::move(image)) {}

    virtual int Width() const;
    virtual int Height() const;

    /// Those that came from a file and have gone to the graphics processor are read once more for this.
    const engine::Image& Pixels() const;
    void SetPixels(engine::Image image);
    /// Replaces a part whose bottom left is at this place: glyphs that join an atlas.
    void SetPixels(int x, int y, const engine::Image& part);

    /// Whether it hides all that lies below it, as its file holds no opacity.
    bool IsSolid() const;

    void SetFilter(Filter filter);
    void SetWrap(Wrap wrap);

    /// Bytes that the texture takes on the graphics processor.
    virtual size_t MemorySize() const;

    /// The OpenGL texture, brought up to date.
    virtual GLuint Prepare() const;
    /// The same for shaders that want what lies all around. A strip of six squares shows what is seen to the right, to
    /// the left, above, below, ahead and behind; any other picture is the same on all sides.
    GLuint PrepareCube() const;

    /// How often all textures with smaller copies are halved.
    static void SetLimit(int halvings);

    /// Plain white, for whatever has no picture of its own.
    static Texture& White();

protected:
    void ReadBulk(std::span<const std::byte> file) override;
    void DropBulk() override;
    void ApplySampling() const;

    mutable GlTexture m_texture;
    mutable bool m_samplingChanged = true;
    mutable int m_limit = 0; // applied to this one

private:
    void Upload() const;
    /// The graphics processor has them now, and the file.
    void ForgetPixels() const;
    void UploadCube() const;

    mutable engine::Image m_image;
    bool m_isSolid = false;
    mutable bool m_forgotPixels = false; // of the image only its size is there
    mutable GlTexture m_cube;
    Filter m_filter = Filter::Linear;
    Wrap m_wrap = Wrap::Clamp;
    mutable bool m_pixelsChanged = true;
};

} // namespace engine

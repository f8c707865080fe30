/*
 * Draws canvases from buffers that are kept by picture version. FirstSeen() and Draw() both get
 * theirs from Find(), which fills them on first use and works out once which rectangles cover and
 * which runs are hidden. Draw() goes through the runs, DrawRun() splits each at its covers, and
 * DrawRange() draws the pieces and counts them. Sweep() ages the buffers and frees those left
 * unused.
 */
#include "engine/picture/drawing/CanvasPainter.h"

#include "engine/picture/CanvasPicture.h"
#include "engine/picture/Material.h"
#include "engine/picture/Shader.h"
#include "engine/picture/Texture.h"
#include "engine/picture/drawing/ShaderProgram.h"
#include "engine/picture/drawing/VertexAttribute.h"

#include <algorithm>
#include <cstddef>
#include <ranges>

namespace engine
{

namespace
{

// Find() sets the count to 0 and each Sweep() adds one, so buffers outlast two sweeps without use
// and go at the third.
constexpr int FramesKeptIdle = 2;

/// Gives the keywords that the paint needs.
uint32_t SetPaint(ShaderValues& values, const CanvasPaint& paint, const Shader& shader)
{
    // The same values serve all runs of a canvas, so a run without a texture must take away the
    // one set before it.
    if (paint.texture)
        values.Set("_MainTex", paint.texture.get());
    else
        values.Remove("_MainTex");
    if (!paint.mask)
        return 0;
    values.Set("Mask", paint.mask.get());
    values.Set("MaskArea", Vector4(paint.maskArea.x, paint.maskArea.y, paint.maskArea.width, paint.maskArea.height));
    return shader.KeywordBit("MASKED");
}

} // namespace

const CanvasPainter::Upload& CanvasPainter::Find(const CanvasPicture& picture)
{
    // Makes an empty entry for a new version; a missing vertex array tells that it still has to be
    // filled. References to entries hold while others are added, until Sweep() erases theirs.
    Upload& upload = m_uploads[picture.Version()];
    upload.idleFrames = 0;
    if (upload.vertexArray.Exists())
        return upload;
    upload.vertexArray.Create();
    glBindVertexArray(upload.vertexArray.Name());
    upload.corners.Create();
    glBindBuffer(GL_ARRAY_BUFFER, upload.corners.Name());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(picture.Corners().size_bytes()), picture.Corners().data(),
                 GL_STATIC_DRAW);
    DescribeAttribute<CanvasVertex>(0, 3, GL_FLOAT, offsetof(CanvasVertex, position));
    DescribeAttribute<CanvasVertex>(1, 4, GL_UNSIGNED_BYTE, offsetof(CanvasVertex, colour));
    DescribeAttribute<CanvasVertex>(2, 2, GL_FLOAT, offsetof(CanvasVertex, texture));
    DescribeAttribute<CanvasVertex>(3, 3, GL_FLOAT, offsetof(CanvasVertex, extra));
    upload.indices.Create();
    // The vertex array remembers this binding, so it must be bound already; drawing later binds
    // the vertex array alone.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, upload.indices.Name());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(picture.Indices().size_bytes()),
                 picture.Indices().data(), GL_STATIC_DRAW);
    // Covers and hidden runs depend only on the picture, not on where the canvas stands, so they
    // hold as long as the upload. isHidden has one entry for each run, in the same order.
    upload.covers = CanvasCover::Find(picture);
    for (const CanvasPicture::Run& run : picture.Runs())
        upload.isHidden.push_back(
            std::ranges::any_of(upload.covers, [&](const CanvasCover& cover) { return cover.Hides(picture, run); }));
    return upload;
}

void CanvasPainter::Sweep()
{
    for (auto upload = m_uploads.begin(); upload != m_uploads.end();)
        upload = ++upload->second.idleFrames > FramesKeptIdle ? m_uploads.erase(upload) : std::next(upload);
}

std::optional<uint32_t> CanvasPainter::FirstSeen(const RenderCanvas& canvas, const Matrix4& placementToClip)
{
    if (canvas.picture->Empty())
        return std::nullopt;
    const Matrix4 canvasToClip = placementToClip * canvas.placement;
    // From the top, as the highest cover that fills the view saves the most. The result is meant
    // as firstIndex for Draw().
    for (const CanvasCover& cover : Find(*canvas.picture).covers | std::views::reverse)
        if (cover.FillsTheView(canvasToClip))
            return cover.firstIndex;
    return std::nullopt;
}

void CanvasPainter::DrawRange(uint32_t firstIndex, uint32_t end, const PassState& state)
{
    // Happens where a cover starts or ends a run, or where two covers follow each other directly.
    if (firstIndex == end)
        return;
    m_state.Apply(state);
    // The offset into the bound index buffer is in bytes: index 12 is at byte 48.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(end - firstIndex), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(firstIndex * sizeof(uint32_t)));
    ++m_counters.draws;
    ++m_counters.stateChanges;
    m_counters.triangles += (end - firstIndex) / 3;
}

void CanvasPainter::Draw(const RenderCanvas& canvas, const Matrix4& placementToClip, const ShaderValues& globals,
                         uint32_t firstIndex)
{
    const CanvasPicture& picture = *canvas.picture;
    if (picture.Empty())
        return;
    const Upload& upload = Find(picture);
    // Needed although Find() binds it for a new upload, as it returns early for a known one.
    glBindVertexArray(upload.vertexArray.Name());
    const Shader& standard = Shader::BuiltIn("Interface");
    ShaderValues own;
    own.Set("CanvasToClip", placementToClip * canvas.placement);
    for (size_t i = 0; i < picture.Runs().size(); ++i)
    {
        const CanvasPicture::Run& run = picture.Runs()[i];
        const uint32_t end = run.firstIndex + run.indexCount;
        // Drops runs that end before the first index wanted, and those wholly under a cover.
        if (end <= firstIndex || upload.isHidden[i])
            continue;
        const Material* material = run.paint.material.get();
        const Shader& shader = material ? material->GetShader() : standard;
        const uint32_t keywords = SetPaint(own, run.paint, shader);
        const ShaderProgram* program = shader.Program(0, keywords | (material ? material->KeywordBits() : 0));
        program->Use();
        const ShaderValues* sources[] = {&own, material ? &material->Values() : nullptr, &globals, &shader.Defaults()};
        program->Apply(sources);
        // A copy, because canvases that are not in front change the depth test, so that nearer
        // things in the scene can hide them.
        PassState state = shader.State(0);
        if (!canvas.inFront)
            state.depthTest = PassState::DepthTest::NearerOrEqual;
        // The first index may fall inside a run: with 42, a run from 30 to 60 is drawn from 42 on.
        DrawRun(std::max(run.firstIndex, firstIndex), end, upload.covers, state);
    }
}

void CanvasPainter::DrawRun(uint32_t firstIndex, uint32_t end, const std::vector<CanvasCover>& covers,
                            const PassState& state)
{
    // Without blending, software drivers forget what they had to draw below.
    PassState solid = state;
    solid.blend = PassState::Blend::None;
    // Relies on covers in rising order, as the start moves past each one. For a run from 0 to 30
    // with a cover at 12, it draws 0 to 12 as given, 12 to 18 without blending and 18 to 30 as
    // given. Covers of other runs, or before the start, are passed over.
    for (const CanvasCover& cover : covers)
        if (cover.firstIndex >= firstIndex && cover.firstIndex < end)
        {
            DrawRange(firstIndex, cover.firstIndex, state);
            firstIndex = cover.firstIndex + CanvasCover::IndexCount;
            DrawRange(cover.firstIndex, firstIndex, solid);
        }
    DrawRange(firstIndex, end, state);
}

} // namespace engine

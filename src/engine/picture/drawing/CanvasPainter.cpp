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

constexpr int FramesKeptIdle = 2;

} // namespace

const CanvasPainter::Upload& CanvasPainter::Find(const CanvasPicture& picture)
{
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
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, upload.indices.Name());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(picture.Indices().size_bytes()),
                 picture.Indices().data(), GL_STATIC_DRAW);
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
    for (const CanvasCover& cover : Find(*canvas.picture).covers | std::views::reverse)
        if (cover.FillsTheView(canvasToClip))
            return cover.firstIndex;
    return std::nullopt;
}

void CanvasPainter::DrawRange(uint32_t firstIndex, uint32_t end, const PassState& state)
{
    if (firstIndex == end)
        return;
    m_state.Apply(state);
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
    glBindVertexArray(upload.vertexArray.Name());
    const Shader& standard = Shader::BuiltIn("Interface");
    ShaderValues own;
    own.Set("CanvasToClip", placementToClip * canvas.placement);
    for (size_t i = 0; i < picture.Runs().size(); ++i)
    {
        const CanvasPicture::Run& run = picture.Runs()[i];
        const uint32_t end = run.firstIndex + run.indexCount;
        if (end <= firstIndex || upload.isHidden[i])
            continue;
        const CanvasPaint& paint = run.paint;
        const Shader& shader = paint.material ? paint.material->GetShader() : standard;
        uint32_t keywords = paint.material ? paint.material->KeywordBits() : 0;
        if (paint.texture)
            own.Set("_MainTex", paint.texture.get());
        else
            own.Remove("_MainTex");
        if (paint.mask)
        {
            keywords |= shader.KeywordBit("MASKED");
            own.Set("Mask", paint.mask.get());
            own.Set("MaskArea",
                    Vector4(paint.maskArea.x, paint.maskArea.y, paint.maskArea.width, paint.maskArea.height));
        }
        const ShaderProgram* program = shader.Program(0, keywords);
        program->Use();
        PassState state = shader.State(0);
        if (!canvas.inFront)
            state.depthTest = PassState::DepthTest::NearerOrEqual;
        const ShaderValues* sources[] = {&own, paint.material ? &paint.material->Values() : nullptr, &globals,
                                         &shader.Defaults()};
        program->Apply(sources);

        // Without blending, software drivers forget what they had to draw below.
        PassState solid = state;
        solid.blend = PassState::Blend::None;
        uint32_t next = std::max(run.firstIndex, firstIndex);
        for (const CanvasCover& cover : upload.covers)
            if (cover.firstIndex >= next && cover.firstIndex < end)
            {
                DrawRange(next, cover.firstIndex, state);
                next = cover.firstIndex + CanvasCover::IndexCount;
                DrawRange(cover.firstIndex, next, solid);
            }
        DrawRange(next, end, state);
    }
}

} // namespace engine

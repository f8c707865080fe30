#include "engine/picture/drawing/CanvasPainter.h"

#include "engine/picture/CanvasPicture.h"
#include "engine/picture/Material.h"
#include "engine/picture/Shader.h"
#include "engine/picture/Texture.h"
#include "engine/picture/drawing/ShaderProgram.h"
#include "engine/picture/drawing/VertexAttribute.h"

#include <cstddef>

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
    return upload;
}

void CanvasPainter::Sweep()
{
    for (auto upload = m_uploads.begin(); upload != m_uploads.end();)
        upload = ++upload->second.idleFrames > FramesKeptIdle ? m_uploads.erase(upload) : std::next(upload);
}

void CanvasPainter::Draw(const RenderCanvas& canvas, const Matrix4& placementToClip, const ShaderValues& globals)
{
    const CanvasPicture& picture = *canvas.picture;
    if (picture.Empty())
        return;
    glBindVertexArray(Find(picture).vertexArray.Name());
    const Shader& standard = Shader::BuiltIn("Interface");
    ShaderValues own;
    own.Set("CanvasToClip", placementToClip * canvas.placement);
    for (const CanvasPicture::Run& run : picture.Runs())
    {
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
        m_state.Apply(state);
        const ShaderValues* sources[] = {&own, paint.material ? &paint.material->Values() : nullptr, &globals,
                                         &shader.Defaults()};
        program->Apply(sources);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(run.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(run.firstIndex * sizeof(uint32_t)));
        ++m_counters.draws;
        ++m_counters.stateChanges;
        m_counters.triangles += run.indexCount / 3;
    }
}

} // namespace engine

#pragma once

#include "engine/picture/drawing/DrawList.h"
#include "engine/picture/drawing/GlObject.h"

#include <unordered_map>

namespace engine
{

/// Draws canvases. Their triangles stay on the graphics processor for as long as nothing in them changes.
class CanvasPainter
{
public:
    CanvasPainter(PassStateSwitch& state, PictureCounters& counters) : m_state(state), m_counters(counters) {}

    void Draw(const RenderCanvas& canvas, const Matrix4& placementToClip, const ShaderValues& globals);
    /// Frees what was not drawn lately; once per frame.
    void Sweep();

private:
    struct Upload
    {
        GlVertexArray vertexArray;
        GlBuffer corners;
        GlBuffer indices;
        int idleFrames = 0;
    };
    const Upload& Find(const CanvasPicture& picture);

    PassStateSwitch& m_state;
    PictureCounters& m_counters;
    std::unordered_map<uint64_t, Upload> m_uploads; // by the picture's version
};

} // namespace engine

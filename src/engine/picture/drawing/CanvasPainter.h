#pragma once

#include "engine/picture/drawing/CanvasCover.h"
#include "engine/picture/drawing/DrawList.h"
#include "engine/picture/drawing/GlObject.h"

#include <optional>
#include <unordered_map>
#include <vector>

namespace engine
{

/// Draws canvases. Their triangles stay on the graphics processor for as long as nothing in them changes.
class CanvasPainter
{
public:
    CanvasPainter(PassStateSwitch& state, PictureCounters& counters) : m_state(state), m_counters(counters) {}

    /// The index from which on the canvas fills the whole view, and hides all that was drawn before.
    std::optional<uint32_t> FirstSeen(const RenderCanvas& canvas, const Matrix4& placementToClip);
    /// Leaves out what comes before `firstIndex`.
    void Draw(const RenderCanvas& canvas, const Matrix4& placementToClip, const ShaderValues& globals,
              uint32_t firstIndex = 0);
    /// Frees what was not drawn lately; once per frame.
    void Sweep();

private:
    struct Upload
    {
        GlVertexArray vertexArray;
        GlBuffer corners;
        GlBuffer indices;
        std::vector<CanvasCover> covers;
        std::vector<bool> isHidden; // by run
        int idleFrames = 0;
    };
    const Upload& Find(const CanvasPicture& picture);
    void DrawRun(uint32_t firstIndex, uint32_t end, const std::vector<CanvasCover>& covers, const PassState& state);
    void DrawRange(uint32_t firstIndex, uint32_t end, const PassState& state);

    PassStateSwitch& m_state;
    PictureCounters& m_counters;
    std::unordered_map<uint64_t, Upload> m_uploads; // by the picture's version
};

} // namespace engine

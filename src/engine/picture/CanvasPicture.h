#pragma once

#include "engine/maths/Geometry.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace engine
{

class Material;
class Texture;

/// A corner of the triangles that controls are made of, in units of their canvas.
struct CanvasVertex
{
    Vector3 position;
    uint32_t colour = 0xffffffff; // sRGB and opacity, red in the lowest byte
    Vector2 texture;              // (0, 0) is the bottom left of the picture
    Vector3 extra;                // for materials that want more, as texts that appear letter by letter do
};

/// With what a control's triangles are painted, and where they may show. The assets may be unloaded while they do.
struct CanvasPaint
{
    Ref<const Texture> texture;   // none: the plain colour
    Ref<const Material> material; // none: texture times colour
    std::optional<Rect> clip;     // canvas units; what lies outside is cut off

    Ref<const Texture> mask; // its opacity, stretched over `maskArea`, multiplies that of the triangles
    Rect maskArea;
};

/// What one canvas shows. Controls add their triangles in drawing order, once per change and not once per frame;
/// neighbours that are painted alike are drawn together. Works without a graphics context, as tests of screens do.
class CanvasPicture
{
public:
    struct Run
    {
        CanvasPaint paint;
        uint32_t firstIndex = 0;
        uint32_t indexCount = 0;
    };

    void Clear();
    void Add(std::span<const CanvasVertex> corners, std::span<const uint16_t> indices, const CanvasPaint& paint);

    bool Empty() const { return m_indices.empty(); }
    std::span<const CanvasVertex> Corners() const { return m_corners; }
    std::span<const uint32_t> Indices() const { return m_indices; }
    std::span<const Run> Runs() const { return m_runs; }
    /// Never the same for two contents: tells whether what was uploaded is still right.
    uint64_t Version() const { return m_version; }

private:
    void AddClipped(std::span<const CanvasVertex> corners, std::span<const uint16_t> indices, const Rect& clip);

    std::vector<CanvasVertex> m_corners;
    std::vector<uint32_t> m_indices;
    std::vector<Run> m_runs;
    uint64_t m_version = 0;
};

} // namespace engine

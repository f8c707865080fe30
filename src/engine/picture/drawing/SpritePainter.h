#pragma once

#include "engine/picture/drawing/DrawList.h"
#include "engine/picture/drawing/GlObject.h"
#include "engine/picture/drawing/Sprites.h"

#include <span>
#include <tuple>
#include <vector>

namespace engine
{

/// Draws all sprites of a view together, from far to near, whoever they belong to.
class SpritePainter
{
public:
    SpritePainter(PassStateSwitch& state, PictureCounters& counters) : m_state(state), m_counters(counters) {}

    /// `keywords` are those that the frame switches on.
    void Draw(std::span<const RenderSprites* const> kinds, uint32_t frame, const RenderView& view,
              std::span<const std::string_view> keywords, const ShaderValues& globals);

    /// A sprite without a size, with the shader in use.
    void DrawNothing();

private:
    struct Corner
    {
        Vector3 position;
        uint32_t colour;
        Vector2 texture;
        Vector2 spot; // −1 to 1 across the sprite
        float strength;
        float fadePower;
        float noise;
        float fogged;
    };
    struct Seen
    {
        float distance; // along the view
        const RenderSprites* kind;
        const Billboard* sprite;
        const RibbonPiece* ribbon = nullptr; // instead of a sprite
        uint32_t colour = sprite ? sprite->colour : 0;

        bool IsRagged() const { return sprite && sprite->noise > 0.0f; }
        bool IsSmoke() const { return IsRagged() && !kind->glows; }
        /// The same for all that can be painted together.
        auto Paint() const { return std::tuple(kind->material, kind->glows, IsRagged()); }
    };
    void Upload();
    static void AddCorners(const Seen& seen, const RenderView& view, std::vector<Corner>& corners);
    static void AddRibbon(const Seen& seen, const RenderView& view, std::vector<Corner>& corners);
    void DrawRun(size_t first, size_t count, std::span<const std::string_view> keywords, const ShaderValues& globals);

    PassStateSwitch& m_state;
    PictureCounters& m_counters;
    std::vector<Seen> m_seen;
    std::vector<Corner> m_corners;
    GlVertexArray m_vertexArray;
    GlBuffer m_vertices;
    GlBuffer m_indices;
    size_t m_indexedSprites = 0;
};

} // namespace engine

#pragma once

#include "engine/picture/Renderer.h"

#include <span>

namespace engine
{

/// A ribbon through points that always shows its broad side: beams, tracers, aiming lines.
class LineRenderer final : public Renderer
{
    ENGINE_TYPE(LineRenderer, Renderer)

public:
    int PointCount() const { return static_cast<int>(m_points.size()); }
    void SetPointCount(int count);
    const Vector3& Point(int index) const { return m_points[static_cast<size_t>(index)]; }
    void SetPoint(int index, const Vector3& point) { m_points[static_cast<size_t>(index)] = point; }
    void SetPoints(std::span<const Vector3> points) { m_points.assign(points.begin(), points.end()); }
    /// Otherwise the points move with the object.
    void SetInWorld(bool inWorld) { m_inWorld = inWorld; }

    /// It changes evenly from the first point to the last, as the width does.
    void SetColours(const Colour& first, const Colour& last);

    Bounds WorldBounds() override;

protected:
    void UpdateSprites(RenderSprites& sprites) override;

private:
    std::vector<Vector3> m_points;
    bool m_inWorld = true;     // else the points move with the object
    float m_firstWidth = 0.1f; // metres
    float m_lastWidth = 0.1f;
    Colour m_firstColour = Colour::White();
    Colour m_lastColour = Colour::White();
    float m_strength = 1.0f;
    float m_fadePower = 0.0f; // towards its sides; 0: hard ones, and corners at each point
    bool m_glows = false;
};

} // namespace engine

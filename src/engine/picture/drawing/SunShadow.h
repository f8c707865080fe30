#pragma once

#include "engine/maths/Matrix.h"
#include "engine/maths/Vector.h"
#include "engine/picture/RenderTexture.h"

#include <memory>

namespace engine
{

/// The shadow map of the sun: a strip of the world ahead of the camera, seen from the light. A low sun sees the ground
/// at a flat angle, so the map is wide and low and wastes little.
class SunShadow
{
public:
    /// Places the map for a camera. `distance` is how far ahead shadows reach.
    void Place(const Vector3& eye, const Vector3& forward, const Vector3& towardsSun, float distance, int size);

    const Matrix4& WorldToClip() const { return m_worldToClip; }
    /// Includes a small distance that keeps surfaces from shading themselves.
    Matrix4 WorldToMap() const;
    const RenderTexture& Map() const { return *m_map; }

private:
    Matrix4 m_worldToClip;
    std::unique_ptr<RenderTexture> m_map;
};

} // namespace engine

#pragma once

#include "engine/maths/Matrix.h"
#include "engine/maths/Vector.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/drawing/TouchedSquares.h"

#include <memory>

namespace engine
{

/// The shadow map of the sun: a strip of the world ahead of the camera, seen from the light. A low sun sees the ground
/// at a flat angle, so the map is wide and low and wastes little.
///
/// It stays where it is until the camera has moved on by some metres, so the shadows of what stands still are drawn
/// once and only copied for each frame.
class SunShadow
{
public:
    /// Places the map for a camera. `distance` is how far ahead shadows reach; width and height are the map's pixels.
    /// Tells whether it had to move.
    bool Place(const Vector3& eye, const Vector3& forward, const Vector3& towardsSun, float distance, int width,
               int height);

    const Matrix4& WorldToClip() const { return m_worldToClip; }
    /// Includes a small distance that keeps surfaces from shading themselves.
    Matrix4 WorldToMap() const;

    /// What stands still.
    const RenderTexture& StillMap() const { return *m_stillMap; }
    /// Everything, for shaders.
    const RenderTexture& Map() const { return m_map->texture; }
    /// Where the map differs from what stands still: there it has to be copied again.
    TouchedSquares& Touched() { return m_map->touched; }
    /// The map of what stands still was drawn anew.
    void ForgetMaps();

    /// Puts the map aside, to be looked at once more while the next one is drawn.
    void PutAside();
    /// What was put aside, or nothing.
    const RenderTexture* EarlierMap() const { return m_earlierMap ? &m_earlierMap->texture : nullptr; }
    const Matrix4& WorldToEarlierMap() const { return m_worldToEarlierMap; }

private:
    struct Placement
    {
        Vector3 middle;
        Vector3 towardsSun;
        float distance = 0.0f;
        RenderTexture::Settings settings;
    };

    struct MovingMap
    {
        explicit MovingMap(const RenderTexture::Settings& settings)
            : texture(settings), touched(settings.width, settings.height)
        {}

        RenderTexture texture;
        TouchedSquares touched;
    };

    Placement m_placement;
    Matrix4 m_worldToClip;
    std::unique_ptr<RenderTexture> m_stillMap;
    std::unique_ptr<MovingMap> m_map;
    std::unique_ptr<MovingMap> m_earlierMap;
    Matrix4 m_worldToEarlierMap;
};

} // namespace engine

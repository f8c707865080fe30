#include "engine/picture/drawing/SunShadow.h"

#include "engine/maths/Quaternion.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine
{

namespace
{

constexpr float BehindEye = 0.18f;    // share of the distance that lies behind the camera
constexpr float Margin = 0.1f;        // share of the distance that the camera may move before the map does
constexpr float TallestThing = 12.0f; // metres above the ground around the camera
constexpr float DepthRange = 260.0f;  // metres along the light
constexpr float TowardsSun = 120.0f;  // of them before the middle, for what stands outside and casts into the map
constexpr float SelfShading = 0.04f;  // metres; little, as only what faces away from the sun casts
constexpr float SunStep = 0.002f;     // a sun that creeps on moves the map only now and then

} // namespace

bool SunShadow::Place(const Vector3& eye, const Vector3& forward, const Vector3& towardsSun, float distance, int width,
                      int height)
{
    const float reach = distance * (1.0f + BehindEye) / 2;
    const float radius = reach + distance * Margin;
    const Vector3 ahead = Vector3(forward.x, 0.0f, forward.z).Normalised();
    const Vector3 middle = eye + ahead * (reach - distance * BehindEye) + Vector3(0, TallestThing / 2 - 3.0f, 0);

    const float rise = std::clamp(std::abs(towardsSun.y), 0.0f, 1.0f);
    const float flat = std::sqrt(1.0f - rise * rise);
    // How much of its width the map needs for its height.
    const float share = std::min(rise + TallestThing / 2 / radius * flat, 1.0f);
    const RenderTexture::Settings settings{width, height, RenderTexture::Format::DepthOnly};
    if (!m_map || Map().GetSettings() != settings)
        m_map = std::make_unique<MovingMap>(settings);
    if (m_stillMap && m_placement.settings == settings && m_placement.distance == distance &&
        Distance(m_placement.middle, middle) < distance * Margin &&
        Distance(m_placement.towardsSun, towardsSun) < SunStep)
        return false;
    m_placement = {middle, towardsSun, distance, settings};
    RenderTexture::Settings still = settings;
    still.format = RenderTexture::Format::DepthAsNumbers;
    if (!m_stillMap || m_stillMap->GetSettings() != still)
        m_stillMap = std::make_unique<RenderTexture>(still);

    // Whole texels only, or edges of shadows would jump when the map moves.
    const Quaternion rotation = Quaternion::LookRotation(-towardsSun);
    const float across = radius * 2 / static_cast<float>(settings.width);
    const float upwards = radius * share * 2 / static_cast<float>(settings.height);
    Vector3 seen = rotation.Conjugate() * middle;
    seen.x = std::floor(seen.x / across) * across;
    seen.y = std::floor(seen.y / upwards) * upwards;
    const Matrix4 view = Matrix4::TRS(rotation * seen, rotation, Vector3::One()).Inverse();
    m_worldToClip =
        Matrix4::Orthographic(-radius, radius, -radius * share, radius * share, -TowardsSun, DepthRange - TowardsSun) *
        view;
    return true;
}

void SunShadow::ForgetMaps()
{
    for (MovingMap* map : {m_map.get(), m_earlierMap.get()})
        if (map)
            map->touched.TouchAll();
}

void SunShadow::PutAside()
{
    m_worldToEarlierMap = WorldToMap();
    std::swap(m_map, m_earlierMap);
}

Matrix4 SunShadow::WorldToMap() const
{
    const Matrix4 toUnit = Matrix4::TRS(Vector3(0.5f, 0.5f, 0.5f - SelfShading / DepthRange), Quaternion::Identity(),
                                        Vector3(0.5f, 0.5f, 0.5f));
    return toUnit * m_worldToClip;
}

} // namespace engine

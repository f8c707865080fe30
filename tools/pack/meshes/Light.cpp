/*
 * Follows rays through a finished mesh to find out what can be seen and how much light reaches it.
 * DropHidden removes triangles that lie wholly inside other parts, and Occlude writes an openness
 * for each corner. Both put all triangles into a RayField and send out the same kind of
 * directions, turned around the normal of a face. Triangles that are not shaded are left as they
 * are, but they still stand in the way of rays.
 */
#include "pack/meshes/Light.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <optional>
#include <utility>

namespace pack
{

using engine::Vector3;

namespace
{

// In radians. Turning on by this angle each time keeps the directions from lining up in spokes.
constexpr float GoldenAngle = 2.39996f;
constexpr float Endless = 1e9f;

// Copies the corners, so the field stays as it is while the triangles are erased or changed.
RayField FieldOf(const std::vector<BuiltTriangle>& triangles)
{
    std::vector<RayField::Triangle> all;
    for (const BuiltTriangle& t : triangles)
        all.push_back({t.corners[0], t.corners[1], t.corners[2]});
    return RayField(std::move(all));
}

/// Directions spread over the half of a sphere around +z, closer together where light counts more.
template <size_t Count>
std::array<Vector3, Count> HalfSphere()
{
    std::array<Vector3, Count> directions;
    for (size_t i = 0; i < Count; ++i)
    {
        // Radius and height are the roots of two shares that add up to 1, so each direction has
        // length 1. Of 12, the first has a share of 0.042 and a height of 0.98, the last 0.958 and
        // 0.20. Being denser around +z already weighs the light, so a plain average of the rays
        // will do.
        const float share = (static_cast<float>(i) + 0.5f) / Count;
        const float angle = static_cast<float>(i) * GoldenAngle;
        const float radius = std::sqrt(share);
        directions[i] = {radius * base::Cos(angle), radius * base::Sin(angle), std::sqrt(1 - share)};
    }
    return directions;
}

/// Turns directions around +z into ones around a normal.
class Hemisphere
{
public:
    // The normal must have length 1. Up cannot serve as a helper for a nearly vertical normal,
    // since their cross product would shrink towards zero. m_x is declared before m_y because m_y
    // is made from it.
    explicit Hemisphere(const Vector3& normal)
        : m_x(Cross(std::abs(normal.y) < 0.9f ? Vector3::Up() : Vector3::Right(), normal).Normalised()),
          m_y(Cross(normal, m_x)), m_z(normal)
    {}
    Vector3 Turn(const Vector3& d) const { return m_x * d.x + m_y * d.y + m_z * d.z; }

private:
    Vector3 m_x;
    Vector3 m_y;
    Vector3 m_z;
};

/// Whether nearly all rays from here first meet the inside of a surface.
bool IsInside(const RayField& field, const Vector3& point, const Vector3& normal)
{
    static const auto s_directions = HalfSphere<12>();
    const Hemisphere around(normal);
    // All twelve rays must come from behind; the first that does not ends the search.
    return std::all_of(s_directions.begin(), s_directions.end(),
                       [&](const Vector3& d) { return field.Nearest(point, around.Turn(d), Endless).fromBehind; });
}

/// The corners of one face. Its pieces share most of them, and many rays go into each.
class LitCorners
{
public:
    template <typename Work>
    uint8_t Find(const BuiltTriangle& triangle, const Vector3& corner, const Work& work)
    {
        const auto isSame = [](const Vector3& a, const Vector3& b) { return (a - b).LengthSquared() == 0; };
        // Only the latest face is remembered, so pieces of a face gain from this when they follow
        // each other. In any other order results stay the same but are worked out again. Exact
        // comparison suits corners that are copies of each other.
        if (!isSame(triangle.faceCentre, m_faceCentre) || !isSame(triangle.normal, m_normal))
        {
            m_corners.clear();
            m_faceCentre = triangle.faceCentre;
            m_normal = triangle.normal;
        }
        for (const auto& [place, openness] : m_corners)
            if (isSame(place, corner))
                return openness;
        return m_corners.emplace_back(corner, work(triangle, corner)).second;
    }

private:
    Vector3 m_faceCentre;
    Vector3 m_normal;
    std::vector<std::pair<Vector3, uint8_t>> m_corners;
};

} // namespace

void DropHidden(std::vector<BuiltTriangle>& triangles)
{
    // Built before anything is erased, so each triangle is judged against the complete mesh and
    // the order does not matter.
    const RayField field = FieldOf(triangles);
    const auto isHidden = [&](const BuiltTriangle& triangle) {
        if (!triangle.shaded)
            return false;
        // Ten points spread over the triangle, the outer ones a little inside its edge.
        constexpr int Steps = 3;
        const Vector3 centre = (triangle.corners[0] + triangle.corners[1] + triangle.corners[2]) / 3;
        for (int a = 0; a <= Steps; ++a)
            for (int b = 0; a + b <= Steps; ++b)
            {
                // The weights a, b and the rest add up to 3: a = 3 is the first corner itself, a =
                // b = 1 the centre.
                const Vector3 point =
                    (triangle.corners[0] * static_cast<float>(a) + triangle.corners[1] * static_cast<float>(b) +
                     triangle.corners[2] * static_cast<float>(Steps - a - b)) /
                    Steps;
                // The small step along the normal lifts the start of the rays off the triangle
                // itself. One point that is not inside is enough to keep the triangle.
                if (!IsInside(field, Lerp(point, centre, 0.08f) + triangle.normal * 0.002f, triangle.normal))
                    return false;
            }
        return true;
    };
    std::erase_if(triangles, isHidden);
}

void Occlude(std::vector<BuiltTriangle>& triangles, const OcclusionSettings& settings)
{
    static const auto s_directions = HalfSphere<32>();
    const RayField field = FieldOf(triangles);
    // The lowest corner of the whole mesh is taken as the height of the ground.
    float ground = std::numeric_limits<float>::max();
    for (const BuiltTriangle& triangle : triangles)
        for (const Vector3& corner : triangle.corners)
            ground = std::min(ground, corner.y);

    // None where the point lies inside another part.
    const auto openness = [&](const Vector3& point, const Vector3& normal) -> std::optional<float> {
        const Hemisphere around(normal);
        float taken = 0;
        size_t fromBehind = 0;
        for (const Vector3& d : s_directions)
        {
            const Vector3 direction = around.Turn(d);
            const RayField::Hit hit = field.Nearest(point, direction, settings.reach);
            float free = hit.distance;
            // The ground is not in the field, so its distance is calculated: from 0.5 above it, a
            // direction with y = -0.5 meets it after 1. Nearly level rays are left out to avoid
            // dividing by almost zero, and points below the ground get a distance of 0.
            if (settings.standsOnGround && direction.y < -1e-3f)
                free = std::min(free, std::max((ground - point.y) / direction.y, 0.0f));
            // The nearer the obstacle, the more it takes: at a quarter of the reach it is 0.75 of
            // the ray.
            taken += 1 - free / settings.reach;
            fromBehind += hit.fromBehind;
        }
        // More than 16 of the 32 rays.
        if (fromBehind > s_directions.size() / 2)
            return std::nullopt;
        return 1 - settings.strength * taken / static_cast<float>(s_directions.size());
    };
    const auto lightAt = [&](const BuiltTriangle& triangle, const Vector3& corner) {
        // A little inwards, or corners would lie in the neighbouring faces; and on until the point is outside.
        std::optional<float> light;
        // Tries 0.18, 0.45, 0.72 and 0.99 of the way to the centre of the face. If all of them lie
        // inside another part, the corner counts as fully open.
        for (float inwards = 0.18f; !light && inwards < 1; inwards += 0.27f)
            light = openness(Lerp(corner, triangle.faceCentre, inwards) + triangle.normal * 0.004f, triangle.normal);
        // Clamped first, because a large strength can push the openness below 0, which would not
        // fit into a byte. An openness of 0.6 becomes 153.
        return static_cast<uint8_t>(base::RoundToInt(engine::Clamp01(light.value_or(1)) * 255));
    };

    LitCorners lit;
    for (BuiltTriangle& triangle : triangles)
        for (size_t i = 0; triangle.shaded && i < 3; ++i)
            triangle.openness[i] = lit.Find(triangle, triangle.corners[i], lightAt);
}

} // namespace pack

#include "pack/meshes/Rays.h"

#include <algorithm>
#include <array>
#include <limits>

namespace pack
{

using engine::Vector3;

namespace
{

constexpr int MostInLeaf = 4;
constexpr float ShortestDistance = 1e-5f; // closer lies the surface that the ray starts from

float Axis(const Vector3& v, int axis)
{
    return axis == 0 ? v.x : axis == 1 ? v.y : v.z;
}

} // namespace

RayField::RayField(std::vector<Triangle> triangles) : m_triangles(std::move(triangles))
{
    m_nodes.reserve(m_triangles.size() * 2 + 1);
    m_nodes.emplace_back();
    Split(0, 0, static_cast<int>(m_triangles.size()));
}

void RayField::Split(size_t node, int first, int count)
{
    const auto begin = m_triangles.begin() + first;
    const auto end = begin + count;
    constexpr float Far = std::numeric_limits<float>::max();
    Vector3 min(Far, Far, Far);
    Vector3 max(-Far, -Far, -Far);
    for (auto triangle = begin; triangle != end; ++triangle)
        for (const Vector3& corner : {triangle->a, triangle->b, triangle->c})
        {
            min = Min(min, corner);
            max = Max(max, corner);
        }
    m_nodes[node] = {min, max, first, count};
    if (count <= MostInLeaf)
        return;

    const Vector3 size = max - min;
    const int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
    const auto middle = [axis](const Triangle& t) { return Axis(t.a, axis) + Axis(t.b, axis) + Axis(t.c, axis); };
    const int half = count / 2;
    std::nth_element(begin, begin + half, end,
                     [&](const Triangle& a, const Triangle& b) { return middle(a) < middle(b); });
    const size_t children = m_nodes.size();
    m_nodes.resize(children + 2);
    m_nodes[node].first = static_cast<int>(children);
    m_nodes[node].count = 0;
    Split(children, first, half);
    Split(children + 1, first + half, count - half);
}

float RayField::Entry(const Node& node, const Vector3& from, const Vector3& inverse, float longest)
{
    const Vector3 a = (node.min - from) * inverse;
    const Vector3 b = (node.max - from) * inverse;
    const Vector3 near = Min(a, b);
    const Vector3 far = Max(a, b);
    const float entry = std::max({near.x, near.y, near.z, 0.0f});
    const float exit = std::min({far.x, far.y, far.z, longest});
    return entry <= exit ? entry : -1.0f;
}

RayField::Hit RayField::Nearest(const Vector3& from, const Vector3& direction, float longest) const
{
    Hit hit{longest, false};
    const auto inverseOf = [](float v) { return 1.0f / (std::abs(v) > 1e-12f ? v : 1e-12f); };
    const Vector3 inverse(inverseOf(direction.x), inverseOf(direction.y), inverseOf(direction.z));
    std::array<int, 64> waiting{};
    size_t count = 1;
    while (count > 0)
    {
        const Node& node = m_nodes[static_cast<size_t>(waiting[--count])];
        if (Entry(node, from, inverse, hit.distance) < 0)
            continue;
        if (node.count == 0 && !m_triangles.empty())
        {
            waiting[count++] = node.first;
            waiting[count++] = node.first + 1;
            continue;
        }
        for (int i = node.first; i < node.first + node.count; ++i)
        {
            const Triangle& triangle = m_triangles[static_cast<size_t>(i)];
            const Vector3 ab = triangle.b - triangle.a;
            const Vector3 ac = triangle.c - triangle.a;
            const Vector3 p = Cross(direction, ac);
            const float determinant = Dot(ab, p);
            if (std::abs(determinant) < 1e-12f)
                continue;
            const Vector3 t = from - triangle.a;
            const float u = Dot(t, p) / determinant;
            const Vector3 q = Cross(t, ab);
            const float v = Dot(direction, q) / determinant;
            const float distance = Dot(ac, q) / determinant;
            if (u < 0 || v < 0 || u + v > 1 || distance < ShortestDistance || distance >= hit.distance)
                continue;
            hit = {distance, determinant < 0};
        }
    }
    return hit;
}

} // namespace pack

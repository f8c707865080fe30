/*
 * Builds a tree of boxes over a set of triangles once and then finds the nearest triangle along a
 * ray. The constructor lets Split sort the triangles into leaves and only afterwards stores each
 * as a corner and two edges, in that sorted order, because the leaves refer to them by index.
 * Nearest walks the tree, nearer boxes first, and changes nothing in the field.
 */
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

RayField::RayField(std::vector<Triangle> triangles)
{
    // A tree with n leaves has 2n - 1 nodes, and no split makes an empty leaf, so this room is
    // enough.
    m_nodes.reserve(triangles.size() * 2 + 1);
    m_nodes.emplace_back();
    Split(triangles, 0, 0, static_cast<int>(triangles.size()));
    for (const Triangle& t : triangles)
        m_triangles.push_back({t.a, t.b - t.a, t.c - t.a});
}

// Halves by number and not by place, so it ends even when all triangles share one middle: 10
// become 5 and 5, then 2 and 3 each, all of them leaves.
void RayField::Split(std::vector<Triangle>& triangles, size_t node, int first, int count)
{
    const auto begin = triangles.begin() + first;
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
    Split(triangles, children, first, half);
    Split(triangles, children + 1, first + half, count - half);
}

RayField::Hit RayField::Nearest(const Vector3& from, const Vector3& direction, float longest) const
{
    Hit hit{longest, false};
    int hitLeaf = std::numeric_limits<int>::max(); // of two surfaces in one place the same must win on every way here
    // Keeps the inverse finite for a ray along an axis, where 0 times infinity would give no
    // number.
    const auto inverseOf = [](float v) { return 1.0f / (std::abs(v) > 1e-12f ? v : 1e-12f); };
    const Vector3 inverse(inverseOf(direction.x), inverseOf(direction.y), inverseOf(direction.z));

    struct Visit
    {
        int node;
        float entry; // how far along the ray its box begins; negative when the ray passes it by
    };
    const auto visitTo = [&](int index) {
        const Node& node = m_nodes[static_cast<size_t>(index)];
        const Vector3 a = (node.min - from) * inverse;
        const Vector3 b = (node.max - from) * inverse;
        // At least 0, so that a box around the start is entered at once, and one wholly behind it
        // has its exit before its entry.
        const float entry =
            std::max(std::max(std::min(a.x, b.x), std::min(a.y, b.y)), std::max(std::min(a.z, b.z), 0.0f));
        const float exit = std::min(std::min(std::max(a.x, b.x), std::max(a.y, b.y)), std::max(a.z, b.z));
        return Visit{index, entry <= exit ? entry : -1.0f};
    };
    // Each level takes one node off and puts at most two on, and an int count is halved down to a
    // leaf in about 30 levels, so 64 places suffice.
    std::array<Visit, 64> waiting;
    size_t count = 0;
    const auto add = [&](const Visit& visit) {
        if (visit.entry >= 0 && visit.entry <= hit.distance)
            waiting[count++] = visit;
    };
    add(visitTo(0));
    while (count > 0)
    {
        const Visit visit = waiting[--count];
        if (visit.entry > hit.distance)
            continue;
        const Node& node = m_nodes[static_cast<size_t>(visit.node)];
        // An empty field has a root with count 0 too, yet no children.
        if (node.count == 0 && !m_triangles.empty())
        {
            // The nearer one first: what it holds often hides the other.
            const Visit left = visitTo(node.first);
            const Visit right = visitTo(node.first + 1);
            add(left.entry > right.entry ? left : right);
            add(left.entry > right.entry ? right : left);
            continue;
        }
        for (int i = node.first; i < node.first + node.count; ++i)
        {
            const auto& [corner, ab, ac] = m_triangles[static_cast<size_t>(i)];
            const Vector3 p = Cross(direction, ac);
            const float determinant = Dot(ab, p);
            if (std::abs(determinant) < 1e-12f)
                continue;
            const Vector3 t = from - corner;
            const float u = Dot(t, p) / determinant;
            if (u < 0 || u > 1)
                continue;
            const Vector3 q = Cross(t, ab);
            const float v = Dot(direction, q) / determinant;
            const float distance = Dot(ac, q) / determinant;
            // At equal distance the leaf with the higher first index wins, in whatever order they
            // are visited. hitLeaf starts at the largest int, so a triangle exactly at `longest`
            // is no hit.
            if (v < 0 || u + v > 1 || distance < ShortestDistance || distance > hit.distance ||
                (distance == hit.distance && node.first <= hitLeaf))
                continue;
            // A negative determinant means that the ray runs along Cross(ab, ac), so it meets the
            // back.
            hit = {distance, determinant < 0};
            hitLeaf = node.first;
        }
    }
    return hit;
}

} // namespace pack

#pragma once

#include "engine/maths/Geometry.h"

#include <vector>

namespace pack
{

/// Answers what a ray meets first among many triangles.
class RayField
{
public:
    struct Triangle
    {
        engine::Vector3 a;
        engine::Vector3 b;
        engine::Vector3 c;
    };

    struct Hit
    {
        float distance = 0.0f; // the longest asked for when nothing was met
        bool fromBehind = false;
    };

    explicit RayField(std::vector<Triangle> triangles);
    Hit Nearest(const engine::Vector3& from, const engine::Vector3& direction, float longest) const;

private:
    struct Edges
    {
        engine::Vector3 corner;
        engine::Vector3 ab;
        engine::Vector3 ac;
    };
    /// A box around triangles; inner ones hold two further boxes.
    struct Node
    {
        engine::Vector3 min;
        engine::Vector3 max;
        int first = 0; // triangle, or the left of two neighbouring nodes
        int count = 0; // 0: an inner node
    };

    void Split(std::vector<Triangle>& triangles, size_t node, int first, int count);

    std::vector<Edges> m_triangles;
    std::vector<Node> m_nodes;
};

} // namespace pack

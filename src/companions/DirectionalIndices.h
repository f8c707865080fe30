#pragma once

#include "engine/maths/Vector.h"
#include "engine/types/Type.h"

#include <vector>

/// Numbers, of animations say, that suit a movement to one side or the other.
struct DirectionalIndices
{
    ENGINE_RECORD(DirectionalIndices)

    bool IsEmpty() const { return m_left.empty() && m_right.empty(); }
    const std::vector<int>& GetAdjacentList(const engine::Vector3& subject, const engine::Vector3& target) const
    {
        return SubjectRightOfTarget(subject, target) ? m_left : m_right;
    }
    static bool SubjectRightOfTarget(const engine::Vector3& subject, const engine::Vector3& target)
    {
        return target.x < subject.x;
    }

    std::vector<int> m_left;
    std::vector<int> m_right;
};

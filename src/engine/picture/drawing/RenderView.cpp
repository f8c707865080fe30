/*
 * Turns a camera's matrix into six planes and tests boxes against them, so that what lies wholly
 * beyond one plane can be left out.
 */
#include "engine/picture/drawing/RenderView.h"

#include <cmath>

namespace engine
{

Frustum::Frustum(const Matrix4& worldToClip)
{
    const auto row = [&](int index) {
        return Vector4(worldToClip.At(index, 0), worldToClip.At(index, 1), worldToClip.At(index, 2),
                       worldToClip.At(index, 3));
    };
    for (int axis = 0; axis < 3; ++axis)
    {
        m_planes[static_cast<size_t>(axis) * 2] = row(3) + row(axis);
        m_planes[static_cast<size_t>(axis) * 2 + 1] = row(3) - row(axis);
    }
}

bool Frustum::Sees(const Bounds& bounds) const
{
    for (const Vector4& plane : m_planes)
    {
        // `middle` and `reach` both carry the plane's unnormalised length, so comparing them needs
        // no division. A box near a corner may pass unseen.
        const float middle = Dot(plane.XYZ(), bounds.centre) + plane.w;
        const float reach = std::abs(plane.x) * bounds.extents.x + std::abs(plane.y) * bounds.extents.y +
                            std::abs(plane.z) * bounds.extents.z;
        if (middle < -reach)
            return false;
    }
    return true;
}

} // namespace engine

/*
 * Swings a mounted gun after the aim, within soft limits. Each late update takes the aim into the
 * eyes' space, limits rise and turn, and places the object from the eyes, two levels up.
 */
#include "weapons/models/GunPost.h"

#include "engine/maths/Numbers.h"
#include "engine/maths/Quaternion.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

using engine::Quaternion;
using engine::Vector3;

namespace
{

/// Follows small angles closely, and large ones ever less.
float Within(float most, float radians)
{
    // With a limit of 30, 5 degrees give about 4.95 and 60 give about 28.9.
    return most * std::tanh(radians * engine::RadiansToDegrees / most);
}

} // namespace

void GunPost::Describe(engine::TypeBuilder<GunPost>& type)
{
    constexpr int BeforeShotsAreFired = -50;
    type.ExecutionOrder(BeforeShotsAreFired);
    type.Field("m_aim", &GunPost::m_aim)
        .Field("m_pivot", &GunPost::m_pivot)
        .Field("m_mostRise", &GunPost::m_mostRise)
        .Field("m_mostDip", &GunPost::m_mostDip)
        .Field("m_mostTurn", &GunPost::m_mostTurn);
}

void GunPost::OnLateUpdate()
{
    // The eyes' view, for the weapon itself may lean with what it stands on.
    const engine::Transform& eyes = GetObject()->Parent()->Parent()->Transform();
    const Vector3 aim = eyes.Rotation().Inverse() * m_aim->Transform().Forward();
    // Rounding can push y just past 1, where asin gives NaN.
    const float rise = Within(aim.y > 0.0f ? m_mostRise : m_mostDip, std::asin(std::clamp(aim.y, -1.0f, 1.0f)));
    const Quaternion turn = Quaternion::Euler(-rise, Within(m_mostTurn, std::atan2(aim.x, aim.z)), 0.0f);
    // Moves the object so that the pivot stays put in the eyes' view while the rest turns around
    // it.
    Transform().SetPositionAndRotation(eyes.Position() + eyes.Rotation() * (m_pivot - turn * m_pivot),
                                       eyes.Rotation() * turn);
}

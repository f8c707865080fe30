/*
 * Decides whether a position lies in a search box, and which of two finds comes first.
 */
#include "weapons/targeting/WeaponTargetHelper.h"

#include "engine/objects/SceneObject.h"

#include <cmath>

// The squared distance sorts the same way and saves the root.
WeaponTargetHelper::WeaponTargetHelper(engine::SceneObject& zombie, const engine::Vector3& localPosition, bool innerBox)
    : m_zombie(&zombie), m_innerBox(innerBox), m_distanceSq(localPosition.LengthSquared())
{}

bool WeaponTargetHelper::CheckPosition(const engine::Vector3& position, const TargetBox& box, bool& innerBox)
{
    innerBox = false;
    if (position.z > box.end || position.z < box.start || std::abs(position.y) > box.height / 2.0f)
        return false;
    const float aside = std::abs(position.x);
    // Tested apart from the outer width, as the inner box may be wider: with widths 3 and 4, a
    // zombie 1.8 aside is still in. A width of −1 lets nobody in.
    innerBox = aside <= box.innerWidth / 2.0f;
    return innerBox || aside <= box.width / 2.0f;
}

bool WeaponTargetHelper::SortCompare(const WeaponTargetHelper& other, bool useDoubleBox) const
{
    if (useDoubleBox && m_innerBox != other.m_innerBox)
        return m_innerBox;
    return m_distanceSq < other.m_distanceSq;
}

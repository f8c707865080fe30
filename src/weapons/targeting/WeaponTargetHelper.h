#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"

namespace engine
{
class SceneObject;
}

/// Metres, seen from where the search begins: z leads into the box, x and y across it.
struct TargetBox
{
    float width = 0.0f;
    float innerWidth = 0.0f; // targets in here may come first; may be wider than the box
    float start = 0.0f;
    float end = 0.0f;
    float height = 0.0f;
};

/// A zombie that a search in a box found, and what decides over its place in the order.
class WeaponTargetHelper
{
public:
    WeaponTargetHelper(engine::SceneObject& zombie, const engine::Vector3& localPosition, bool innerBox);

    /// Tells whether it lies in the box, and whether in the inner one.
    static bool CheckPosition(const engine::Vector3& position, const TargetBox& box, bool& innerBox);
    /// Whether this one comes first: the nearer, or with two boxes whichever is in the inner one.
    bool SortCompare(const WeaponTargetHelper& other, bool useDoubleBox) const;
    engine::SceneObject* GetZombie() const { return m_zombie.get(); }

private:
    engine::Ref<engine::SceneObject> m_zombie;
    bool m_innerBox;
    float m_distanceSq;
};

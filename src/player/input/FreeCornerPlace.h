#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Component.h"

/// Moves a button of the run into the corner of the screen while no control for a thumb shows there. Left-handed
/// players always have it in its usual place: the weapon stays on the right, where their corner for the squad would be.
class FreeCornerPlace : public engine::Component
{
    ENGINE_TYPE(FreeCornerPlace, engine::Component)

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Vector2 m_place;      // in the corner: distances from the edges of the screen
    engine::Vector2 m_usualPlace; // the same
    float m_out = 1.0f;           // 0 in the corner, 1 in its usual place
};

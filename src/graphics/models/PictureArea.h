#pragma once

#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"

/// Models are painted and have no place for a picture. This one makes its renderer's mesh a screen: what lies in front
/// of the area, seen along +Z, shows the picture of whatever material the mesh gets.
class PictureArea : public engine::Component
{
    ENGINE_TYPE(PictureArea, engine::Component)

protected:
    void OnCreate() override;

private:
    engine::Rect m_area{0, 0, 1, 1}; // metres, in the mesh's own space
};

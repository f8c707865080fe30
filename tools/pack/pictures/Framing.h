#pragma once

#include "engine/maths/Vector.h"

namespace engine
{
class SceneObject;
}

namespace pack
{

struct PictureCamera;

/// Where the camera has what it is on in the middle, as large as its margin allows, in the pose of the moment. A
/// FormatError when there is nothing of that name to see.
engine::Vector3 FramingPosition(engine::SceneObject& root, const PictureCamera& camera, float aspect);

} // namespace pack

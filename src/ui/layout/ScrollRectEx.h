#pragma once

#include "engine/maths/Vector.h"

#include <cstdint>

namespace engine
{
class SceneObject;
class ScrollView;
} // namespace engine

namespace ScrollRectEx
{

/// Where in the view something ends up. Start is the left or the top.
enum class TargetAlignment : int32_t
{
    Start,
    Middle,
    End,
};

/// The positions of the view, each from 0 to 1, that show the child so. The middle lies at that share of the view, from
/// the left or the bottom.
engine::Vector2 GetNormalisedPositionToTarget(const engine::ScrollView& scrollRect,
                                              const engine::SceneObject& childTarget, TargetAlignment verticalAlignment,
                                              TargetAlignment horizontalAlignment,
                                              float middleAlignmentOverride = 0.5f);

} // namespace ScrollRectEx

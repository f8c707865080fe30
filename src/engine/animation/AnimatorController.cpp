/*
 * Reads a controller from content. All three lists are emptied before ControllerReader fills them,
 * so reading again replaces what was there instead of adding to it.
 */
#include "engine/animation/AnimatorController.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/ControllerReader.h"
#include "engine/animation/StateBehaviour.h"

namespace engine
{

AnimatorController::AnimatorController() = default;
AnimatorController::~AnimatorController() = default;

void AnimatorController::ReadContent(const DataNode& data, ReadContext& context)
{
    m_parameters.clear();
    m_layers.clear();
    m_clips.clear();
    ControllerReader(*this, context).Read(data);
}

} // namespace engine

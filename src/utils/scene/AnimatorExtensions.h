#pragma once

#include "engine/animation/Animator.h"

#include <string_view>
#include <vector>

/// More questions to animators. Names are compared exactly, and the first match counts; without one there is none.
namespace ExtensionMethods
{

engine::AnimationClip* GetClip(const engine::Animator& animator, std::string_view clipName);
engine::AnimationClip* GetClipEndsIn(const engine::Animator& animator, std::string_view ending);
engine::AnimationClip* GetClipEndsIn(const engine::AnimatorController& controller, std::string_view ending);
/// What the clip calls by this name.
const engine::AnimationClip::Event* GetEvent(const engine::AnimationClip& clip, std::string_view functionName);

/// False for a missing animator.
bool HasParameter(const engine::Animator* animator, engine::NameHash parameter);

void SetTrigger(const std::vector<engine::Ref<engine::Animator>>& animators, engine::NameHash trigger);
void SetInteger(const std::vector<engine::Ref<engine::Animator>>& animators, engine::NameHash parameter, int value);

} // namespace ExtensionMethods

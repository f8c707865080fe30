/*
 * Searches clips, events and parameters of animators, and passes one trigger or number on to a
 * whole list of them. The searches go through their list in order and stop at the first match, or
 * give null.
 */
#include "utils/scene/AnimatorExtensions.h"

#include "utils/collections/Queries.h"

using engine::AnimationClip;
using engine::Animator;
using engine::AnimatorController;
using engine::NameHash;
using engine::Ref;

AnimationClip* ExtensionMethods::GetClip(const Animator& animator, std::string_view clipName)
{
    return FirstOrDefault(animator.Clips(), [&](const AnimationClip* clip) { return clip->Name() == clipName; });
}

AnimationClip* ExtensionMethods::GetClipEndsIn(const Animator& animator, std::string_view ending)
{
    // An animator without a controller has no clips to search, so the answer is null.
    const AnimatorController* controller = animator.Controller();
    return controller ? GetClipEndsIn(*controller, ending) : nullptr;
}

AnimationClip* ExtensionMethods::GetClipEndsIn(const AnimatorController& controller, std::string_view ending)
{
    // Empty entries are skipped before their name is read. An empty ending matches the first clip
    // that is set.
    return FirstOrDefault(controller.Clips(),
                          [&](const Ref<AnimationClip>& clip) { return clip && clip->Name().ends_with(ending); })
        .get();
}

const AnimationClip::Event* ExtensionMethods::GetEvent(const AnimationClip& clip, std::string_view functionName)
{
    // The result points into the clip's own events, so it is good only while that list stays as it
    // is.
    for (const AnimationClip::Event& event : clip.Events())
        if (event.method == functionName)
            return &event;
    return nullptr;
}

bool ExtensionMethods::HasParameter(const Animator* animator, NameHash parameter)
{
    // The null test must come first, as it keeps the call from a missing animator.
    return animator && animator->HasParameter(parameter);
}

void ExtensionMethods::SetTrigger(const std::vector<Ref<Animator>>& animators, NameHash trigger)
{
    for (const Ref<Animator>& animator : animators)
        animator->SetTrigger(trigger);
}

void ExtensionMethods::SetInteger(const std::vector<Ref<Animator>>& animators, NameHash parameter, int value)
{
    for (const Ref<Animator>& animator : animators)
        animator->SetInt(parameter, value);
}

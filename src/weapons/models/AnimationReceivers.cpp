/*
 * Four separate components that turn calls from clips into actions, or act after a time. Three
 * offer their methods by name through Describe: one sets animator parameters from text, one
 * switches objects on and off, one raises lists of stored calls. The fourth needs no call and
 * starts a clip from its own timer. Text that can't be read and unknown node names are logged and
 * change nothing.
 */
#include "weapons/models/AnimationReceivers.h"

#include "base/Parse.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace
{

template <typename Value>
bool ReadParameterValue(std::string_view text, Value& value)
{
    return base::TryParse(text, value);
}

// Chosen over the template for bool. A number is tried first: "2" gives true, "0" and "-1" give
// false; text that is no number, such as "true", is then read as a bool.
bool ReadParameterValue(std::string_view text, bool& value)
{
    int number = 0;
    if (!base::TryParse(text, number))
        return base::TryParse(text, value);
    value = number > 0;
    return true;
}

// The type to read follows from the setter passed in, so SetInt reads an int and SetFloat a float.
template <typename Value>
void SetFromText(engine::Animator& animator, void (engine::Animator::*set)(engine::NameHash, Value),
                 std::string_view method, std::string_view data)
{
    // Splits at the first colon: "Locked:true" sets Locked to true. Without a colon, or with a
    // value that can't be read, the animator is left as it was.
    const size_t colon = data.find(':');
    Value value{};
    if (colon != std::string_view::npos && ReadParameterValue(data.substr(colon + 1), value))
        (animator.*set)(data.substr(0, colon), value);
    else
        engine::Log::Error(StringUtils::Format("Invalid data passed to {0} by anim event: {1}", method, data));
}

} // namespace

void AnimatorParameterController::Describe(engine::TypeBuilder<AnimatorParameterController>& type)
{
    type.Method("SetTrigger", &AnimatorParameterController::SetTrigger)
        .Method("SetBool", &AnimatorParameterController::SetBool)
        .Method("SetInt", &AnimatorParameterController::SetInt)
        .Method("SetFloat", &AnimatorParameterController::SetFloat);
}

void AnimatorParameterController::OnCreate()
{
    // Looked up once. The setters use it without a check, so the animator must sit on the same
    // object.
    m_animator = GetComponent<engine::Animator>();
}

void AnimatorParameterController::SetTrigger(std::string name)
{
    m_animator->SetTrigger(name);
}

void AnimatorParameterController::SetBool(std::string data)
{
    SetFromText(*m_animator, &engine::Animator::SetBool, "SetBool", data);
}

void AnimatorParameterController::SetInt(std::string data)
{
    SetFromText(*m_animator, &engine::Animator::SetInt, "SetInt", data);
}

void AnimatorParameterController::SetFloat(std::string data)
{
    SetFromText(*m_animator, &engine::Animator::SetFloat, "SetFloat", data);
}

void ToggleNodeStateAnimationHelper::NodeDefintion::Describe(engine::TypeBuilder<NodeDefintion>& type)
{
    type.Field("ID", &NodeDefintion::ID).Field("Node", &NodeDefintion::Node);
}

void ToggleNodeStateAnimationHelper::Describe(engine::TypeBuilder<ToggleNodeStateAnimationHelper>& type)
{
    type.Field("m_nodeDefinitions", &ToggleNodeStateAnimationHelper::m_nodeDefinitions)
        .Method("ActivateNode", &ToggleNodeStateAnimationHelper::ActivateNode)
        .Method("DeactivateNode", &ToggleNodeStateAnimationHelper::DeactivateNode)
        .Method("ToggleNodeState", &ToggleNodeStateAnimationHelper::ToggleNodeState);
}

engine::SceneObject* ToggleNodeStateAnimationHelper::FindNode(const std::string& id) const
{
    // The first of several equal names counts. An entry that is found but has no object gives null
    // without a log; the callers' check covers both cases.
    const auto found = std::ranges::find(m_nodeDefinitions, id, &NodeDefintion::ID);
    if (found != m_nodeDefinitions.end())
        return found->Node.get();
    engine::Log::Error("ToggleNodeStateAnimationHelper - couldn't find node with id of " + id + " on " + Name());
    return nullptr;
}

void ToggleNodeStateAnimationHelper::ActivateNode(std::string id)
{
    if (engine::SceneObject* node = FindNode(id))
        node->SetActive(true);
}

void ToggleNodeStateAnimationHelper::DeactivateNode(std::string id)
{
    if (engine::SceneObject* node = FindNode(id))
        node->SetActive(false);
}

void ToggleNodeStateAnimationHelper::ToggleNodeState(std::string id)
{
    if (engine::SceneObject* node = FindNode(id))
        node->SetActive(!node->ActiveSelf());
}

void AnimationTriggerEvent::Describe(engine::TypeBuilder<AnimationTriggerEvent>& type)
{
    type.Field("m_events", &AnimationTriggerEvent::m_events)
        .Method("TriggerEvent", &AnimationTriggerEvent::TriggerEvent);
}

void AnimationTriggerEvent::TriggerEvent()
{
    // Raised in the order of the list, so a later list can build on what an earlier one did.
    for (const engine::BindingList& event : m_events)
        event.Raise();
}

void PlayAnimAtTime::Describe(engine::TypeBuilder<PlayAnimAtTime>& type)
{
    type.Field("m_animation", &PlayAnimAtTime::m_animation).Field("m_time", &PlayAnimAtTime::m_time);
}

void PlayAnimAtTime::OnUpdate()
{
    // Order matters: without a clip the timer does not run at all. If the clip is already playing
    // when the time is up, it is not started again. m_time is the setting and the running timer in
    // one, so it is used up by the wait.
    if (m_animation && Utils::UpdateTimer(m_time, engine::Time::Delta()) && !m_animation->IsPlaying())
        m_animation->Play();
}

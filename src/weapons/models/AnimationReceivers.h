#pragma once

#include "engine/events/Binding.h"
#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"

#include <string>
#include <vector>

namespace engine
{
class Animator;
class ClipPlayer;
} // namespace engine

// Components that are there to be called by clips and stored calls.

/// Sets parameters of the animator beside it. Name and value come in one text: "Locked:true".
class AnimatorParameterController : public engine::Component
{
    ENGINE_TYPE(AnimatorParameterController, engine::Component)

public:
    void SetTrigger(std::string name);
    void SetBool(std::string data); // also a whole number: true above 0
    void SetInt(std::string data);
    void SetFloat(std::string data);

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::Animator> m_animator;
};

/// Switches objects by a name of their own.
class ToggleNodeStateAnimationHelper : public engine::Component
{
    ENGINE_TYPE(ToggleNodeStateAnimationHelper, engine::Component)

public:
    struct NodeDefintion
    {
        ENGINE_RECORD(NodeDefintion)

        std::string ID;
        engine::Ref<engine::SceneObject> Node;
    };

    void ActivateNode(std::string id);
    void DeactivateNode(std::string id);
    void ToggleNodeState(std::string id);

private:
    /// None when there is no such node, which is logged.
    engine::SceneObject* FindNode(const std::string& id) const;

    std::vector<NodeDefintion> m_nodeDefinitions;
};

/// Makes stored calls, one list after the other.
class AnimationTriggerEvent : public engine::Component
{
    ENGINE_TYPE(AnimationTriggerEvent, engine::Component)

public:
    void TriggerEvent();

private:
    std::vector<engine::BindingList> m_events;
};

/// Plays a clip once, after a while.
class PlayAnimAtTime : public engine::Component
{
    ENGINE_TYPE(PlayAnimAtTime, engine::Component)

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::ClipPlayer> m_animation;
    float m_time = Utils::NoTimerRunning; // seconds
};

#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class ClipPlayer;
class RectTransform;
} // namespace engine

/// Lets state rules move a part of an element.
class UIStateRulesNodeHelper : public engine::Component
{
    ENGINE_TYPE(UIStateRulesNodeHelper, engine::Component)

public:
    // From its anchors
    void SetPositionX(float position);
    void SetPositionY(float position);

private:
    engine::Ref<engine::RectTransform> m_rectTransform;
};

/// Lets state rules play a clip.
class StateRulesAnimTrigger : public engine::Component
{
    ENGINE_TYPE(StateRulesAnimTrigger, engine::Component)

public:
    void PlayStateAnim(const std::string& animName);

private:
    engine::Ref<engine::ClipPlayer> anim;
};

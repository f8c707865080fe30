#pragma once

#include "engine/controls/RectTransform.h"

#include <string>

/// Points at a control, wherever the shape of the screen has put it: the hole lies on it, and the prompt beside it
/// where there is most room. Without a control to find, the prompt stays where content has it, and nothing else shows.
class ControlPointer : public engine::Component
{
    ENGINE_TYPE(ControlPointer, engine::Component)

public:
    /// None until it is found.
    engine::SceneObject* Control() const { return m_control.get(); }

protected:
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    engine::SceneObject* FindControl() const;
    void PlaceFinger() const;
    void PlacePrompt(const engine::Rect& hole) const;

    // One of the two names the control
    std::string m_tag;
    std::string m_path; // see engine::FindAllByPath

    engine::Ref<engine::RectTransform> m_hole;
    engine::Ref<engine::RectTransform> m_finger;
    engine::Ref<engine::RectTransform> m_prompt;
    engine::Ref<engine::SceneObject> m_tip; // a square that stands on its corner; half of it shows beside the prompt
    float m_margin = 8.0f;                  // between the control and the edge of the hole
    float m_roomBelow = 32.0f;              // that the prompt leaves at the lower edge of the screen

    engine::Ref<engine::SceneObject> m_control;
};

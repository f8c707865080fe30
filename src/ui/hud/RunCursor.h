#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Component.h"

#include <vector>

/// Takes the mouse cursor out of a run that is played by keys or gamepad. Moving the mouse brings it back.
class RunCursor : public engine::Component
{
    ENGINE_TYPE(RunCursor, engine::Component)

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    std::vector<engine::Ref<engine::SceneObject>> m_menus; // it shows while one of them does

    engine::Vector2 m_mousePosition;
    float m_shownUntil = 0.0f; // unscaled time
};

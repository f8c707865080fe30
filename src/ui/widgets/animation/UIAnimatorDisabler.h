#pragma once

#include "engine/controls/RectTransform.h"
#include "engine/picture/drawing/RenderView.h"

#include <optional>

namespace engine
{
class Animator;
}

/// Lets the animator beside it rest while its control rests where the popups' camera does not see it.
class UIAnimatorDisabler : public engine::Component
{
    ENGINE_TYPE_PLAIN(UIAnimatorDisabler, engine::Component)

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::RectTransform> m_rectTransform;
    std::optional<engine::Frustum> m_planes;
    engine::Vector3 m_position; // in the last frame
    bool m_dirty = true;        // moved since the last test
};

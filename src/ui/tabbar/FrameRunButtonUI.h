#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Animator;
}
class FrameScreen;

/// The tab at the foot of the tab bar, which leads back to the hub.
class FrameRunButtonUI : public engine::Component
{
    ENGINE_TYPE(FrameRunButtonUI, engine::Component)

public:
    bool RunTabIsOut() const { return m_runTabIsOut; }

    void RefreshUI();
    void GoToHub();

private:
    engine::Ref<engine::SceneObject> m_activeNode; // shown on the hub
    engine::Ref<engine::SceneObject> m_inactiveNode;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Animator> m_frameAnimator;
    engine::Ref<FrameScreen> m_frameScreen;
    bool m_runTabIsOut = false; // a tab can be pressed although the player is where it leads
};

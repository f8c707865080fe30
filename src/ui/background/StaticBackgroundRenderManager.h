#pragma once

#include "engine/objects/Component.h"

#include <vector>

class StaticBackgroundRenderer;

/// While a screen covers the world behind the menus, shows a small still of it and switches off its heavy objects
/// and the cameras that have a PerfCameraControl.
class StaticBackgroundRenderManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(StaticBackgroundRenderManager, engine::Component)

public:
    /// Whether the still shows; changes when a switch is over.
    bool Active() const { return m_active; }
    bool SystemEnabled() const { return m_systemEnabled; }
    void SetSystemEnabled(bool enabled) { m_systemEnabled = enabled; }

    /// A switch always takes two frames; what is asked for meanwhile is dropped.
    void SetStaticBackground(bool setActive, bool wait);

    // What is destroyed need not leave.
    void RegisterRenderer(StaticBackgroundRenderer& renderer);
    void DeregisterRenderer(const StaticBackgroundRenderer& renderer);
    void RegisterGameObject(engine::SceneObject& object);
    void DeregisterGameObject(const engine::SceneObject& object);

private:
    engine::Routine Switch(bool setActive);
    void SetRenderers(bool on);
    void SetGameObjects(bool on);

    std::vector<engine::Ref<StaticBackgroundRenderer>> m_renderers;
    std::vector<engine::Ref<engine::SceneObject>> m_disabledGameObjects;
    bool m_active = false;
    engine::RoutineHandle m_coroutine;
    bool m_systemEnabled = true; // whether the still may be switched on
    bool m_checkedOnlineSwitch = false;
};

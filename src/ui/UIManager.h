#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/log/Log.h"
#include "engine/objects/Component.h"
#include "engine/picture/Camera.h"
#include "ui/InputShieldScreen.h"

#include <string>
#include <string_view>

/// What the player sees, and the way from screen to screen. There are no screens yet.
STAND_IN class UIManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(UIManager, engine::Component)

public:
    /// New phase, whether the game is still starting, and the scene it goes to.
    engine::Event<std::string_view, bool, std::string_view> OnPhaseChangeBegin;

    void Trigger(std::string_view name) { engine::Log::Warning("There is no screen for " + std::string(name)); }
    void RefreshFrame() {}
    engine::SceneObject* CurrentScreenOrPopup() const { return m_currentScreen.get(); }
    bool IsLoadingScene() const { return false; }

    engine::Ref<engine::SceneObject> m_currentScreen;
    engine::Ref<InputShieldScreen> m_inputShield;
    engine::Ref<engine::Camera> m_uiCamera;
};

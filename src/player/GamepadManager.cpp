/*
 * Follows which gamepad is in use by comparing the input system's names with the remembered one on
 * every update. A new name leads to Connect, which picks the type and button mapping; when no
 * usable name is left, Disconnect forgets the gamepad and tries to pause the game. Both changes
 * are shown through a connection notice that OnStart loads from a scene of its own.
 */
#include "player/GamepadManager.h"

#include "base/Text.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/scenes/Scene.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/input/GamepadConnectionUI.h"
#include "ui/hud/UIHUD.h"

#include <algorithm>

void GamepadManager::Describe(engine::TypeBuilder<GamepadManager>& type)
{
    type.Field("m_gamepadMappings", &GamepadManager::m_gamepadMappings)
        .Field("m_defaultAndroidMapping", &GamepadManager::m_defaultAndroidMapping)
        .Field("m_ignoredControllers", &GamepadManager::m_ignoredControllers);
}

void GamepadManager::OnStart()
{
    if (!m_currentGamePadMapping)
        m_currentGamePadMapping = m_defaultAndroidMapping;
    // Without that scene the game runs on, and ShowConnection does nothing.
    if (engine::Scenes::CanLoad(PopupControllerConnectionName))
        StartRoutine(LoadConnectionUI());
}

engine::Routine GamepadManager::LoadConnectionUI()
{
    const auto load = engine::Scenes::Load(PopupControllerConnectionName, engine::LoadMode::Additive);
    co_await load;
    // The first root object that carries the component is taken; later ones are passed over.
    if (const engine::Scene* scene = load->LoadedScene())
        for (const engine::SceneObject* root : scene->Roots())
            if (!m_connectionUI)
                m_connectionUI = root->GetComponent<GamepadConnectionUI>();
    // The notice is loaded only once, so it has to outlive the scene changes that follow.
    if (m_connectionUI)
        engine::SurviveSceneLoads(m_connectionUI->GetObject());
}

void GamepadManager::OnUpdate()
{
    const std::vector<std::string>& names = engine::Input::GamepadNames();
    // The first name not ignored wins: of "", "Pad A" and "Pad B" it is "Pad A", and "Pad B"
    // counts only once "Pad A" is gone.
    const auto used = std::ranges::find_if(names, [this](const std::string& name) { return !IsIgnored(name); });
    if (used == names.end())
    {
        // Keeps Disconnect, with its notice and pause, from running on every frame without a
        // gamepad.
        if (GamepadConnected())
            Disconnect();
    }
    else if (*used != m_currentGamePadName)
    {
        // A change from one gamepad straight to another comes here without Disconnect, so the game
        // is not paused for it.
        Connect(*used);
        ShowConnection(true);
    }
}

bool GamepadManager::IsIgnored(std::string_view name) const
{
    // Empty names count as ignored, so a blank entry is never taken for a gamepad.
    return name.empty() || std::ranges::any_of(m_ignoredControllers, [name](const std::string& ignored) {
               return base::EqualsIgnoreCase(ignored, name);
           });
}

void GamepadManager::Connect(const std::string& name)
{
    engine::Log::Plain("GamepadManager:: Controller connected: " + name);
    m_currentGamePadName = name;
    // Labels must match the name exactly, while the ignore list disregards case. Empty entries in
    // the mapping list are skipped.
    const auto described = std::ranges::find_if(m_gamepadMappings, [&name](const engine::Ref<Mapping>& mapping) {
        return mapping && std::ranges::find(mapping->m_labels, name) != mapping->m_labels.end();
    });
    if (described == m_gamepadMappings.end())
    {
        // A gamepad that no mapping lists still works as Generic with the default mapping.
        m_currentGamePadType = GamePadType::Generic;
        m_currentGamePadMapping = m_defaultAndroidMapping;
        return;
    }
    m_currentGamePadMapping = *described;
    m_currentGamePadType = m_currentGamePadMapping->m_gamePadType;
    engine::Log::Plain("GamepadManager:: Controller connected type: " + base::EnumToText(m_currentGamePadType) +
                       ", mapping type: " + m_currentGamePadMapping->Name());
}

void GamepadManager::Disconnect()
{
    engine::Log::Plain("GamepadManager:: Controller disconnected");
    m_currentGamePadType = GamePadType::None;
    // With the name cleared, the same gamepad differs from it when it returns and is connected
    // afresh.
    m_currentGamePadName.clear();
    ShowConnection(false);
    // Outside a running game there may be no HUD, and a game already paused is left as it is.
    if (UIHUD* display = GameContext::Instance()->HUD.get(); display && !display->IsPaused())
        display->AttemptToPause();
}

void GamepadManager::ShowConnection(bool connected)
{
    // Until the scene has loaded there is no notice, so a change that comes earlier is not shown.
    if (m_connectionUI)
        m_connectionUI->ShowGamepadConnectionStatus(connected);
}

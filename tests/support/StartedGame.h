#pragma once

#include "app/GameTypes.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/storage/SaveFolder.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/input/InputNames.h"
#include "engine/log/Log.h"
#include "engine/maths/Random.h"
#include "engine/scenes/Scene.h"
#include "game/GameContext.h"
#include "support/Folders.h"
#include "ui/UIManager.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

/// The game as it ships, from its boot scene on, without picture and sound.
class StartedGameTest : public testing::Test
{
protected:
    explicit StartedGameTest(const std::filesystem::path& content = BuildRoot() / "content")
    {
        RegisterGameTypes();
        engine::Log::SetEcho(false);
        m_listener = engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
            (line.type >= engine::LogType::Error ? m_errors : m_lines).push_back(line.text);
        });
        engine::Random::Seed(1); // every run of a test is the same
        m_settings.contentFolder = content.string();
        m_engine.emplace(m_settings);
    }
    ~StartedGameTest() override
    {
        m_engine.reset();
        engine::Log::RemoveListener(m_listener);
    }

    /// At the hub, with all that belongs to the menus.
    void StartMenus()
    {
        engine::Resources::Load<engine::InputNames>("Controls")->Use();
        engine::Scenes::Load("Boot");
        StepUntil(
            [] { return GameContext::Initialised() && UI().CurrentFlowID() == "Hub" && !UI().IsChangingPhase(); });
        Step(20); // the loading screen fades away
    }

    /// Quits, and starts again with what was saved.
    void Restart()
    {
        m_engine->Quit();
        while (!m_engine->HasEnded())
            Step();
        m_engine.reset();
        m_engine.emplace(m_settings);
        StartMenus();
    }

    void Step(int frames = 1)
    {
        for (int frame = 0; frame < frames; ++frame)
            m_engine->Step(0.02f);
    }
    bool StepUntil(const std::function<bool()>& isOver)
    {
        for (int frame = 0; frame < 2000 && !isOver(); ++frame)
            Step();
        return isOver();
    }

    static UIManager& UI() { return *GameContext::Instance()->UIManager; }

    Brenzo::Core::Storage::SaveFolder m_save;
    std::optional<engine::Engine> m_engine;
    std::vector<std::string> m_errors;
    std::vector<std::string> m_lines; // the log's others

private:
    engine::EngineSettings m_settings;
    int m_listener = 0;
};

/*
 * Drives the engine in fixed steps of a thirtieth of a second, with no clock involved in how far a
 * step goes. Construction empties the scratch save, starts the engine and steps from the Boot
 * scene to the hub. Enter then hands over a stage and steps until its world is loaded; Step plays
 * it frame by frame, and Leave steps until the world is gone. The static members read the one
 * GameContext, so they need it initialised.
 */
#pragma once

#include "app/GameTypes.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/input/InputNames.h"
#include "engine/log/Log.h"
#include "engine/maths/Random.h"
#include "engine/scenes/Scene.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "profile/PlayerProfile.h"
#include "support/Folders.h"
#include "ui/UIManager.h"

#include <filesystem>
#include <functional>
#include <vector>

/// The game as it ships with a new player's save, stepped by hand from the hub into runs and back.
class SteppedGame
{
public:
    static constexpr float Frame = 1.0f / 30; // seconds

    explicit SteppedGame(engine::EngineSettings::Display display) : m_engine(Prepare(display))
    {
        engine::Random::Seed(1);
        engine::Resources::Load<engine::InputNames>("Controls")->Use();
        engine::Scenes::Load("Boot");
        // The order matters: UI() goes through the context, which has to exist before it is asked
        // for a screen.
        StepUntil(
            [] { return GameContext::Initialised() && UI().CurrentFlowID() == "Hub" && !UI().IsChangingPhase(); });
    }

    static UIManager& UI() { return *GameContext::Instance()->UIManager; }
    static engine::Ref<WorldManager> World() { return GameContext::Instance()->WorldManager; }

    /// The stage that has this level; all of the story if none has.
    static std::vector<StoryStage> Stages(const std::string& level)
    {
        if (const std::optional<StoryStage> stage = StoryStage::OfLevel(level))
            return {*stage};
        std::vector<StoryStage> stages;
        const auto& chapters = GameContext::Instance()->PlayerProfile->ChapterProgress();
        for (int chapter = 0; chapter < std::ssize(chapters); ++chapter)
            for (int stage = 0; stage < chapters[static_cast<size_t>(chapter)].ChapterDefinition().NumStages(); ++stage)
                stages.push_back({chapter, stage});
        return stages;
    }

    void Step() { m_engine.Step(Frame); }
    /// Returns when the level is loaded.
    void Enter(const StoryStage& stage)
    {
        HandOverStoryRun(*GameContext::Instance()->PlayerProfile, stage);
        UI().Trigger("ForceIntoGame");
        StepUntil([] { return World() && World()->m_loaded; });
    }
    void Leave()
    {
        if (World())
            UI().Trigger("ExitGameLose");
        StepUntil([] { return !World() && !UI().IsChangingPhase(); });
    }

private:
    // Called while m_engine is being initialised, so the types are registered and the old save is
    // gone before the engine exists.
    static engine::EngineSettings Prepare(engine::EngineSettings::Display display)
    {
        RegisterGameTypes();
        engine::Log::SetEcho(false);
        const std::filesystem::path data = ScratchFolder() / "save";
        std::filesystem::remove_all(data);
        return {.display = display,
                .title = {},
                .contentFolder = (BuildRoot() / "content").string(),
                .dataFolder = data.string()};
    }
    // Gives up after 3000 frames, which are 100 seconds of play, and returns without telling; the
    // caller cannot see which of the two ended it.
    void StepUntil(const std::function<bool()>& isOver)
    {
        for (int frame = 0; frame < 3000 && !isOver(); ++frame)
            Step();
    }

    engine::Engine m_engine;
};

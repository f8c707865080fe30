// What a run costs: how long each level takes to load, what a frame of it takes without and with a picture at
// 1280 × 720 on the lowest quality tier, and how much memory the game holds after all of them.
//
//     bench_Run [picture]
#include "app/GameTypes.h"
#include "engine/Engine.h"
#include "engine/log/Log.h"
#include "engine/picture/Picture.h"
#include "engine/scenes/Scene.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "player/PlayerCollisionHandler.h"
#include "player/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "support/Folders.h"
#include "ui/UIManager.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <functional>
#include <vector>

using namespace engine;

namespace
{

constexpr float Frame = 1.0f / 30;
constexpr size_t LongestRun = 3000; // frames
constexpr size_t LongestDrawnRun = 150;

double Milliseconds(const std::function<void()>& work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

void StepUntil(Engine& engine, const std::function<bool()>& isOver)
{
    for (int frame = 0; frame < 3000 && !isOver(); ++frame)
        engine.Step(Frame);
}

Ref<WorldManager> World()
{
    return GameContext::Instance()->WorldManager;
}

void Measure(Engine& engine, const StoryStage& stage, size_t longestRun)
{
    UIManager& ui = *GameContext::Instance()->UIManager;
    HandOverStoryRun(*GameContext::Instance()->PlayerProfile, stage);
    ui.Trigger("ForceIntoGame");
    const double load = Milliseconds([&] { StepUntil(engine, [] { return World() && World()->m_loaded; }); });
    if (!World())
        return;

    const std::string level = World()->m_levelDefinition->Name();
    World()->m_playerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    const Ref<GameModeManager> run = GameContext::Instance()->GameModeManager;
    std::vector<double> frames;
    while (run && !run->m_runCompleted && frames.size() < longestRun)
        frames.push_back(Milliseconds([&] { engine.Step(Frame); }));
    const float distance = run ? run->GetCurrentZ() : 0.0f;
    std::ranges::sort(frames);
    std::printf("%s: loads in %.0f ms; %zu frames, median %.2f ms, worst of a thousand %.2f ms; came %.0f m\n",
                level.c_str(), load, frames.size(), frames[frames.size() / 2], frames[frames.size() * 999 / 1000],
                static_cast<double>(distance));
    ui.Trigger("ExitGameLose");
    StepUntil(engine, [&] { return !World() && !ui.IsChangingPhase(); });
}

size_t MemoryInMegabytes()
{
    size_t total = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> total >> resident;
    return resident * 4096 / 1'000'000;
}

} // namespace

int main(int count, char** arguments)
{
    RegisterGameTypes();
    Log::SetEcho(false);
    const bool draws = count > 1 && std::string_view(arguments[1]) == "picture";
    const std::filesystem::path data = ScratchFolder() / "bench-run";
    std::filesystem::remove_all(data);
    Engine engine({.display = draws ? EngineSettings::Display::OffScreen : EngineSettings::Display::None,
                   .title = {},
                   .contentFolder = (BuildRoot() / "content").string(),
                   .dataFolder = data.string()});
    QualityLevels::Select(0);
    Scenes::Load("Boot");
    StepUntil(engine, [] {
        return GameContext::Initialised() && GameContext::Instance()->UIManager->CurrentFlowID() == "Hub" &&
               !GameContext::Instance()->UIManager->IsChangingPhase();
    });
    const auto& chapters = GameContext::Instance()->PlayerProfile->ChapterProgress();
    for (int chapter = 0; chapter < std::ssize(chapters); ++chapter)
        for (int stage = 0; stage < chapters[static_cast<size_t>(chapter)].ChapterDefinition().NumStages(); ++stage)
            Measure(engine, {chapter, stage}, draws ? LongestDrawnRun : LongestRun);
    std::printf("memory: %zu MB\n", MemoryInMegabytes());
}

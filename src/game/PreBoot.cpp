/*
 * Lets one frame pass after start, then loads the boot scene.
 */
#include "game/PreBoot.h"

#include "engine/scenes/Scene.h"

void PreBoot::OnStart()
{
    StartRoutine(LoadBootScene());
}

engine::Routine PreBoot::LoadBootScene()
{
    co_await engine::NextFrame();
    engine::Scenes::Load("Scenes/Boot");
}

/*
 * Drives the shared prewarmer: creation drops its old listeners, start begins two frames on the
 * main camera, and updates carry it on.
 */
#include "graphics/warmup/InGameGraphicsPrewarmer.h"

#include "engine/picture/Camera.h"

::GraphicsPrewarmer& InGameGraphicsPrewarmer::GraphicsPrewarmer()
{
    static ::GraphicsPrewarmer prewarmer;
    return prewarmer;
}

void InGameGraphicsPrewarmer::OnCreate()
{
    GraphicsPrewarmer().OnSubmitMeshes.Clear();
}

void InGameGraphicsPrewarmer::OnStart()
{
    constexpr int Frames = 2;
    GraphicsPrewarmer().StartRendering(engine::Camera::Main(), Frames, "InGame");
}

/*
 * Sets up cameras and canvases once, as their components start. Two of the components choose a
 * field of view by the screen's width over height and write it to the camera on their own object;
 * the other two give a canvas the camera it draws with. Nothing here runs again later, so a screen
 * that changes shape afterwards keeps the earlier choice.
 */
#include "ui/background/CameraAdjusters.h"

#include "base/Sort.h"
#include "engine/controls/Canvas.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"

#include <algorithm>

void AspectRatioFOVAdapter::AspectRatioFOVDefinition::Describe(engine::TypeBuilder<AspectRatioFOVDefinition>& type)
{
    type.Field("AspectRatio", &AspectRatioFOVDefinition::AspectRatio)
        .Field("FovOverride", &AspectRatioFOVDefinition::FovOverride);
}

void AspectRatioFOVAdapter::Describe(engine::TypeBuilder<AspectRatioFOVAdapter>& type)
{
    type.Field("m_FOVs", &AspectRatioFOVAdapter::m_FOVs);
}

void AspectRatioFOVAdapter::OnStart()
{
    engine::Camera& camera = *GetComponent<engine::Camera>();
    m_defaultFOV = camera.FieldOfView();
    // Sorted narrowest first, the first entry at least as wide as the screen is also the closest.
    // With 1.33, 1.78 and 2.16 listed, a screen of 1.6 takes the entry for 1.78, while one of 2.3
    // finds none and keeps m_defaultFOV.
    base::StableSort(m_FOVs, [](const auto& a, const auto& b) { return a.AspectRatio < b.AspectRatio; });
    const auto fitting =
        std::ranges::find_if(m_FOVs, [&](const auto& entry) { return entry.AspectRatio >= camera.Aspect(); });
    camera.SetFieldOfView(fitting != m_FOVs.end() ? fitting->FovOverride : m_defaultFOV);
}

void CameraFOVAdjuster::FOVOption::Describe(engine::TypeBuilder<FOVOption>& type)
{
    type.Field("Notes", &FOVOption::Notes)
        .Field("AspectStart", &FOVOption::AspectStart)
        .Field("AspectEnd", &FOVOption::AspectEnd)
        .Field("FOV", &FOVOption::FOV);
}

void CameraFOVAdjuster::Describe(engine::TypeBuilder<CameraFOVAdjuster>& type)
{
    type.Field("m_fovOption", &CameraFOVAdjuster::m_fovOption);
}

float CameraFOVAdjuster::GetFOV(float aspectRatio) const
{
    // The order of the list decides where ranges meet: with 1.5 to 1.8 before 1.8 to 2.2, a screen
    // of exactly 1.8 takes the first.
    for (const FOVOption& option : m_fovOption)
        if (option.AspectStart <= aspectRatio && aspectRatio <= option.AspectEnd)
            return option.FOV;
    return NoFOV;
}

void CameraFOVAdjuster::OnStart()
{
    engine::Camera& camera = *GetComponent<engine::Camera>();
    if (const float degrees = GetFOV(camera.Aspect()); degrees != NoFOV)
        camera.SetFieldOfView(degrees);
}

void CanvasCameraFixer::Describe(engine::TypeBuilder<CanvasCameraFixer>& type)
{
    type.Field("m_canvas", &CanvasCameraFixer::m_canvas).Field("m_camera", &CanvasCameraFixer::m_camera);
}

// OnCreate calls this as well, so a camera given to the canvas between the two calls is replaced
// again.
void CanvasCameraFixer::OnStart()
{
    m_canvas->SetCamera(m_camera.get());
}

void CanvasUICameraAssigner::Describe(engine::TypeBuilder<CanvasUICameraAssigner>& type)
{
    type.Field("m_canvas", &CanvasUICameraAssigner::m_canvas);
}

void CanvasUICameraAssigner::OnCreate()
{
    m_canvas->SetCamera(GameContext::Instance()->UIManager->m_uiCamera.get());
}

#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Canvas;
}

/// Gives the camera beside it the field of view of the narrowest listed screen that is at least as wide as the
/// player's.
class AspectRatioFOVAdapter : public engine::Component
{
    ENGINE_TYPE(AspectRatioFOVAdapter, engine::Component)

public:
    struct AspectRatioFOVDefinition
    {
        ENGINE_RECORD(AspectRatioFOVDefinition)

        float AspectRatio = 0.0f; // width by height
        float FovOverride = 0.0f; // degrees
    };

protected:
    void OnStart() override;

private:
    std::vector<AspectRatioFOVDefinition> m_FOVs;
    float m_defaultFOV = 0.0f; // degrees, the camera's own
};

/// Gives the camera beside it the field of view of the first range of shapes that the screen falls into.
class CameraFOVAdjuster : public engine::Component
{
    ENGINE_TYPE(CameraFOVAdjuster, engine::Component)

public:
    struct FOVOption
    {
        ENGINE_RECORD(FOVOption)

        std::string Notes;
        float AspectStart = 0.0f; // width by height; both ends count
        float AspectEnd = 0.0f;
        float FOV = 60.0f; // degrees
    };
    static constexpr float NoFOV = -1.0f;

    float GetFOV(float aspectRatio) const;

protected:
    void OnStart() override;

private:
    std::vector<FOVOption> m_fovOption;
};

/// Keeps a canvas with its own camera, though each scene's first is handed that of the interface.
class CanvasCameraFixer : public engine::Component
{
    ENGINE_TYPE(CanvasCameraFixer, engine::Component)

protected:
    void OnCreate() override { OnStart(); }
    void OnStart() override;

private:
    engine::Ref<engine::Canvas> m_canvas;
    engine::Ref<engine::Camera> m_camera;
};

/// Hands a further canvas the camera of the interface.
class CanvasUICameraAssigner : public engine::Component
{
    ENGINE_TYPE(CanvasUICameraAssigner, engine::Component)

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::Canvas> m_canvas;
};

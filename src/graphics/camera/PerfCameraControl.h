#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Camera;
}

/// On a camera that screens may switch off while they cover what it shows.
class PerfCameraControl : public engine::Component
{
    ENGINE_TYPE_PLAIN(PerfCameraControl, engine::Component)

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Ref<engine::Camera> m_camera;
};

/*
 * Declares a component that holds its camera and the rectangle it applied last, so that an
 * unchanged safe area costs one comparison.
 */
#pragma once

#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"

namespace engine
{
class Camera;
}

/// Lets a camera fill the safe area.
class SafeAreaCameraAdapter : public engine::Component
{
    ENGINE_TYPE_PLAIN(SafeAreaCameraAdapter, engine::Component)

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::Camera> m_camera;
    engine::Rect m_lastSafeArea;
};

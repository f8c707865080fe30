#pragma once

#include "engine/controls/Selectable.h"

#include <utility>
#include <vector>

namespace engine
{
class Blur;
}

/// Switches a camera and the effects on its picture. An effect that it lacks has no switch.
class DebugCameraController : public engine::Component
{
    ENGINE_TYPE(DebugCameraController, engine::Component)

public:
    void OnToggled(const engine::Toggle& toggle, bool isOn);

protected:
    void OnEnable() override;

private:
    void UpdateToggleHierarchyBasedOn(engine::Component* component, engine::SceneObject* panel);
    void ShowBlur(engine::Blur* blur) const;

    std::string m_cameraName; // or the path to it
    // Panels, each with a toggle
    engine::Ref<engine::SceneObject> m_cameraHierarchy;
    engine::Ref<engine::SceneObject> m_dofLowHierarchy;
    engine::Ref<engine::SceneObject> m_colourGradingHierarchy;
    engine::Ref<engine::SceneObject> m_overlayHierarchy;
    engine::Ref<engine::SceneObject> m_blurOnHierarchy;
    engine::Ref<engine::SceneObject> m_blurHierarchy; // with a CameraBlurDebugger in place of a toggle
    std::vector<std::pair<engine::Ref<engine::Toggle>, engine::Ref<engine::Component>>> m_componentMap;
};

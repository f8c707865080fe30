/*
 * Ties a row of debug panels to the components of one camera, found by name. Each time the page is
 * enabled, the camera is looked up again, panels without a matching component are hidden, and the
 * toggles take on the components' present state. From then on a toggle's listener goes through
 * m_componentMap to enable or disable its component. The blur has two panels: one with a toggle
 * like the others, and one with sliders run by CameraBlurDebugger.
 */
#include "devtools/run/DebugCameraController.h"

#include "devtools/settings/CameraBlurDebugger.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/effects/Blur.h"
#include "engine/picture/effects/ColourGrading.h"
#include "engine/picture/effects/ScreenOverlay.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/camera/PostEffectDepthOfFieldLow.h"

void DebugCameraController::Describe(engine::TypeBuilder<DebugCameraController>& type)
{
    using Self = DebugCameraController;
    type.Field("m_cameraName", &Self::m_cameraName)
        .Field("m_cameraHierarchy", &Self::m_cameraHierarchy)
        .Field("m_dofLowHierarchy", &Self::m_dofLowHierarchy)
        .Field("m_colourGradingHierarchy", &Self::m_colourGradingHierarchy)
        .Field("m_overlayHierarchy", &Self::m_overlayHierarchy)
        .Field("m_blurOnHierarchy", &Self::m_blurOnHierarchy)
        .Field("m_blurHierarchy", &Self::m_blurHierarchy);
}

void DebugCameraController::OnEnable()
{
    // OnEnable can run many times, and without this, pairs from earlier runs would pile up.
    m_componentMap.clear();
    const engine::SceneObject* camera = engine::FindByName(m_cameraName);
    const auto show = [&]<typename Effect>(Effect* effect, const engine::Ref<engine::SceneObject>& panel) {
        UpdateToggleHierarchyBasedOn(effect, panel.get());
    };
    auto* blur = camera ? camera->GetComponent<engine::Blur>() : nullptr;
    // Without a camera every component is null, so every panel that is set gets hidden.
    show(camera ? camera->GetComponent<engine::Camera>() : nullptr, m_cameraHierarchy);
    show(camera ? camera->GetComponent<PostEffectDepthOfFieldLow>() : nullptr, m_dofLowHierarchy);
    show(camera ? camera->GetComponent<engine::ColourGrading>() : nullptr, m_colourGradingHierarchy);
    show(camera ? camera->GetComponent<engine::ScreenOverlay>() : nullptr, m_overlayHierarchy);
    show(blur, m_blurOnHierarchy);
    ShowBlur(blur);
}

void DebugCameraController::UpdateToggleHierarchyBasedOn(engine::Component* component, engine::SceneObject* panel)
{
    if (!panel)
        return;
    panel->SetActive(component != nullptr);
    // Inactive objects are searched too, so a switched-off toggle is still found.
    auto* toggle = panel->GetComponentInChildren<engine::Toggle>(engine::Inactive::Include);
    if (!component || !toggle)
        return;
    m_componentMap.emplace_back(toggle, component);
    // Old listeners go first, or each enabling would add one more. This also removes listeners
    // that others put on the toggle.
    toggle->OnValueChanged().RemoveAllListeners();
    // Silent, so that showing the state does not write it back.
    toggle->SetIsOnSilently(component->Enabled());
    toggle->OnValueChanged().AddListener(
        this, [this, toggle](const engine::Argument& isOn) { OnToggled(*toggle, isOn.As<bool>()); });
}

void DebugCameraController::ShowBlur(engine::Blur* blur) const
{
    if (!m_blurHierarchy)
        return;
    auto* sliders = m_blurHierarchy->GetComponent<CameraBlurDebugger>();
    // The sliders appear only if the camera has a blur and the panel has the component to drive
    // it.
    m_blurHierarchy->SetActive(blur && sliders);
    if (blur && sliders)
        sliders->SetBlur(*blur);
}

void DebugCameraController::OnToggled(const engine::Toggle& toggle, bool isOn)
{
    for (const auto& [known, component] : m_componentMap)
        if (known == &toggle && component)
            component->SetEnabled(isOn);
}

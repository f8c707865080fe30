/*
 * Passes changes of screen on to an animator and hides or restores layers on a list of cameras. A
 * transition with a trigger of its own waits in a single slot that a routine empties once a frame;
 * other transitions go straight to the general rule. For the layers, each list entry keeps the
 * mask to go back to, taken in OnCreate or when a camera is added.
 */
#include "ui/UICamera.h"

#include "engine/animation/Animator.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/transitions/TransitionRule.h"

#include <utility>

namespace
{

// The remainder keeps the shift below 32, the width of the mask. Index 5 gives 32, and a negative
// index of −1 would give the top bit.
uint32_t BitOf(std::string_view layer)
{
    return 1u << (static_cast<uint32_t>(engine::Layers::IndexOf(layer)) % 32);
}

} // namespace

void UICamera::CameraLayers::Describe(engine::TypeBuilder<CameraLayers>& type)
{
    type.Field("Camera", &CameraLayers::Camera);
}

void UICamera::Describe(engine::TypeBuilder<UICamera>& type)
{
    type.Field("m_animator", &UICamera::m_animator)
        .Field("m_enableDebug", &UICamera::m_enableDebug)
        .Field("m_cameraLayers", &UICamera::m_cameraLayers)
        .Method("TriggerAnim", &UICamera::TriggerAnim)
        .Method("HideLayer", &UICamera::HideLayer)
        .Method("ResetCameraLayers", &UICamera::ResetCameraLayers);
}

// The default mask is not among the described fields and starts at 0. It has to be taken before a
// layer is hidden, or a reset would bring back the wrong layers.
void UICamera::OnCreate()
{
    for (CameraLayers& entry : m_cameraLayers)
        entry.DefaultCullMask = entry.Camera->CullingMask();
}

void UICamera::TriggerAnim(std::string trigger)
{
    m_animator->SetTrigger(trigger);
}

void UICamera::SetAnimBool(const std::string& boolID, bool state)
{
    m_animator->SetBool(boolID, state);
}

TransitionRule UICamera::Rule() const
{
    return {*m_animator, "UICamera", m_enableDebug};
}

void UICamera::PlayTransitionAnim(std::string_view previousScreen, std::string_view newScreen, bool newScreenIsPopup,
                                  bool closingPopup, int newPopupStackDepth)
{
    // Only the transition's own trigger goes through the queue; the general one is set at once.
    if (const auto own = Rule().OwnTrigger(previousScreen, newScreen))
        TriggerScreenTransitionAnimation(*own);
    else
        Rule().SetGeneralTrigger(previousScreen, newScreen, newScreenIsPopup, closingPopup, newPopupStackDepth);
}

void UICamera::TriggerScreenTransitionAnimation(std::string animationName)
{
    m_pendingScreenTransAnimTrigName = std::move(animationName);
    // A running routine finds the new name by itself. Starting a second one would let two triggers
    // through in a frame.
    if (!m_screenTransAnimSequence.Running())
        m_screenTransAnimSequence = StartRoutine(SetPendingTriggers());
}

engine::Routine UICamera::SetPendingTriggers()
{
    while (m_pendingScreenTransAnimTrigName)
    {
        // The slot is emptied before the trigger is set, so a name that comes later is kept for
        // the next round. If B and then C arrive during the wait, C replaces B and B is never set.
        Rule().Set(*std::exchange(m_pendingScreenTransAnimTrigName, std::nullopt));
        co_await engine::NextFrame();
    }
}

void UICamera::HideLayer(std::string layer)
{
    const uint32_t bit = BitOf(layer);
    // Clears one bit and leaves the others: a mask of 7 without bit 2 becomes 5. Calls add up
    // until ResetCameraLayers.
    for (const CameraLayers& entry : m_cameraLayers)
        if (entry.Camera)
            entry.Camera->SetCullingMask(entry.Camera->CullingMask() & ~bit);
}

bool UICamera::ShowsScreens() const
{
    // Asks the camera on this object, which need not be in the list. Hiding "UI" affects the
    // answer only if it is.
    return GetComponent<engine::Camera>()->CullingMask() & BitOf("UI");
}

void UICamera::ResetCameraLayers()
{
    for (const CameraLayers& entry : m_cameraLayers)
        if (entry.Camera)
            entry.Camera->SetCullingMask(entry.DefaultCullMask);
}

void UICamera::AddCameraToLayerList(engine::Camera& camera)
{
    // The present mask becomes the default. Layers hidden before this call are not hidden on the
    // new camera.
    m_cameraLayers.push_back({&camera, camera.CullingMask()});
}

void UICameraRegistor::OnStart()
{
    // Without a UICamera at this moment the camera is not added, and no later attempt is made.
    if (UICamera* uiCamera = GameContext::Instance()->UIManager->UICameraComponent())
        uiCamera->AddCameraToLayerList(*GetComponent<engine::Camera>());
}

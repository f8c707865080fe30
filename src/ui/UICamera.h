#pragma once

#include "engine/objects/Component.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Animator;
}
class TransitionRule;

/// On the camera that shows the screens of the menus. Its animator hears of every change of screen, and the opening of
/// prizes may hide layers from all the menus' cameras.
class UICamera : public engine::Component
{
    ENGINE_TYPE(UICamera, engine::Component)

public:
    struct CameraLayers
    {
        ENGINE_RECORD(CameraLayers)

        engine::Ref<engine::Camera> Camera;
        uint32_t DefaultCullMask = 0;
    };

    void TriggerAnim(std::string trigger);
    void SetAnimBool(const std::string& boolID, bool state);
    void PlayTransitionAnim(std::string_view previousScreen, std::string_view newScreen, bool newScreenIsPopup,
                            bool closingPopup, int newPopupStackDepth);
    /// One a frame reaches the animator; of those that come meanwhile, the newest follows.
    void TriggerScreenTransitionAnimation(std::string animationName);

    void HideLayer(std::string layer);
    /// False while something else takes the place of all screens.
    bool ShowsScreens() const;
    void ResetCameraLayers();
    void AddCameraToLayerList(engine::Camera& camera);

protected:
    void OnCreate() override;

private:
    TransitionRule Rule() const;
    engine::Routine SetPendingTriggers();

    engine::Ref<engine::Animator> m_animator;
    bool m_enableDebug = false; // logs the triggers
    std::vector<CameraLayers> m_cameraLayers;
    engine::RoutineHandle m_screenTransAnimSequence;
    std::optional<std::string> m_pendingScreenTransAnimTrigName;
};

/// Lets the UICamera hide layers from the camera beside it too.
class UICameraRegistor : public engine::Component
{
    ENGINE_TYPE_PLAIN(UICameraRegistor, engine::Component)

protected:
    void OnStart() override;
};

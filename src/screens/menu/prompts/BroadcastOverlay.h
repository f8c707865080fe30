#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class RectTransform;
}
class PlayerProfile;
class UIDragDropHandler;

/// While others watch the game live: what they see and hear of the player, on panels that can be dragged.
class BroadcastOverlay : public engine::Component
{
    ENGINE_TYPE(BroadcastOverlay, engine::Component)

public:
    void PauseBroadcast();
    void StopBroadcast();
    void ToggleCamera();
    void ToggleMicrophone();
    void OnPreviewMoved(engine::Vector2 position);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void OnStartBroadcast(const std::string& address);
    void OnStopBroadcast();
    void OnError(const std::string& error);

    engine::Ref<engine::SceneObject> m_broadcastOptions;
    engine::Ref<UIDragDropHandler> m_previewDragger; // with the camera's picture
    engine::Ref<UIDragDropHandler> m_statusDragger;
    engine::Ref<engine::RectTransform> m_overlayTransform;
    engine::Ref<PlayerProfile> m_profile;
    bool m_cameraEnabled = false;
    bool m_microphoneEnabled = false;
};

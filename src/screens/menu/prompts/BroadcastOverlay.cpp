/*
 * Puts controls over the game during a screen broadcast and removes itself when the broadcast ends
 * or fails. OnCreate subscribes to the broadcast's events and loads the saved camera and
 * microphone choices, which are put into effect once the start event comes. The buttons pass
 * requests to ScreenBroadcast, and dragging a panel moves the camera picture with it.
 */
#include "screens/menu/prompts/BroadcastOverlay.h"

#include "engine/controls/RectTransform.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "platform/ScreenBroadcast.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/widgets/gestures/UIDragDropHandler.h"

using Brenzo::Social::ScreenBroadcast;

void BroadcastOverlay::Describe(engine::TypeBuilder<BroadcastOverlay>& type)
{
    type.Field("m_broadcastOptions", &BroadcastOverlay::m_broadcastOptions)
        .Field("m_previewDragger", &BroadcastOverlay::m_previewDragger)
        .Field("m_statusDragger", &BroadcastOverlay::m_statusDragger)
        .Field("m_overlayTransform", &BroadcastOverlay::m_overlayTransform)
        .Method("PauseBroadcast", &BroadcastOverlay::PauseBroadcast)
        .Method("StopBroadcast", &BroadcastOverlay::StopBroadcast)
        .Method("ToggleCamera", &BroadcastOverlay::ToggleCamera)
        .Method("ToggleMicrophone", &BroadcastOverlay::ToggleMicrophone);
}

void BroadcastOverlay::OnCreate()
{
    ScreenBroadcast& broadcast = *ScreenBroadcast::Instance();
    broadcast.OnBroadcastStart.Add(this, &BroadcastOverlay::OnStartBroadcast);
    broadcast.OnBroadcastStop.Add(this, &BroadcastOverlay::OnStopBroadcast);
    broadcast.OnBroadcastStartError.Add(this, &BroadcastOverlay::OnError);
    broadcast.OnBroadcastStopError.Add(this, &BroadcastOverlay::OnError);
    // Both panels report to the same handler, so dragging either one repositions the camera; a
    // panel that is not set is skipped.
    for (const auto& panel : {m_previewDragger, m_statusDragger})
        if (panel)
            panel->OnMovement.Add(this, &BroadcastOverlay::OnPreviewMoved);
    m_profile = GameContext::Instance()->PlayerProfile;
    m_cameraEnabled = m_profile->GetValue(ProfileKeys::LiveStreamCamera);
    m_microphoneEnabled = m_profile->GetValue(ProfileKeys::LiveStreamMicrophone);
}

void BroadcastOverlay::OnStart()
{
    // A broadcast can run across several scenes, and its controls have to stay with it.
    engine::SurviveSceneLoads(GetObject());
}

void BroadcastOverlay::OnStartBroadcast(const std::string&)
{
    m_broadcastOptions->SetActive(true);
    // Gives the camera its place before it is switched on, since no drag has reported a position
    // yet.
    OnPreviewMoved(m_overlayTransform->AnchoredPosition());
    if (m_cameraEnabled)
    {
        // Calls the broadcast directly and not this class's ToggleCamera, which would flip the
        // saved choice to off. As it is a toggle, it relies on the camera being off when a
        // broadcast starts. The same holds for the microphone below.
        ScreenBroadcast::Instance()->ToggleCamera();
        m_previewDragger->GetObject()->SetActive(true);
    }
    if (m_microphoneEnabled)
        ScreenBroadcast::Instance()->ToggleMicrophone();
}

void BroadcastOverlay::OnStopBroadcast()
{
    engine::Destroy(GetObject());
}

void BroadcastOverlay::OnError(const std::string&)
{
    // A failed start or stop is treated like an end: the overlay goes away.
    OnStopBroadcast();
}

void BroadcastOverlay::PauseBroadcast()
{
    ScreenBroadcast::Instance()->PauseBroadcast();
}

void BroadcastOverlay::StopBroadcast()
{
    // Only asks for the end. The overlay stays until the broadcast reports that it has stopped or
    // that stopping failed.
    ScreenBroadcast::Instance()->StopBroadcast();
}

void BroadcastOverlay::ToggleCamera()
{
    ScreenBroadcast::Instance()->ToggleCamera();
    // The new choice is saved at once, so the next broadcast starts with it.
    m_cameraEnabled = !m_cameraEnabled;
    m_profile->SetValue(ProfileKeys::LiveStreamCamera, m_cameraEnabled);
    engine::SceneObject* preview = m_previewDragger->GetObject();
    // Flips the preview from its own state, not from m_cameraEnabled, so the two agree only if the
    // preview is hidden before the camera first comes on.
    preview->SetActive(!preview->ActiveSelf());
}

void BroadcastOverlay::ToggleMicrophone()
{
    m_microphoneEnabled = !m_microphoneEnabled;
    m_profile->SetValue(ProfileKeys::LiveStreamMicrophone, m_microphoneEnabled);
    ScreenBroadcast::Instance()->ToggleMicrophone();
}

void BroadcastOverlay::OnPreviewMoved(engine::Vector2 position)
{
    ScreenBroadcast::Instance()->PositionCamera(position.x, position.y);
}

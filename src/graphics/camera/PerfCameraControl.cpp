/*
 * Keeps the camera of its object in the UI manager's list of cameras while the component is on, at
 * most once; without a game or a UI manager the list is left alone.
 */
#include "graphics/camera/PerfCameraControl.h"

#include "engine/picture/Camera.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "utils/collections/ListUtils.h"

void PerfCameraControl::OnCreate()
{
    m_camera = GetComponent<engine::Camera>();
}

void PerfCameraControl::OnEnable()
{
    const auto game = GameContext::Instance();
    if (m_camera && game && game->UIManager)
        ListUtils::AddIfNotExist(game->UIManager->PerfCullCameras(), m_camera);
}

void PerfCameraControl::OnDisable()
{
    const auto game = GameContext::Instance();
    if (game && game->UIManager)
        std::erase(game->UIManager->PerfCullCameras(), m_camera);
}

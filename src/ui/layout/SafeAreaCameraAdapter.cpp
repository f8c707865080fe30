/*
 * Keeps a camera's viewport on the normalised safe area, setting it again only when the pixel
 * rectangle differs from the one applied last.
 */
#include "ui/layout/SafeAreaCameraAdapter.h"

#include "engine/picture/Camera.h"
#include "ui/layout/SafeAreaHelper.h"

void SafeAreaCameraAdapter::OnStart()
{
    m_camera = GetComponent<engine::Camera>();
    SafeAreaHelper::Instance();
}

void SafeAreaCameraAdapter::OnUpdate()
{
    const SafeAreaHelper& helper = SafeAreaHelper::Instance();
    if (!m_camera || helper.SafeArea() == m_lastSafeArea)
        return;
    m_lastSafeArea = helper.SafeArea();
    m_camera->SetViewport(helper.NormalisedSafeArea());
}

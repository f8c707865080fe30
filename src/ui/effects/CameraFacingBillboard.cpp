/*
 * Copies the camera's rotation instead of aiming at its position, so where the marker stands does
 * not change its turn.
 */
#include "ui/effects/CameraFacingBillboard.h"

#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"

void CameraFacingBillboard::Describe(engine::TypeBuilder<CameraFacingBillboard>& type)
{
    type.Field("m_camera", &CameraFacingBillboard::m_camera);
}

void CameraFacingBillboard::UpdateRotation() const
{
    if (m_camera)
        Transform().SetRotation(m_camera->Transform().Rotation());
}

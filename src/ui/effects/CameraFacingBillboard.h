#pragma once

#include "engine/objects/Component.h"

/// Turns a marker on a map parallel to the picture, when the map asks for it.
class CameraFacingBillboard : public engine::Component
{
    ENGINE_TYPE(CameraFacingBillboard, engine::Component)

public:
    void UpdateRotation() const;

private:
    engine::Ref<engine::Camera> m_camera;
};

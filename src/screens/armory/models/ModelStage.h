#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/Camera.h"

/// Keeps what lies below it before a camera, where a part of the interface is on the screen. One unit below it is as
/// wide as that part, whatever the screen's shape.
class ModelAnchor : public engine::Component
{
    ENGINE_TYPE(ModelAnchor, engine::Component)

protected:
    void OnLateUpdate() override;

private:
    engine::Ref<engine::Camera> m_camera;
    engine::Ref<engine::SceneObject> m_area;
    float m_distance = 3.0f; // metres
};

/// Puts the middle of its child's meshes at its own place, and makes them as large as fits a box. So a pistol and a
/// launcher go on the same stand.
class CentredModel : public engine::Component
{
    ENGINE_TYPE(CentredModel, engine::Component)

protected:
    void OnCreate() override;

private:
    engine::Vector3 m_box{1.0f, 1.0f, 1.0f};
};

/*
 * Draws a distant view closer to the camera and shrinks it by the same share, so its apparent size
 * stays the same. The true place is read from this object, as the view itself gets moved.
 */
#include "game/props/SeenFromAfar.h"

#include "engine/objects/SceneObject.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::Vector3;

void SeenFromAfar::Describe(engine::TypeBuilder<SeenFromAfar>& type)
{
    type.Field("m_view", &SeenFromAfar::m_view).Field("m_reach", &SeenFromAfar::m_reach);
}

void SeenFromAfar::OnLateUpdate()
{
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera)
        return;
    const Vector3 eye = camera->Transform().Position();
    const Vector3 place = Transform().Position();
    // At 400 metres with a reach of 100 the share is 0.25: a quarter of the way, a quarter of the
    // size. The lower bound of 1 avoids dividing by zero when the eye is at the place.
    const float share = std::min(1.0f, m_reach / std::max((place - eye).Length(), 1.0f));
    m_view->Transform().SetPosition(Lerp(eye, place, share));
    m_view->Transform().SetLocalScale(Vector3::One() * share);
}

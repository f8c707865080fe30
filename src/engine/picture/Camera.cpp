/*
 * Keeps the list of switched-on cameras and turns a camera's settings into a projection, a
 * RenderView for drawing and conversions between world, viewport share and pixels. Enabling and
 * disabling edit one static list, which All() copies and sorts. The conversions pass through the
 * viewport share, out and back, so both directions have to use the same Projection() and
 * TargetSize(). Command buffers are only stored here under their moment, and Render() hands the
 * camera itself to Picture.
 */
#include "engine/picture/Camera.h"

#include "base/Sort.h"
#include "engine/device/Screen.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/SceneLook.h"
#include "engine/picture/Shader.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

namespace
{

std::vector<Camera*>& EnabledCameras()
{
    // Built at the first call, so it does not depend on the order in which static objects start.
    // It owns nothing: OnDisable() has to take a camera out before it dies.
    static std::vector<Camera*> cameras;
    return cameras;
}

} // namespace

void Camera::Describe(TypeBuilder<Camera>& type)
{
    type.Field("m_fieldOfView", &Camera::m_fieldOfView)
        .Field("m_nearPlane", &Camera::m_nearPlane)
        .Field("m_farPlane", &Camera::m_farPlane)
        .Field("m_orthographic", &Camera::m_orthographic)
        .Field("m_orthographicSize", &Camera::m_orthographicSize)
        .Field("m_depth", &Camera::m_depth)
        .Field("m_cullingMask", &Camera::m_cullingMask)
        .Field("m_clear", &Camera::m_clear)
        .Field("m_backgroundColour", &Camera::m_backgroundColour)
        .Field("m_viewport", &Camera::m_viewport)
        .Field("m_overPicture", &Camera::m_overPicture)
        .Field("m_eyeLight", &Camera::m_eyeLight)
        .Field("m_targetTexture", &Camera::m_targetTexture);
}

void Camera::OnEnable()
{
    EnabledCameras().push_back(this);
}

void Camera::OnDisable()
{
    std::erase(EnabledCameras(), this);
}

Camera* Camera::Main()
{
    // Tagged objects without a camera, or with one that is switched off, are passed over.
    for (SceneObject* object : FindAllByTag("MainCamera"))
        if (Camera* camera = object->GetComponent<Camera>(); camera && camera->ActiveAndEnabled())
            return camera;
    return nullptr;
}

std::vector<Camera*> Camera::All()
{
    std::vector<Camera*> cameras = EnabledCameras();
    // Stable, so cameras of equal depth stay in the order they were enabled: A, B, C with depths
    // 1, 0, 1 come out as B, A, C.
    base::StableSort(cameras, [](const Camera* a, const Camera* b) { return a->m_depth < b->m_depth; });
    return cameras;
}

RenderTexture* Camera::TargetTexture() const
{
    return m_targetTexture.get();
}

void Camera::SetTargetTexture(RenderTexture* texture)
{
    m_targetTexture = texture;
}

Vector2 Camera::TargetSize() const
{
    if (const RenderTexture* target = m_targetTexture.get())
        return {static_cast<float>(target->Width()), static_cast<float>(target->Height())};
    return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

float Camera::Aspect() const
{
    const Vector2 size = TargetSize();
    // The viewport's share counts too: half the width of a 1920 by 1080 target gives 960 / 1080,
    // about 0.89. Neither height may be 0.
    return size.x * m_viewport.width / (size.y * m_viewport.height);
}

Matrix4 Camera::Projection() const
{
    if (!m_orthographic)
        return Matrix4::Perspective(m_fieldOfView, Aspect(), m_nearPlane, m_farPlane);
    // Half the width, as m_orthographicSize is half the height: size 5 at aspect 1.5 spans -7.5 to
    // 7.5 across and -5 to 5 upwards.
    const float width = m_orthographicSize * Aspect();
    return Matrix4::Orthographic(-width, width, -m_orthographicSize, m_orthographicSize, m_nearPlane, m_farPlane);
}

RenderView Camera::View() const
{
    RenderView view;
    view.position = Transform().Position();
    view.rotation = Transform().Rotation();
    view.projection = Projection();
    // With another way of clearing, the view keeps its own default far plane.
    if (m_clear == CameraClear::Sky)
        view.farPlane = m_farPlane;
    view.layers = m_cullingMask;
    view.viewport = m_viewport;
    view.clear = m_clear;
    view.clearColour = m_backgroundColour;
    view.eyeLight = Tint{m_eyeLight}.Light();
    view.vignette = !m_targetTexture;
    view.replacement = m_replacement.get();
    view.replacementTag = m_replacementTag;
    return view;
}

Vector3 Camera::WorldToViewport(const Vector3& point) const
{
    // The conjugate undoes a rotation only while the quaternion has unit length. The object's
    // scale plays no part.
    const Vector3 seen = Transform().Rotation().Conjugate() * (point - Transform().Position());
    const Vector4 clip = Projection() * Vector4(seen, 1.0f);
    // A w of 0 would make the division infinite. The next line maps -1..1 to 0..1 and returns the
    // distance ahead instead of the clip depth, so a point behind the camera shows by its negative
    // z.
    const float w = clip.w != 0.0f ? clip.w : 1.0f;
    return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, seen.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& share) const
{
    const Matrix4 projection = Projection();
    // Undoes the perspective division, which an orthographic picture does not have. Share 0.75 at
    // 10 metres, with a horizontal scale of 1, lies 0.5 * 10 = 5 metres to the right.
    const float depth = m_orthographic ? 1.0f : share.z;
    const Vector3 seen((share.x * 2.0f - 1.0f) * depth / projection.At(0, 0),
                       (share.y * 2.0f - 1.0f) * depth / projection.At(1, 1), share.z);
    return Transform().Position() + Transform().Rotation() * seen;
}

Vector3 Camera::ViewportToScreen(const Vector3& share) const
{
    const Vector2 size = TargetSize();
    // On a target 1000 pixels wide, a viewport with x 0.5 and width 0.5 puts share 0.5 at pixel
    // 750.
    return {(m_viewport.x + share.x * m_viewport.width) * size.x, (m_viewport.y + share.y * m_viewport.height) * size.y,
            share.z};
}

Vector3 Camera::ScreenToViewport(const Vector3& pixel) const
{
    const Vector2 size = TargetSize();
    // The exact reverse of ViewportToScreen(), so the viewport must have a size. Pixels outside it
    // give shares below 0 or above 1, as nothing is clamped.
    return {(pixel.x / size.x - m_viewport.x) / m_viewport.width, (pixel.y / size.y - m_viewport.y) / m_viewport.height,
            pixel.z};
}

Vector3 Camera::WorldToScreen(const Vector3& point) const
{
    return ViewportToScreen(WorldToViewport(point));
}

Vector3 Camera::ScreenToWorld(const Vector3& pixel) const
{
    return ViewportToWorld(ScreenToViewport(pixel));
}

Ray Camera::ScreenToRay(const Vector2& pixel) const
{
    // Two points under the same pixel give the direction for both kinds of projection. The ray
    // starts on the near plane, not at the camera, and the two planes must differ.
    const Vector3 from = ScreenToWorld(Vector3(pixel, m_nearPlane));
    const Vector3 to = ScreenToWorld(Vector3(pixel, m_farPlane));
    return {from, (to - from).Normalised()};
}

void Camera::SetReplacementShader(const Shader* shader, std::string tag)
{
    m_replacement = shader;
    m_replacementTag = std::move(tag);
}

void Camera::AddCommandBuffer(CameraMoment moment, std::shared_ptr<CommandBuffer> buffer)
{
    m_commandBuffers.emplace_back(moment, std::move(buffer));
}

void Camera::RemoveCommandBuffer(CameraMoment moment, const std::shared_ptr<CommandBuffer>& buffer)
{
    // Takes out every entry with this moment and this buffer, even if it was added twice; the same
    // buffer stays at the other moment.
    std::erase(m_commandBuffers, std::pair(moment, buffer));
}

std::vector<std::shared_ptr<CommandBuffer>> Camera::CommandBuffers(CameraMoment moment) const
{
    // In the order they were added. The copies share ownership, so a buffer that is removed while
    // the caller works through them stays alive.
    std::vector<std::shared_ptr<CommandBuffer>> buffers;
    for (const auto& [when, buffer] : m_commandBuffers)
        if (when == moment)
            buffers.push_back(buffer);
    return buffers;
}

void Camera::Render()
{
    Picture::Draw(*this);
}

} // namespace engine

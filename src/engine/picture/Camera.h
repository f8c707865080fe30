#pragma once

#include "base/Enum.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"
#include "engine/picture/drawing/RenderView.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{

class CommandBuffer;
class RenderTexture;
class Shader;

/// When a camera runs the command buffers that were given to it.
enum class CameraMoment
{
    BeforeDrawing, // into the cleared target
    AfterDrawing,
};

/// Sees the scene from where its object stands, along +Z. Cameras draw in the order of their depth, each over what is
/// there already.
///
/// Components on the camera's object may take part: OnBeforeCull, OnAfterRender, and OnRenderImage, through which the
/// finished image passes in component order. Who draws nothing into the destination hands on the source, with whatever
/// it has drawn over that.
class Camera final : public Component
{
    ENGINE_TYPE(Camera, Component)

public:
    float FieldOfView() const { return m_fieldOfView; }
    void SetFieldOfView(float degrees) { m_fieldOfView = degrees; }
    float NearPlane() const { return m_nearPlane; }
    void SetNearPlane(float metres) { m_nearPlane = metres; }
    float FarPlane() const { return m_farPlane; }
    void SetFarPlane(float metres) { m_farPlane = metres; }
    void SetOrthographic(bool orthographic) { m_orthographic = orthographic; }
    void SetOrthographicSize(float halfHeight) { m_orthographicSize = halfHeight; }

    float Depth() const { return m_depth; }
    void SetDepth(float depth) { m_depth = depth; }
    uint32_t CullingMask() const { return m_cullingMask; }
    void SetCullingMask(uint32_t layers) { m_cullingMask = layers; }
    void SetClear(CameraClear clear) { m_clear = clear; }
    const Colour& BackgroundColour() const { return m_backgroundColour; }
    void SetBackgroundColour(const Colour& colour) { m_backgroundColour = colour; }
    /// Share of the picture that it fills.
    void SetViewport(const Rect& viewport) { m_viewport = viewport; }
    RenderTexture* TargetTexture() const;
    /// None: the screen.
    void SetTargetTexture(RenderTexture* texture);
    /// Whether it draws over the finished picture, as the interface does.
    bool DrawsOverPicture() const { return m_overPicture; }

    /// Whether shaders of passes over its picture can read how far things are, as "_CameraDepthTexture".
    bool DepthTexture() const { return m_depthTexture; }
    void SetDepthTexture(bool enabled) { m_depthTexture = enabled; }

    /// Width by height of what it draws into.
    float Aspect() const;
    Matrix4 Projection() const;
    RenderView View() const;
    bool Sees(const Bounds& bounds) const { return Frustum(View().WorldToClip()).Sees(bounds); }

    // Pixels from the bottom left, a share of the viewport, or a place in the world; z is the distance along the
    // camera's forward direction.
    Vector3 WorldToScreen(const Vector3& point) const;
    Vector3 WorldToViewport(const Vector3& point) const;
    Vector3 ScreenToWorld(const Vector3& pixel) const;
    Vector3 ViewportToWorld(const Vector3& share) const;
    Vector3 ScreenToViewport(const Vector3& pixel) const;
    Vector3 ViewportToScreen(const Vector3& share) const;
    Ray ScreenToRay(const Vector2& pixel) const;

    /// Draws everything with this shader where its tag has the same value as that of the material's own shader.
    void SetReplacementShader(const Shader* shader, std::string tag);
    void ResetReplacementShader() { SetReplacementShader(nullptr, {}); }

    void AddCommandBuffer(CameraMoment moment, std::shared_ptr<CommandBuffer> buffer);
    void RemoveCommandBuffer(CameraMoment moment, const std::shared_ptr<CommandBuffer>& buffer);
    std::vector<std::shared_ptr<CommandBuffer>> CommandBuffers(CameraMoment moment) const;

    /// Draws now, into the target texture, whether the camera is switched on or not.
    void Render();

    /// The first active one tagged "MainCamera".
    static Camera* Main();
    /// All that are switched on, by depth.
    static std::vector<Camera*> All();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Vector2 TargetSize() const;

    float m_fieldOfView = 60.0f; // degrees, from bottom to top
    float m_nearPlane = 0.1f;
    float m_farPlane = 600.0f;
    bool m_orthographic = false;
    float m_orthographicSize = 5.0f; // metres, half the height
    float m_depth = 0.0f;
    uint32_t m_cullingMask = ~0u;
    CameraClear m_clear = CameraClear::Sky;
    Colour m_backgroundColour = Colour::Black();
    Rect m_viewport{0, 0, 1, 1};
    bool m_overPicture = false;
    bool m_depthTexture = false;
    Colour m_eyeLight = Colour::Black(); // falls from beside the camera on what it holds
    Ref<RenderTexture> m_targetTexture;

    Ref<const Shader> m_replacement;
    std::string m_replacementTag;
    std::vector<std::pair<CameraMoment, std::shared_ptr<CommandBuffer>>> m_commandBuffers;
};

} // namespace engine

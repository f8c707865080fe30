#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"
#include "engine/picture/Material.h"

#include <cstdint>
#include <memory>

namespace engine
{
class Camera;
}
class DeviceQuality;

/// On a camera: only what is as far away as the focus stays sharp.
class PostEffectDepthOfFieldLow : public engine::Component
{
    ENGINE_TYPE(PostEffectDepthOfFieldLow, engine::Component)

public:
    /// The blurred picture is smaller by this factor.
    enum class Quality : int32_t
    {
        High = 1,
        Medium = 2,
        Low = 4,
    };
    ENUM_NAMES_IN_CLASS(Quality, High, Medium, Low)

    /// Of so many metres, as a share of the camera's reach.
    float FocalDistance01(float worldDistance) const;
    const engine::SceneObject* FocalTransform() const { return m_focalTransform.get(); }
    void SetFocalTransform(engine::SceneObject* object) { m_focalTransform = object; }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination) override;

private:
    float FocusDepth() const;

    bool m_visualizeFocus = false; // white where it is not sharp
    float m_focalLength = 10.0f;   // metres, without an object to follow
    float m_focalSize = 0.05f;     // of what is sharp, a share of the camera's reach, 0 to 2
    float m_aperture = 11.5f;
    engine::Ref<engine::SceneObject> m_focalTransform;
    float m_maxBlurSize = 2.0f; // pixels around each, were the picture 360 high
    bool m_highResolution = false;
    Quality m_quality = Quality::Medium;

    engine::Ref<engine::Camera> m_camera;
    std::unique_ptr<engine::Material> m_dofMaterial;
};

/// Beside it: leaves it to devices that can afford it.
class CameraDOFQuality : public engine::Component
{
    ENGINE_TYPE_PLAIN(CameraDOFQuality, engine::Component)

public:
    void HandleDOFSetting();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnDeviceQualitySettingChanged(DeviceQuality&) { HandleDOFSetting(); }
};

/// In a staged scene: what the player's camera keeps sharp while this is switched on.
class FocusPoint : public engine::Component
{
    ENGINE_TYPE_PLAIN(FocusPoint, engine::Component)

protected:
    void OnEnable() override { Focus(GetObject()); }
    void OnDisable() override { Focus(nullptr); }

private:
    void Focus(engine::SceneObject* object);
};

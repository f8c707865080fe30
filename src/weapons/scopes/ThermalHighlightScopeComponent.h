#pragma once

#include "engine/picture/CommandBuffer.h"
#include "engine/picture/Material.h"
#include "player/sight/ScopeRenderingMixer.h"
#include "weapons/scopes/ScopeComponent.h"

#include <limits>
#include <memory>
#include <optional>

class PostEffects;

/// A line sweeps down the picture, and behind it the shapes of a texture show for a moment.
class ThermalVisionScan final : public IScopeVisionProcessor
{
public:
    static constexpr const char* SCANLINE_POSITION = "_ScanlinePosition";
    static constexpr const char* SCANLINE_HEIGHT = "_ScanlineHeight";
    static constexpr float FALLOFF_TIME = 0.5f; // seconds in which the shapes shrink away

    /// It changes copies of the materials.
    ThermalVisionScan(engine::Ref<engine::RenderTexture> silhouettes, float duration,
                      const engine::Material& silhouetteMaterial, float scanlineDuration,
                      const engine::Material& scanlineMaterial);

    bool IsShowing() const;
    void SetSilhouettes(engine::Ref<engine::RenderTexture> silhouettes) { m_rt = silhouettes; }

    void Run() override;
    void Stop() override { m_startTime.reset(); }
    void OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination) override;

private:
    engine::Ref<engine::RenderTexture> m_rt;
    engine::Material m_scanlineMaterial;
    engine::Material m_silhouetteMaterial;
    float m_duration; // seconds
    float m_scanlineDuration;
    float m_height; // share of the picture behind the line in which shapes show
    std::optional<float> m_startTime;
};

/// Shows the dead through fog and walls, in sweeps. A camera of its own, where the player's is, draws their shapes.
class ThermalHighlightScopeComponent : public ScopeComponent
{
    ENGINE_TYPE(ThermalHighlightScopeComponent, ScopeComponent)

public:
    /// Another sweep, unless the last was just now.
    void OnPropVolumeEnter();

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void SetScopeEnabled(bool enabled) override;
    void OnUnequip() override { Switch(false); }

protected:
    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    void MakeCamera();
    /// The shapes lie on the bodies only while their picture is shaped like the window.
    void FitToScreen();
    void Switch(bool on) const;

    engine::Ref<engine::Material> m_scanlineMaterial;
    engine::Ref<engine::Material> m_silhouetteMaterial;
    engine::Ref<engine::Material> m_bodyMaterial; // with which its camera draws the dead
    float m_duration = 1.5f;                      // seconds
    float m_scanlineDuration = 0.75f;
    float m_cooldown = 3.0f;

    float m_lastActivation = -std::numeric_limits<float>::infinity();
    engine::Ref<engine::Camera> m_eyes;
    engine::Ref<engine::Camera> m_camera;
    engine::Ref<PostEffects> m_targets; // of that camera
    engine::Ref<engine::RenderTexture> m_rt;
    std::shared_ptr<engine::CommandBuffer> m_bodies;
    engine::Ref<ScopeRenderingMixer> m_cameraMixer;
    std::shared_ptr<ThermalVisionScan> m_scanComponent;
};

#pragma once

#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"
#include "engine/picture/CommandBuffer.h"
#include "engine/picture/Material.h"

#include <memory>
#include <string>
#include <vector>

class CompanionDefinition;
class WeaponDefinition;
class WeaponSkinData;

/// Gives a renderer a coloured halo, for cameras that show those.
class GhostGlow : public engine::Component
{
    ENGINE_TYPE(GhostGlow, engine::Component)

public:
    struct AlphaCutOff
    {
        ENGINE_RECORD(AlphaCutOff)

        engine::Ref<engine::Texture> m_texture; // none: all of the part glows
        float m_cutoff = 0.0f;
    };

    const engine::Colour& Colour() const { return m_colour; }
    void SetColour(const engine::Colour& colour) { m_colour = colour; }
    engine::Renderer* Renderer() const { return m_renderer.get(); }
    const std::vector<AlphaCutOff>& SubMeshCutout() const { return m_subMeshCutout; }

    /// All that are switched on.
    static const std::vector<GhostGlow*>& All() { return s_all; }

protected:
    void OnEnable() override { s_all.push_back(this); }
    void OnDisable() override { std::erase(s_all, this); }

private:
    engine::Colour m_colour;
    engine::Ref<engine::Renderer> m_renderer;
    std::vector<AlphaCutOff> m_subMeshCutout; // one for each part that glows, from the first on

    static inline std::vector<GhostGlow*> s_all;
};

/// On a camera: draws what glows in its sight once more, flat, blurs that at a small size, and adds it to the picture.
class GhostGlowPostProcess : public engine::Component
{
    ENGINE_TYPE(GhostGlowPostProcess, engine::Component)

public:
    /// For shaders: the share of a glow that is left at a distance is distance × z + w.
    static engine::Vector4 FogFade(float start, float end);

    float m_intensity = 1.0f;
    float m_blurSize = 1.0f;
    int m_blurIterations = 2;                 // 1 to 4
    float m_fogFadeDistanceMultiplier = 1.0f; // of the fog's end

protected:
    void OnBeforeCull(engine::Camera& camera) override;
    void OnAfterRender(engine::Camera& camera) override;
    void OnDisable() override;

private:
    void DrawGlows(int width, int height);
    /// Tells the name of the result.
    std::string Blur(int width, int height);
    void Compose(const std::string& blurred, int width, int height, const engine::Rect& place);

    std::vector<engine::Ref<GhostGlow>> m_visibleGhostGlow;
    engine::CommandBuffer m_commandBuffer;
    std::unique_ptr<engine::Material> m_ghostGlowMaterial;
    std::unique_ptr<engine::Material> m_composeMaterial;
};

/// For the cameras before models in the menus: shows halos only where the model has one.
struct GhostGlowEnabler
{
    ENGINE_RECORD(GhostGlowEnabler)

    /// Without a skin, the one that the weapon wears counts.
    void RefreshModel(const WeaponDefinition& weapon, const WeaponSkinData* skin) const;
    void RefreshModel(const CompanionDefinition& companion) const;

    engine::Ref<GhostGlowPostProcess> m_ghostGlow;
};

#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/ShaderValues.h"

#include <string>
#include <vector>

namespace engine
{
class Renderer;
}

/// Names the renderers of a weapon that an effect may change. It sets values on these, and leaves their materials to
/// the others that share them.
class MeshIdentifier : public engine::Component
{
    ENGINE_TYPE(MeshIdentifier, engine::Component)

public:
    using Renderers = std::vector<engine::Ref<engine::Renderer>>;

    /// Takes the renderers on; once more with each call.
    void Init();
    const Renderers& WeaponMeshDatas() const { return m_weaponMeshDatas; }
    void UpdateWeaponMaterial(const std::string& property, float value) const;
    /// Leaves only this value. What is dropped needs Init again.
    void ClearMaterials(const std::string& property, float value, bool drop);

protected:
    void OnEnable() override;
    static void SetOn(engine::Renderer& renderer, const std::string& property, float value);

    bool m_manageOnEnable = false; // it sets itself up, and resets its effect
    float m_resetValue = 0.0f;

private:
    Renderers m_weaponRenders;
    Renderers m_weaponMeshDatas; // those taken on
    bool m_inited = false;
};

/// For a band of light that runs along the weapon.
class ScanningEmissionMeshIdentifier : public MeshIdentifier
{
    ENGINE_TYPE(ScanningEmissionMeshIdentifier, MeshIdentifier)

public:
    static constexpr const char* Displacement = "_EffectDisplacement";
    static constexpr const char* WaveFrequency = "_WaveFrequency";

    void UpdateMeshesForScanningEmission(const std::string& property, float value) const
    {
        UpdateWeaponMaterial(property, value);
    }

protected:
    void OnEnable() override;

private:
    std::string m_effectDisplacement = Displacement;
};

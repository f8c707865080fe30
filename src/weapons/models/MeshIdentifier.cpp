/*
 * Sets float shader values on a weapon's renderers. Init copies the described list into a working
 * list, and the updates walk that one, so they reach nothing until Init has run. OnEnable calls
 * Init just for components that manage themselves, and the scanning variant then sets its two
 * values for rest.
 */
#include "weapons/models/MeshIdentifier.h"

#include "engine/picture/Renderer.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

void MeshIdentifier::Describe(engine::TypeBuilder<MeshIdentifier>& type)
{
    type.Field("m_weaponRenders", &MeshIdentifier::m_weaponRenders)
        .Field("m_manageOnEnable", &MeshIdentifier::m_manageOnEnable)
        .Field("m_resetValue", &MeshIdentifier::m_resetValue);
}

void MeshIdentifier::Init()
{
    m_weaponMeshDatas.insert(m_weaponMeshDatas.end(), m_weaponRenders.begin(), m_weaponRenders.end());
    m_inited = true;
}

void MeshIdentifier::OnEnable()
{
    if (m_manageOnEnable && !m_inited)
        Init();
}

void MeshIdentifier::SetOn(engine::Renderer& renderer, const std::string& property, float value)
{
    // Starts from the values already there, so that other properties set on this renderer survive.
    engine::ShaderValues values = renderer.Values();
    values.Set(property, value);
    renderer.SetValues(std::move(values));
}

void MeshIdentifier::UpdateWeaponMaterial(const std::string& property, float value) const
{
    for (const auto& renderer : m_weaponMeshDatas)
        if (renderer)
            SetOn(*renderer, property, value);
}

void MeshIdentifier::ClearMaterials(const std::string& property, float value, bool drop)
{
    for (const auto& renderer : m_weaponMeshDatas)
        if (renderer)
            renderer->SetValues({});
    // Has to come before the drop, since it walks the same list.
    UpdateWeaponMaterial(property, value);
    if (drop)
        m_weaponMeshDatas.clear();
}

void ScanningEmissionMeshIdentifier::Describe(engine::TypeBuilder<ScanningEmissionMeshIdentifier>& type)
{
    type.Field("m_effectDisplacement", &ScanningEmissionMeshIdentifier::m_effectDisplacement);
}

void ScanningEmissionMeshIdentifier::OnEnable()
{
    constexpr float FrequencyAtRest = 8.0f;
    // The base fills the working list first; otherwise the updates below would find no renderers.
    Super::OnEnable();
    if (!m_manageOnEnable)
        return;
    UpdateWeaponMaterial(m_effectDisplacement, m_resetValue);
    UpdateWeaponMaterial(WaveFrequency, FrequencyAtRest);
}

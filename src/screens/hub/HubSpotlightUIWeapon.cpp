#include "screens/hub/HubSpotlightUIWeapon.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Material.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "screens/hub/HubSpotlightDefinitions.h"
#include "ui/layout/WeaponLocatorListData.h"

namespace
{

template <typename T>
T* LoadIfNamed(BundledObjectOf<T>& resource)
{
    return resource.IsValid() ? resource.Load(true) : nullptr;
}

} // namespace

void HubSpotlightUIWeapon::Describe(engine::TypeBuilder<HubSpotlightUIWeapon>& type)
{
    type.Field("m_weaponLocator", &HubSpotlightUIWeapon::m_weaponLocator)
        .Field("m_lightingParent", &HubSpotlightUIWeapon::m_lightingParent)
        .Field("m_defaultLighting", &HubSpotlightUIWeapon::m_defaultLighting)
        .Field("m_weaponLocators", &HubSpotlightUIWeapon::m_weaponLocators)
        .Field("m_animator", &HubSpotlightUIWeapon::m_animator)
        .Field("m_cameraBackgroundMaterials", &HubSpotlightUIWeapon::m_cameraBackgroundMaterials)
        .Field("m_particlesParent", &HubSpotlightUIWeapon::m_particlesParent);
}

bool HubSpotlightUIWeapon::Initalise(HubUITemplate& spotlight, engine::Camera* camera)
{
    HubSpotlightUI::Initalise(spotlight, camera);
    auto* object = dynamic_cast<Hub3DObjectTemplate*>(&spotlight);
    const engine::SceneObject* model = object ? LoadIfNamed(object->m_asset) : nullptr;
    if (!model)
        return false;
    PlaceModel(*model, object->Locator);
    SetUpLighting(*object);
    ShowBackground(*object);
    if (object->AnimatorController)
        m_animator->SetController(object->AnimatorController.get());
    AddParticles(*object);
    return true;
}

void HubSpotlightUIWeapon::PlaceModel(const engine::SceneObject& model, const std::string& locator)
{
    engine::Destroy(m_instantiatedWeapon.get());
    m_instantiatedWeapon = engine::Instantiate(model, m_weaponLocator.get());
    m_instantiatedWeapon->SetLayerOfAll(m_weaponRenderLayer);
    m_instantiatedWeapon->Transform().SetLocal({}, {}, {1, 1, 1});
    m_assetAnimator = m_instantiatedWeapon->GetComponentInChildren<engine::Animator>();
    if (const WeaponLocatorData* place = m_weaponLocators ? m_weaponLocators->GetEventUILocator(locator) : nullptr)
        place->ApplyTo(m_weaponLocator->Transform());
}

void HubSpotlightUIWeapon::SetUpLighting(Hub3DObjectTemplate& spotlight) const
{
    if (!m_lightingParent)
        return;
    const engine::SceneObject* lighting = LoadIfNamed(spotlight.m_lightingPrefab);
    if (m_defaultLighting)
        m_defaultLighting->SetActive(!lighting);
    if (lighting)
        engine::Instantiate(*lighting, m_lightingParent.get());
}

void HubSpotlightUIWeapon::ShowBackground(Hub3DObjectTemplate& spotlight) const
{
    if (const engine::Texture* background = LoadIfNamed(spotlight.m_background))
        for (const auto& material : m_cameraBackgroundMaterials)
            material->Values().Set("_MainTex", background);
}

void HubSpotlightUIWeapon::AddParticles(Hub3DObjectTemplate& spotlight)
{
    if (DeviceQualityManager::CurrentQuality() == QualitySetting::Low)
        return;
    if (const engine::SceneObject* particles = LoadIfNamed(spotlight.m_particlesPrefab))
        m_instantiatedParticles = engine::Instantiate(*particles, m_particlesParent.get());
}

void HubSpotlightUIWeapon::TriggerAnimation(std::string id)
{
    if (m_assetAnimator)
        m_assetAnimator->SetTrigger(id);
}

#pragma once

#include "screens/hub/HubSpotlightUI.h"

#include <vector>

namespace engine
{
class Animator;
class Material;
} // namespace engine
struct Hub3DObjectTemplate;
class WeaponLocatorListData;

/// A spotlight that shows a weapon or a companion through a camera of its own.
class HubSpotlightUIWeapon : public HubSpotlightUI
{
    ENGINE_TYPE(HubSpotlightUIWeapon, HubSpotlightUI)

public:
    bool Initalise(HubUITemplate& spotlight, engine::Camera* camera) override;
    /// Of the model's animator.
    void TriggerAnimation(std::string id) override;

private:
    void PlaceModel(const engine::SceneObject& model, const std::string& locator);
    void SetUpLighting(Hub3DObjectTemplate& spotlight) const;
    void ShowBackground(Hub3DObjectTemplate& spotlight) const;
    void AddParticles(Hub3DObjectTemplate& spotlight);

    static constexpr int m_weaponRenderLayer = 29;

    engine::Ref<engine::SceneObject> m_weaponLocator;
    engine::Ref<engine::SceneObject> m_lightingParent;
    engine::Ref<engine::SceneObject> m_defaultLighting;
    engine::Ref<WeaponLocatorListData> m_weaponLocators;
    engine::Ref<engine::Animator> m_animator;
    std::vector<engine::Ref<engine::Material>> m_cameraBackgroundMaterials;
    engine::Ref<engine::SceneObject> m_particlesParent;

    engine::Ref<engine::SceneObject> m_instantiatedWeapon;
    engine::Ref<engine::SceneObject> m_instantiatedParticles;
    engine::Ref<engine::Animator> m_assetAnimator;
};

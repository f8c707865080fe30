#pragma once

#include "graphics/camera/GhostGlow.h"

#include <string_view>

namespace engine
{
class Camera;
class SceneObject;
} // namespace engine
class CompanionDefinition;
class WeaponDefinition;

/// The model of what a day lends, in front of a camera of its own.
class DailyModeModelScene
{
    ENGINE_RECORD(DailyModeModelScene)

public:
    void RefreshModel(const WeaponDefinition& weapon);
    void RefreshModel(const CompanionDefinition& companion);
    void RefreshModelWithCrate();

    engine::Camera* Camera() const { return m_camera.get(); }
    void SetCameraActive(bool active) const;
    void SetWeaponModelActive(bool active) const;

private:
    void Show(const engine::SceneObject* model, std::string_view locator);
    engine::SceneObject& LocatorFor(std::string_view name) const;

    engine::Ref<engine::SceneObject> m_weaponLocators; // of places that are named after weapons
    engine::Ref<engine::SceneObject> m_companionLocators;
    engine::Ref<engine::Camera> m_camera;
    bool m_maintainWeaponsTransforms = false;
    GhostGlowEnabler m_ghostGlowEnabler;
    engine::Ref<engine::SceneObject> m_cratePrefab;

    engine::Ref<engine::SceneObject> m_model;
};

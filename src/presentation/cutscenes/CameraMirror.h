#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Camera;
class Light;
} // namespace engine
class WeaponBehaviour;

/// Puts the player's eyes where the locator with its tag is, once everything has moved. Whoever takes the player out of
/// their own head gives it the tag of another.
class CameraMirror : public engine::Component
{
    ENGINE_TYPE(CameraMirror, engine::Component)

public:
    const std::string& LocatorTag() const { return m_locatorTag; }
    void SetLocatorTag(std::string_view tag) { m_locatorTag = tag; }
    bool RotateBy180() const { return m_rotateBy180; }
    void SetRotateBy180(bool rotate) { m_rotateBy180 = rotate; }

    /// Now, not only once everything has moved.
    void ApplyPose();

protected:
    void OnStart() override;
    void OnLateUpdate() override { ApplyPose(); }
    void OnDisable() override;

private:
    /// With the torch in them, which would shine wherever the eyes are.
    void ShowHands(bool show);
    void OnWeaponEquip(WeaponBehaviour*, engine::SceneObject* model);
    void PutOutTorches(const engine::SceneObject& holder);

    engine::Ref<engine::Camera> m_hands; // sees what the player holds, and nothing once the eyes are elsewhere
    bool m_areHandsHidden = false;
    std::vector<engine::Ref<engine::Light>> m_darkTorches; // to be lit again with the hands
    std::string m_locatorTag = "LocatorCameraAttach";
    bool m_rotateBy180 = true; // locators of people look back at them
};

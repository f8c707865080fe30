#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "ui/UIPopup.h"

class ArmoryWeaponModelView;
class OnscreenJoystick;

/// The weapon of the details page from close by. It turns by itself until the player takes it in hand.
class ArmoryWeaponZoomScreen : public UIPopup
{
    ENGINE_TYPE(ArmoryWeaponZoomScreen, UIPopup)

public:
    void DoSocialShare();

    void OnPopupEnter() override;
    void OnFocusLost() override;
    void OnFocusRegained() override;

protected:
    void OnUpdate() override;

private:
    engine::Ref<OnscreenJoystick> m_joystick;
    engine::Ref<engine::Graphic> m_weaponNameText;
    engine::Ref<engine::Graphic> m_levelText;
    engine::Ref<engine::Graphic> m_zombiesSlainText;
    engine::Ref<engine::SpriteImage> m_manufacturerLogo;
    engine::Ref<engine::SceneObject> m_levelTitle;
    engine::Ref<engine::SceneObject> m_shareButton;
    engine::Ref<engine::SceneObject> m_statsSection;
    float m_maxDegreeRotatePerSecond = 45.0f;
    float m_autoRotateSpeed = 0.0f; // degrees a second
    float m_rotationVelocity = 10.0f;
    bool m_autoRotationActive = false;
    engine::Ref<ArmoryWeaponModelView> m_armoryView;
};

#pragma once

#include "engine/animation/Animator.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "screens/armory/SharePopup.h"
#include "ui/UIPopup.h"

#include <string>

class WeaponAbilityComponent;
class WeaponDefinition;

/// Celebrates the selected weapon, which the player has just built. Nothing else of the menus shows meanwhile.
class WeaponBuildSequencePopup : public UIPopup
{
    ENGINE_TYPE(WeaponBuildSequencePopup, UIPopup)

public:
    engine::Animator* Animator() const { return m_animator.get(); }
    void ShareOnClick();
    void ReEnableButtons();

    void OnPopupEnter() override;
    void OnFocusLost() override;
    void OnFocusRegained() override;
    void OnOutroAnimStarted() override { m_modelCamera->SetEnabled(false); }
    void OnPopupExit() override;

private:
    void InvokeShowGun();
    void PlayImpactAudio();
    void PlaySpinAudio();

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SceneObject> m_weaponParent;
    engine::Ref<engine::Camera> m_modelCamera;
    engine::Ref<engine::Graphic> m_weaponNameText;
    engine::Ref<engine::Graphic> m_buildString;
    engine::Ref<engine::SpriteImage> m_manufacturerLogo;
    engine::Ref<WeaponAbilityComponent> m_ability;
    engine::Ref<engine::Canvas> m_canvas;
    engine::Ref<engine::Button> m_closeButton;
    engine::Ref<engine::Button> m_shareButton;
    engine::Ref<engine::SceneObject> m_buildWeaponModel;
};

/// On what is built: lets its clip move the popup and the weapon.
class WeaponBuildAnimationEvents : public engine::Component
{
    ENGINE_TYPE(WeaponBuildAnimationEvents, engine::Component)

public:
    void SetTriggerOnUI(std::string trigger);
    void SetTriggerOnWeapon(std::string trigger);

private:
    engine::Ref<engine::Animator> m_weaponAnimator;
};

/// A card of a weapon, to show to others.
class WeaponSharePopup : public SharePopup
{
    ENGINE_TYPE(WeaponSharePopup, SharePopup)

public:
    static inline const char* OpenedBy = nullptr; // each way here has a trigger of its own
    static inline bool IsDetails = false;         // else it was just built
    /// False, IsDetails, and the weapon's index.
    static inline engine::Event<bool, bool, int> OnWeaponShare;

    /// Of the selected weapon.
    static void SetContents(bool isDetails);
    void Share();

    void OnPopupEnter() override;
    void OnOutroAnimStarted() override { engine::Destroy(m_weaponModel.get()); }

private:
    void InitWeaponInfo() const;
    void InitWeaponModel();

    // All but the locator are optional.
    engine::Ref<engine::Graphic> m_weaponNameText;
    engine::Ref<engine::Graphic> m_levelText;
    engine::Ref<engine::Graphic> m_zombiesSlainText;
    engine::Ref<engine::Graphic> m_zombiesSlainDesc;
    engine::Ref<engine::Graphic> m_permanentAmmoNameText;
    engine::Ref<engine::SceneObject> m_zombiesSlainParent;
    engine::Ref<engine::SceneObject> m_googleButton;
    engine::Ref<engine::SceneObject> m_appleButton;
    engine::Ref<engine::SceneObject> m_permanentAmmoNode;
    engine::Ref<engine::SpriteImage> m_logo;
    engine::Ref<engine::SpriteImage> m_permanentAmmoImage;
    engine::Ref<engine::SceneObject> m_weaponLocator; // a child named like a weapon is the place for that one
    engine::Ref<WeaponDefinition> m_weaponDefinition;
    engine::Ref<engine::SceneObject> m_weaponModel;
};

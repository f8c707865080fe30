#pragma once

#include "content/companions/CompanionDefinition.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponDefinition.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/Slider.h"
#include "engine/objects/Component.h"
#include "screens/armory/stats/InformationComposite.h"
#include "text/ILanguageChangedHandler.h"

#include <vector>

class BlueprintIconUI;
class ProgressionCondition;

/// A card of the armory's lists.
class ArmoryItemUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(ArmoryItemUI, engine::Component)

public:
    /// From the profile. A card that stands for nothing yet stays as it is.
    virtual void RefreshUI() {}

protected:
    void OnEnable() override { RefreshUI(); }
};

/// A weapon: locked, waiting to be built, or on its way to the next level.
class ArmoryWeaponItemUI : public ArmoryItemUI
{
    ENGINE_TYPE(ArmoryWeaponItemUI, ArmoryItemUI)

public:
    void Init(WeaponDefinition& weaponDefinition);
    void RefreshUI() override;
    void ButtonOnClick();
    WeaponDefinition* Weapon() const { return m_weaponDefinition.get(); }

    bool DisplayNUFHighligh = false; // the tutorial points at it, from the next refresh on

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    /// What the skins' badge shows; the higher wins.
    enum class SkinBadge
    {
        None,
        Grey,
        GreyShine, // one can be taken
        Gold,      // and the player has not seen that
        GoldNew,
    };

    void ShowLevel(int level, bool isMelee) const;
    void ShowPictures() const;
    void ShowProgress(int level) const;
    SkinBadge SkinsBadge(int level) const;
    void EndInstant();

    engine::Ref<engine::Graphic> m_weaponNameText;
    engine::Ref<engine::Graphic> m_weaponLevel;
    engine::Ref<engine::Graphic> m_partsNeededText;
    engine::Ref<engine::Graphic> m_weaponUnlockLevelText;    // optional
    engine::Ref<engine::Graphic> m_weaponBuildableLevelText; // optional
    engine::Ref<engine::SpriteImage> m_weaponImage;
    engine::Ref<engine::SpriteImage> m_backgroundImage;
    engine::Ref<engine::SpriteImage> m_manufacturerLogo;
    engine::Ref<engine::Slider> m_partsNeededBar;
    engine::Ref<engine::SceneObject> m_partsNeededBarParent;
    engine::Ref<engine::SceneObject> m_partsTextParent;
    engine::Ref<engine::SceneObject> m_notification;
    engine::Ref<engine::SceneObject> m_readyToBuildCTANode;
    engine::Ref<BlueprintIconUI> m_blueprintNeededIcon;
    engine::Ref<engine::SceneObject> m_loadingSpinner; // optional
    engine::Ref<engine::Animator> m_itemAnimator;
    engine::Ref<engine::Animator> m_skinBadgeAnimator;              // optional
    engine::Ref<WeaponInformationComposite> m_informationComposite; // optional
    engine::Ref<WeaponDefinition> m_weaponDefinition;
};

/// A companion, and how far it is to its next level.
class ArmoryCompanionItemUI : public ArmoryItemUI, public ILanguageChangedHandler
{
    ENGINE_TYPE(ArmoryCompanionItemUI, ArmoryItemUI)

public:
    void Init(CompanionDefinition& companion);
    void RefreshUI() override;
    void ButtonOnClick();
    void OnLanguageChanged() override;
    CompanionDefinition* Companion() const { return m_companionDefinition.get(); }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetProgressBar(float progress) const;
    void ShowLocked() const;

    engine::Ref<engine::Graphic> m_companionNameText;
    engine::Ref<engine::Graphic> m_companionLevelText;
    engine::Ref<engine::Graphic> m_treatsNeededText;
    engine::Ref<engine::SpriteImage> m_companionImage;
    std::vector<engine::Ref<engine::Slider>> m_treatsNeededSliders;
    engine::Ref<engine::SceneObject> m_effectsBar;  // optional
    engine::Ref<engine::SceneObject> m_handleFlare; // optional
    engine::Ref<engine::SceneObject> m_maxSparks;   // optional
    engine::Ref<engine::SceneObject> m_treatsNeededBarParent;
    engine::Ref<engine::SceneObject> m_treatsTextParent;
    engine::Ref<engine::SceneObject> m_notification;
    engine::Ref<engine::SceneObject> m_readyToAdoptCTANode;
    engine::Ref<engine::Animator> m_itemAnimator;
    engine::Ref<CompanionInformationComposite> m_informationComposite;
    engine::Ref<CompanionDefinition> m_companionDefinition;
};

/// A special ammunition for one class of weapons.
class ArmoryWeaponPerkItemUI : public ArmoryItemUI
{
    ENGINE_TYPE(ArmoryWeaponPerkItemUI, ArmoryItemUI)

public:
    void Init(AmmoType ammoType, WeaponClass weaponClass, const ProgressionCondition& unlockCondition);
    void RefreshUI() override;

private:
    engine::Ref<engine::Graphic> m_perkNameText;
    engine::Ref<engine::Graphic> m_perkDescriptionText;
    engine::Ref<engine::SpriteImage> m_perkImage;
    engine::Ref<engine::Graphic> m_unlockText; // what it takes
    engine::Ref<engine::Animator> m_itemAnimator;
    AmmoType m_ammoType = AmmoType::STANDARD;
    WeaponClass m_weaponClass = WeaponClass::NONE;
    const ProgressionCondition* m_unlockCondition = nullptr; // kept by the crates' definitions
};

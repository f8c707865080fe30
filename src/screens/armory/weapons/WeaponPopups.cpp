/*
 * Runs the popup that presents a newly built weapon and the card that shares a weapon. The build
 * popup hides other camera layers, places the model and keeps its buttons locked until an
 * animation event frees them; WeaponBuildAnimationEvents passes triggers from the model to the
 * popup's animator or the weapon's own. The share card gets its input through static fields and a
 * profile value, which SetContents must write before the card enters. Both popups create their
 * model on entry and destroy it when they leave.
 */
#include "screens/armory/weapons/WeaponPopups.h"

#include "content/Definitions.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/stats/InformationViews.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/UICamera.h"
#include "ui/UIManager.h"
#include "ui/popups/OpenPopup.h"
#include "weapons/WeaponQueries.h"
#include "weapons/models/WeaponBuildAnimEvents.h"

#include <string>

using LocaliseTextExtensions::SetText;

using ArmoryParts::Show;

namespace
{

// Seconds into the build
constexpr float DailyWeaponShows = 0.2f;
// Both sounds are timed from the popup's entry and not by the clip, so a change to the clip's
// timing needs a change here too.
constexpr float WeaponLands = 2.33f;
constexpr float WeaponSpins = 5.16f;

} // namespace

void WeaponBuildSequencePopup::Describe(engine::TypeBuilder<WeaponBuildSequencePopup>& type)
{
    type.Method("ShareOnClick", &WeaponBuildSequencePopup::ShareOnClick)
        .Method("ReEnableButtons", &WeaponBuildSequencePopup::ReEnableButtons)
        .Field("m_animator", &WeaponBuildSequencePopup::m_animator)
        .Field("m_weaponParent", &WeaponBuildSequencePopup::m_weaponParent)
        .Field("m_modelCamera", &WeaponBuildSequencePopup::m_modelCamera)
        .Field("m_weaponNameText", &WeaponBuildSequencePopup::m_weaponNameText)
        .Field("m_buildString", &WeaponBuildSequencePopup::m_buildString)
        .Field("m_manufacturerLogo", &WeaponBuildSequencePopup::m_manufacturerLogo)
        .Field("m_ability", &WeaponBuildSequencePopup::m_ability)
        .Field("m_canvas", &WeaponBuildSequencePopup::m_canvas)
        .Field("m_closeButton", &WeaponBuildSequencePopup::m_closeButton)
        .Field("m_shareButton", &WeaponBuildSequencePopup::m_shareButton);
}

void WeaponBuildSequencePopup::OnPopupEnter()
{
    // OnPopupExit resets the camera's layers, which brings these back.
    for (const char* layer : {"UI", "Popups", "Gib", "3DUI"})
        GameContext::Instance()->UIManager->UICameraComponent()->HideLayer(layer);
    const WeaponDefinition& weapon = ArmoryParts::SelectedWeapon();
    SetText(m_weaponNameText, ArmoryParts::TitleKey(weapon));
    SetText(m_buildString, "WEAPON_NEW_WEAPON_UNLOCKED",
            {Localisation::Translate(ArmoryParts::ClassKey(weapon.m_class))});
    ArmoryParts::ShowLogo(weapon, m_manufacturerLogo.get());
    m_ability->Show(weapon);
    // Both buttons stay locked until ReEnableButtons runs, either through the event subscribed to
    // below or directly when there's no model.
    m_closeButton->SetInteractable(false);
    m_shareButton->SetInteractable(false);
    WeaponBuildAnimEvents::ReEnableButtons.Add(this, &WeaponBuildSequencePopup::ReEnableButtons);
    // Scheduled before the model is looked up, so the sounds play even for a weapon that has none.
    CallLater(&WeaponBuildSequencePopup::PlayImpactAudio, WeaponLands);
    CallLater(&WeaponBuildSequencePopup::PlaySpinAudio, WeaponSpins);

    const WeaponSprites* sprites = Utils::GetWeaponSpritesDefinition().FindByName(weapon.Name());
    const engine::SceneObject* model = sprites ? sprites->BuildModel() : nullptr;
    // Without a model no clip could raise the event, and the player would be stuck behind locked
    // buttons.
    if (!model) // there is no clip to wait for
        return ReEnableButtons();
    m_modelCamera->SetEnabled(true);
    m_buildWeaponModel = engine::Instantiate(*model, m_weaponParent.get());
    // A daily weapon is created hidden and shown after 0.2 seconds by InvokeShowGun.
    if (weapon.m_weaponSource == ContentSource::DailyCarnage)
    {
        m_buildWeaponModel->SetActive(false);
        CallLater(&WeaponBuildSequencePopup::InvokeShowGun, DailyWeaponShows);
    }
}

void WeaponBuildSequencePopup::OnPopupExit()
{
    // Drops the delayed calls that are still due. Otherwise a popup closed after 3 seconds would
    // still play the spin sound at 5.16.
    CancelCalls();
    // Must name the same object and method as the Add in OnPopupEnter, or the event would keep a
    // pointer to this popup.
    WeaponBuildAnimEvents::ReEnableButtons.Remove(this, &WeaponBuildSequencePopup::ReEnableButtons);
    GameContext::Instance()->UIManager->UICameraComponent()->ResetCameraLayers();
    engine::Destroy(m_buildWeaponModel.get());
}

void WeaponBuildSequencePopup::OnFocusLost()
{
    // The canvas and the model's camera are separate, so both have to be switched or one would go
    // on drawing beneath the popup that took the focus.
    m_canvas->SetEnabled(false);
    m_modelCamera->SetEnabled(false);
}

void WeaponBuildSequencePopup::OnFocusRegained()
{
    m_canvas->SetEnabled(true);
    m_modelCamera->SetEnabled(true);
}

void WeaponBuildSequencePopup::ShareOnClick()
{
    // Ignores a press while another popup lies above, so a quick second press can't open the share
    // card twice.
    if (!ArmoryParts::IsOnTop(*this))
        return;
    Popups::Open<WeaponSharePopup>(false);
}

void WeaponBuildSequencePopup::ReEnableButtons()
{
    m_closeButton->SetInteractable(true);
    m_shareButton->SetInteractable(true);
}

void WeaponBuildSequencePopup::InvokeShowGun()
{
    Show(m_buildWeaponModel, true);
}

void WeaponBuildSequencePopup::PlayImpactAudio()
{
    Audio::PlaySoundEvent(Audio::WeaponBuildImpact);
    // The weapon is looked up when the sound is due, not kept from entry, so the selection must
    // not change in between.
    Audio::PlayWeaponSelect(ArmoryParts::SelectedWeapon());
}

void WeaponBuildSequencePopup::PlaySpinAudio()
{
    Audio::PlaySoundEvent(Audio::WeaponBuildSpin);
}

void WeaponBuildAnimationEvents::Describe(engine::TypeBuilder<WeaponBuildAnimationEvents>& type)
{
    type.Method("SetTriggerOnUI", &WeaponBuildAnimationEvents::SetTriggerOnUI)
        .Method("SetTriggerOnWeapon", &WeaponBuildAnimationEvents::SetTriggerOnWeapon)
        .Field("m_weaponAnimator", &WeaponBuildAnimationEvents::m_weaponAnimator);
}

void WeaponBuildAnimationEvents::SetTriggerOnUI(std::string trigger)
{
    // Finds the popup by walking up the hierarchy, which relies on the model being placed below
    // it. Under any other parent the trigger is dropped.
    if (const auto* popup = GetComponentInParents<WeaponBuildSequencePopup>())
        popup->Animator()->SetTrigger(trigger);
}

void WeaponBuildAnimationEvents::SetTriggerOnWeapon(std::string trigger)
{
    if (m_weaponAnimator)
        m_weaponAnimator->SetTrigger(trigger);
}

void WeaponSharePopup::Describe(engine::TypeBuilder<WeaponSharePopup>& type)
{
    type.Method("Share", &WeaponSharePopup::Share)
        .Field("m_weaponNameText", &WeaponSharePopup::m_weaponNameText)
        .Field("m_levelText", &WeaponSharePopup::m_levelText)
        .Field("m_zombiesSlainText", &WeaponSharePopup::m_zombiesSlainText)
        .Field("m_zombiesSlainDesc", &WeaponSharePopup::m_zombiesSlainDesc)
        .Field("m_permanentAmmoNameText", &WeaponSharePopup::m_permanentAmmoNameText)
        .Field("m_zombiesSlainParent", &WeaponSharePopup::m_zombiesSlainParent)
        .Field("m_googleButton", &WeaponSharePopup::m_googleButton)
        .Field("m_appleButton", &WeaponSharePopup::m_appleButton)
        .Field("m_permanentAmmoNode", &WeaponSharePopup::m_permanentAmmoNode)
        .Field("m_logo", &WeaponSharePopup::m_logo)
        .Field("m_permanentAmmoImage", &WeaponSharePopup::m_permanentAmmoImage)
        .Field("m_weaponLocator", &WeaponSharePopup::m_weaponLocator);
}

// Hands the card its input ahead of its entry. The weapon travels as an index in the profile, and
// OnPopupEnter reads it back under the same key.
void WeaponSharePopup::SetContents(bool isDetails)
{
    IsDetails = isDetails;
    OpenedBy = isDetails ? "LaunchWeaponSharePopup" : "BuildWeaponToShareWeaponPopup";
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::UISharingWeaponID,
                                                     ArmoryParts::SelectedWeapon().m_weaponIndex);
}

void WeaponSharePopup::OnPopupEnter()
{
    // Has to be set first, as both Init methods and Share dereference it.
    m_weaponDefinition = &ArmoryParts::WeaponUnder(ProfileKeys::UISharingWeaponID);
    Show(m_appleButton, false);
    Show(m_googleButton, true);
    InitWeaponInfo();
    InitWeaponModel();
}

void WeaponSharePopup::InitWeaponInfo() const
{
    const WeaponDefinition& weapon = *m_weaponDefinition;
    SetText(m_weaponNameText, ArmoryParts::TitleKey(weapon));
    SetText(m_levelText, "WEAPON_LEVEL_NUM", {Utils::GetWeaponCurrentPower(weapon, false)});
    ArmoryParts::ShowLogo(weapon, m_logo.get());
    // Only a card opened from the details shows the kills. The texts below are filled in either
    // case.
    Show(m_zombiesSlainParent, IsDetails);
    SetText(m_zombiesSlainText, ArmoryParts::Thousands(ArmoryParts::KillsWith(weapon)));
    SetText(m_zombiesSlainDesc, weapon.m_class == WeaponClass::WRAITHBANE ? "ENEMIES_SLAIN" : "ZOMBIES_SLAIN");
    // STANDARD stands for no permanent special ammo, so the node is hidden and its name and
    // picture are left unfilled.
    const bool hasAmmo = weapon.m_permanentSpecialAmmo != AmmoType::STANDARD;
    Show(m_permanentAmmoNode, hasAmmo);
    if (hasAmmo && m_permanentAmmoImage)
        ArmoryParts::ShowPermanentAmmo(weapon, m_permanentAmmoNameText, *m_permanentAmmoImage);
}

void WeaponSharePopup::InitWeaponModel()
{
    // Comes before the load, so that a failure below can't leave the previous weapon on the card.
    engine::Destroy(m_weaponModel.get());
    const std::string& name = m_weaponDefinition->Name();
    std::string path = m_weaponDefinition->UIPrefabPath();
    // Keeps the folder of the UI prefab and puts the weapon's name in place of the file:
    // "A/B/Gun_UI" with the name "Gun" gives "A/B/Gun". Without a slash, rfind returns npos,
    // adding 1 wraps it to 0, and the path is the name alone.
    path = path.substr(0, path.rfind('/') + 1) + name;
    const auto* model = AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>(path);
    if (!model)
        return engine::Log::Error("WeaponSharePopup: " + name + " has no model at " + path);

    // The locator itself is the fallback when no child bears the weapon's name. The loop also
    // turns off the other children, which may be on from an earlier weapon.
    engine::SceneObject* locator = m_weaponLocator.get();
    for (engine::SceneObject* child : m_weaponLocator->Children())
    {
        child->SetActive(child->Name() == name);
        if (child->Name() == name)
            locator = child;
    }
    m_weaponModel = engine::Instantiate(*model, locator);
    // Clears the prefab's own position, rotation and scale. This must precede the skin's offset,
    // which it would otherwise wipe out.
    m_weaponModel->Transform().SetLocal({}, {}, engine::Vector3::One());

    const auto* details = ArmoryWeaponDetailsScreen::Loaded();
    const bool isOnShow = details && details->GetObject()->ActiveInHierarchy();
    // While the details screen is on show, its selected skin counts, even if the weapon wears
    // another. Otherwise it's the one worn. A null skin leaves the model undressed and without an
    // offset.
    if (const WeaponSkinData* skin = isOnShow ? details->SelectedSkin() : m_weaponDefinition->CurrentSkin())
    {
        skin->m_uiOffset.ApplyOffset(m_weaponModel->Transform(), WeaponUIOffsets::Screen::Share);
        ArmoryParts::Dress(*m_weaponModel, skin);
    }
    if (auto* animator = m_weaponModel->GetComponentInChildren<engine::Animator>())
        animator->SetTrigger("ShareScreen");
}

void WeaponSharePopup::Share()
{
    const std::string title = Utils::GetWeaponTitle(m_weaponDefinition->m_weaponIndex);
    // The number is fixed at 1, so each of the two formats yields a single key.
    const std::string key = StringUtils::Format(
        IsDetails ? Constants::WeaponShareDetailsStringKeyFormat : Constants::WeaponShareBuildStringKeyFormat, 1);
    const std::string text = Localisation::TranslateWithParameter(
        key, title, ArmoryParts::Thousands(ArmoryParts::KillsWith(*m_weaponDefinition)));
    ShareCard(text, title + (IsDetails ? " details" : " build"));
    // Raised whatever comes of ShareCard, since no result is looked at here.
    OnWeaponShare.Raise(false, IsDetails, m_weaponDefinition->m_weaponIndex);
}

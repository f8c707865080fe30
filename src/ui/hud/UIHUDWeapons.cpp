#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "content/weapons/WeaponFireModeUIDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "profile/SpecialAmmoHelpers.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/AmmoCountUI.h"
#include "ui/hud/weapons/GrenadeUIIcons.h"
#include "ui/hud/weapons/UIHUDBulletBar.h"
#include "utils/collections/ListUtils.h"
#include "utils/scene/AnimatorExtensions.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponentContinuous.h"

#include <algorithm>
#include <cmath>
#include <limits>

using engine::SpriteImage;

namespace
{

constexpr float MountedGunWarning = 0.3f; // share of its time

void SetSprites(const UIHUD::Refs<SpriteImage>& images, const engine::Sprite* sprite)
{
    for (const auto& image : images)
        image->SetSprite(sprite);
}

/// None hides it.
void ShowIcon(SpriteImage& icon, const engine::Sprite* sprite)
{
    icon.GetObject()->SetActive(sprite != nullptr);
    icon.SetSprite(sprite);
}

} // namespace

void UIHUD::StartWeaponPanel()
{
    m_weaponsPanel->SetActive(false);
    m_meleeWeaponPanel->SetActive(false);
    SetGrenades(m_numGrenades);
    if (!m_mountedGunTimer)
        return;
    SetMountedGunTimer(-1.0f, false);
    m_mountedGunTimerColour = m_mountedGunTimer->GetColour();
}

// Which weapons there are

void UIHUD::SetEquippedWeapons(const WeaponDefinition* primaryWeaponDefinition,
                               const WeaponLevelDefinition* primaryWeapon,
                               const WeaponDefinition* secondaryWeaponDefinition,
                               const WeaponLevelDefinition* secondaryWeapon)
{
    m_secondaryWeaponPanel->SetActive(secondaryWeaponDefinition != nullptr);
    SetSprites(m_primaryWeaponImages, HUDSprite(primaryWeaponDefinition));
    SetSprites(m_secondaryWeaponImages, HUDSprite(secondaryWeaponDefinition));
    for (const auto& heat : {m_primaryOverheatImage, m_secondaryOverheatImage}) // of the weapons before
    {
        heat->SetSprite(nullptr);
        heat->SetEnabled(false);
    }

    ListUtils::SetActive(m_currentBulletBars, false);
    m_currentBulletBars = {ChooseBulletBar(m_primaryBulletBars, primaryWeaponDefinition),
                           ChooseBulletBar(m_secondaryBulletBars, secondaryWeaponDefinition)};
    m_currentBulletBars[0]->Init(primaryWeaponDefinition, primaryWeapon, m_usedBulletColor);
    m_currentBulletBars[1]->Init(secondaryWeaponDefinition, secondaryWeapon, m_usedBulletColor);

    m_ammoText[0]->Init(true);
    if (secondaryWeapon)
        m_ammoText[1]->Init(false);
}

const engine::Sprite* UIHUD::HUDSprite(const WeaponDefinition* weapon) const
{
    const WeaponSprites* sprites = weapon ? m_weaponSprites->FindByName(weapon->Name()) : nullptr;
    return sprites ? sprites->HUDSprite() : nullptr;
}

UIHUDBulletBar* UIHUD::ChooseBulletBar(const Refs<UIHUDBulletBar>& candidates, const WeaponDefinition* weapon) const
{
    if (!weapon)
        return candidates.front().get();
    const auto found =
        std::ranges::find_if(candidates, [&](const auto& bar) { return bar->Name() == weapon->m_bulletBarName; });
    if (found != candidates.end())
        return found->get();
    engine::Log::Warning("The display of the run has no \"" + weapon->m_bulletBarName + "\", which " + weapon->Name() +
                         " asks for; it gets \"" + candidates.front()->Name() + "\".");
    return candidates.front().get();
}

void UIHUD::SetEquippedWeaponIndex(int newWeaponListIndex)
{
    m_currentWeapon = newWeaponListIndex;
    m_weaponSwapAnimator->SetInt("EquippedWeaponIndex", newWeaponListIndex);
}

void UIHUD::OnSwapWeaponStarted(int newWeaponListIndex)
{
    if (newWeaponListIndex == -1)
        return;
    SetEquippedWeaponIndex(newWeaponListIndex);
    for (const auto& animator : m_swapButtonAnimators)
        if (animator->GetObject()->ActiveInHierarchy())
            animator->SetTrigger("Pressed");
}

void UIHUD::ShowEquippedWeapons(bool show)
{
    m_weaponsPanel->SetActive(show);
    if (show)
        ShowMeleeWeapon(false);
}

void UIHUD::ShowMeleeWeapon(bool show)
{
    m_meleeWeaponPanel->SetActive(show);
}

void UIHUD::ShowPickedUpWeaponUI(const WeaponBehaviour& weapon)
{
    ShowEquippedWeapons(false);
    const bool hasBar = weapon.HasComponent<AmmoComponentContinuous>();
    ShowMeleeWeapon(hasBar); // or else the last one's would stay
    if (!hasBar)
        return;
    const engine::Sprite* sprite = HUDSprite(&weapon.Definition());
    m_meleeWeaponImage->SetSprite(sprite);
    m_continuousAmmoBar->SetSprite(sprite);
}

void UIHUD::ShowWeaponSwapButton(bool show)
{
    ListUtils::SetActive(m_swapUI, show);
}

void UIHUD::ShowWeaponAbilityButton(bool show)
{
    for (const FireModeSwitchUI& button : m_weaponAbilityButtons)
        button.Holder()->SetActive(show);
}

// Ammunition

void UIHUD::SetAmmo(int ammoCount, int ammoStored, int, int weaponSlotIndex, bool lowAmmo)
{
    if (weaponSlotIndex < 0)
        return;
    const auto slot = static_cast<size_t>(weaponSlotIndex);
    m_ammoText[slot]->SetAmmoCount(ammoCount, ammoStored, lowAmmo);
    if (!m_currentBulletBars.empty())
        m_currentBulletBars[slot]->Refresh(ammoCount);
}

void UIHUD::SetHybridAmmo(int ammoCount, int ammoStored, int, int weaponSlotIndex, bool lowAmmo, float bulletDepletion)
{
    if (weaponSlotIndex < 0)
        return;
    const auto slot = static_cast<size_t>(weaponSlotIndex);
    const float shown = std::ceil(static_cast<float>(ammoCount) + bulletDepletion);
    m_ammoText[slot]->SetAmmoCount(static_cast<int>(shown), ammoStored, lowAmmo);
    if (!m_currentBulletBars.empty())
        m_currentBulletBars[slot]->Refresh(ammoCount, bulletDepletion);
}

void UIHUD::SetContinuousAmmo(float ammoCount, float maxAmmo)
{
    m_continuousAmmoBar->SetFillAmount(ammoCount / maxAmmo);
}

void UIHUD::OnAmmoCollected(bool primaryWeapon)
{
    m_ammoText[primaryWeapon ? 0 : 1]->OnAmmoCollected();
}

void UIHUD::SetAmmoType(WeaponClass weaponClass, AmmoType ammoType, AmmoType secondaryAmmoType,
                        AmmoType tertiaryAmmoType, int weaponSlotIndex)
{
    if (weaponSlotIndex < 0)
        return;
    const bool hasFirst = ammoType != AmmoType::STANDARD;
    const bool hasSecond = hasFirst && secondaryAmmoType != AmmoType::STANDARD;
    const auto sprite = [weaponClass](bool isThere, AmmoType type) {
        return isThere && type != AmmoType::STANDARD
                   ? SpecialAmmoHelpers::GetSpecialAmmoSprite(weaponClass, type, false, true)
                   : nullptr;
    };
    const auto slot = static_cast<size_t>(weaponSlotIndex);
    const engine::Sprite* first = sprite(hasFirst, ammoType);
    ShowIcon(*m_specialAmmoIcons[slot], first);
    ShowIcon(*m_infiniteAmmoIcons[slot], first);
    ShowIcon(*m_secondarySpecialAmmoIcons[slot], sprite(hasSecond, secondaryAmmoType));
    ShowIcon(*m_tertiarySpecialAmmoIcons[slot], sprite(hasSecond, tertiaryAmmoType));
}

// Heat, and pictures that serve as bars

SpriteImage& UIHUD::WeaponImage(int weaponSlotIndex) const
{
    return *(weaponSlotIndex <= 0 ? m_primaryWeaponImages : m_secondaryWeaponImages).front();
}

void UIHUD::SetOverheatGunSpriteUI(float percentageHeated, bool overHeated, int weaponSlotIndex)
{
    SpriteImage& image = *(weaponSlotIndex == 0 ? m_primaryOverheatImage : m_secondaryOverheatImage);
    if (!image.GetSprite())
    {
        image.SetSprite(WeaponImage(weaponSlotIndex).GetSprite());
        image.SetEnabled(true);
        image.SetKind(SpriteImage::Kind::Filled);
    }
    image.SetFillAmount(percentageHeated);
    image.SetColour({overHeated ? 1.0f : percentageHeated, 0.0f, 0.0f, 1.0f});
}

void UIHUD::ShowWeaponBackground(int weaponSlotIndex, bool show) const
{
    if (weaponSlotIndex < 0)
        return;
    SpriteImage& background = *m_weaponBackgroundImages[static_cast<size_t>(weaponSlotIndex)];
    background.GetObject()->SetActive(show);
    background.SetEnabled(show);
}

void UIHUD::InitWeaponUIAsFillImage(int weaponSlotIndex)
{
    if (weaponSlotIndex < 0)
        return;
    SpriteImage& image = WeaponImage(weaponSlotIndex);
    m_weaponBackgroundImages[static_cast<size_t>(weaponSlotIndex)]->SetSprite(image.GetSprite());
    ShowWeaponBackground(weaponSlotIndex, true);
    image.SetKind(SpriteImage::Kind::Filled);
    image.SetFillAmount(1.0f);
}

void UIHUD::SetWeaponUIFill(float fillValue, int weaponSlotIndex)
{
    WeaponImage(weaponSlotIndex).SetFillAmount(fillValue);
}

void UIHUD::SwapWeaponUIFill(int weaponSlotIndex, bool currentWeapon, float fillValue)
{
    SetWeaponUIFill(fillValue, weaponSlotIndex);
    ShowWeaponBackground(weaponSlotIndex, currentWeapon);
}

// Mounted guns

bool UIHUD::MountedGunActive() const
{
    return m_mountedGunPanel->ActiveInHierarchy();
}

void UIHUD::SetMountedGunTimer(float timePercentageRemaining, bool)
{
    if (!m_mountedGunTimer)
        return;
    m_mountedGunPanel->SetActive(timePercentageRemaining > 0.0f);
    if (timePercentageRemaining > 0.0f)
    {
        const float before = m_mountedGunTimer->FillAmount();
        m_mountedGunTimer->SetFillAmount(timePercentageRemaining);
        if (timePercentageRemaining <= MountedGunWarning && before > MountedGunWarning && !m_mountedGunFlash.Running())
            m_mountedGunFlash = StartRoutine(Flash(m_mountedGunTimer, m_flashColour, m_mountedGunTimerColour));
        ShowMeleeWeapon(false);
    }
    else if (m_mountedGunFlash.Running())
    {
        StopRoutine(m_mountedGunFlash);
        m_mountedGunTimer->SetColour(m_mountedGunTimerColour);
    }
}

// Grenades

void UIHUD::SetGrenades(float grenadesCount)
{
    const float previous = std::exchange(m_numGrenades, grenadesCount);
    if (m_grenadesText.empty())
        return;
    const bool hasAny = grenadesCount > 0.0f;
    const bool isUnlimited = std::isinf(grenadesCount);
    if (!m_attachedGrenadeIconOn)
    {
        m_grenadeIcons->SetGrenadeCount(isUnlimited ? std::numeric_limits<int>::max()
                                                    : static_cast<int>(grenadesCount));
        ExtensionMethods::SetInteger(m_grenadeAnimators, "GrenadeStatus", hasAny);
        if (previous != 0.0f && previous < grenadesCount)
            ExtensionMethods::SetTrigger(m_grenadeAnimators, "GrenadeGain");
    }
    if (!hasAny)
        return;
    const std::string shown = isUnlimited ? "∞" : StringUtils::Format("{0}", grenadesCount);
    for (const auto& text : m_grenadesText)
        text->SetText(shown);
}

void UIHUD::EnableGrenades(bool enable)
{
    ExtensionMethods::SetInteger(m_grenadeAnimators, "GrenadeStatus", enable && m_numGrenades > 0.0f ? 2 : 0);
}

// Ways of firing

void UIHUD::FireModeSwitchUI::Describe(engine::TypeBuilder<FireModeSwitchUI>& type)
{
    type.Field("m_holder", &FireModeSwitchUI::m_holder)
        .Field("m_labelAuto", &FireModeSwitchUI::m_labelAuto)
        .Field("m_labelBurst", &FireModeSwitchUI::m_labelBurst)
        .Field("m_imagePrimary", &FireModeSwitchUI::m_imagePrimary)
        .Field("m_imageAlt", &FireModeSwitchUI::m_imageAlt)
        .Field("m_textPrimary", &FireModeSwitchUI::m_textPrimary)
        .Field("m_textAlt", &FireModeSwitchUI::m_textAlt);
}

void UIHUD::FireModeSwitchUI::Init(const WeaponFireModeUIDefinition* definition)
{
    if (!definition)
        return;
    m_imagePrimary->SetSprite(definition->m_primarySprite.get());
    m_imageAlt->SetSprite(definition->m_alternativeSprite.get());
    LocaliseTextExtensions::SetText(m_textPrimary, definition->m_primaryTextKey);
    LocaliseTextExtensions::SetText(m_textAlt, definition->m_alternativeTextKey);
}

void UIHUD::FireModeSwitchUI::SetState(bool automatic)
{
    if (m_labelAuto)
        m_labelAuto->SetActive(automatic);
    if (m_labelBurst)
        m_labelBurst->SetActive(!automatic);
}

/*
 * Helpers that the armory's pages and cards share: they pick and sort weapons, turn numbers and
 * names into text, and fill labels, icons and models. They keep no state of their own; the
 * selected weapon is read from the profile on each call. Parts that content may leave out are
 * mostly passed as references or pointers that may be null, and are then skipped.
 */
#include "screens/armory/ArmoryParts.h"

#include "base/Sort.h"
#include "content/Definitions.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponAdditionalDetails.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/UIManager.h"
#include "weapons/WeaponQueries.h"
#include "weapons/models/AnimationEventRegistor.h"

#include <cmath>
#include <string>

using LocaliseTextExtensions::SetText;

void ArmoryParts::Show(engine::Ref<engine::SceneObject> part, bool shown)
{
    if (part)
        part->SetActive(shown);
}

void ArmoryParts::Show(const engine::Component* part, bool shown)
{
    if (part)
        part->GetObject()->SetActive(shown);
}

void ArmoryParts::SetLine(engine::Ref<engine::Graphic> label, std::string_view key,
                          const LocaliseText::TextParameters& parameters)
{
    // An empty key switches the label off, and a later call with a key switches it on again, so
    // one label can serve many weapons.
    if (label)
        label->SetEnabled(!key.empty());
    SetText(label, key, parameters);
}

std::string ArmoryParts::Thousands(int number)
{
    return StringUtils::Format("{0:N0}", number);
}

std::string ArmoryParts::StatText(float value)
{
    // Rounding up keeps a small value from reading as zero: 0.2 gives 1, and 1234.1 gives 1235
    // before the separators are added.
    return value <= 0.0f ? "-" : Thousands(static_cast<int>(std::ceil(value)));
}

bool ArmoryParts::IsOnTop(const UIPopup& popup)
{
    // Compares addresses, so another popup of the same type does not count.
    return GameContext::Instance()->UIManager->GetTopMostPopup() == &popup;
}

// The profile may name a weapon that does not exist or has no menu model, so both are tested
// before it is used. The fallback is the first weapon with a model in the default list order. The
// result is a reference, so at least one weapon must have a model.
WeaponDefinition& ArmoryParts::WeaponUnder(std::string_view profileKey)
{
    const auto hasModel = [](const auto& weapon) { return weapon && !weapon->m_uiPrefabName.empty(); };
    WeaponDefinition* named = Utils::GetWeaponDefinition(GameContext::Instance()->PlayerProfile->GetValue(profileKey));
    if (hasModel(named))
        return *named;
    Utils::WeaponList weapons = Utils::GetWeaponList();
    std::erase_if(weapons, std::not_fn(hasModel));
    return *weapons.at(0);
}

WeaponDefinition& ArmoryParts::SelectedWeapon()
{
    return WeaponUnder(ProfileKeys::UIArmorySelectedWeapon);
}

Utils::WeaponList ArmoryParts::WeaponsOfClass(WeaponClass weaponClass)
{
    Utils::WeaponList weapons = Utils::GetWeaponList(
        {.equippableOnly = true, .classRestriction = weaponClass, .order = Utils::WeaponOrder::UnlockChapter});
    // The sort is stable, so weapons that rank equal stay in the order of their unlock chapters.
    SortByPower(weapons);
    return weapons;
}

void ArmoryParts::SortByPower(Utils::WeaponList& weapons)
{
    // The pair compares the offset first, and power only decides between equal offsets: offset 0
    // with power 900 comes before offset 1 with power 100.
    const auto rank = [](const auto& weapon) {
        return std::pair(weapon->m_weaponPowerLevelOffset, Utils::GetWeaponCurrentPower(*weapon, true));
    };
    base::StableSort(weapons, [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
}

int ArmoryParts::KillsWith(const WeaponDefinition& weapon)
{
    return GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::StatZombiesKilledBy(weapon.m_weaponIndex));
}

std::string ArmoryParts::TitleKey(const WeaponDefinition& weapon)
{
    return StringUtils::Format(Constants::WeaponNameKeyFormat, weapon.m_weaponIndex);
}

std::string ArmoryParts::ClassKey(WeaponClass weaponClass)
{
    return "WEAPON_CLASS_" + base::EnumToText(weaponClass);
}

void ArmoryParts::ShowLogo(const WeaponDefinition& weapon, engine::SpriteImage* image)
{
    const WeaponSpriteDefinitions& all = Utils::GetWeaponSpritesDefinition();
    const WeaponSprites* sprites = all.FindByName(weapon.Name());
    // Without an image or an entry for the weapon nothing changes, so a reused image keeps its
    // earlier logo.
    if (!image || !sprites)
        return;
    image->SetSprite(sprites->LogoDetailsSprite());
    image->SetColour(engine::Colour::White()); // not that of the maker before
    // Has to follow the reset to white, which would otherwise wipe out the maker's colour.
    all.OverrideLogoColor(*sprites, *image);
}

void ArmoryParts::ShowPermanentAmmo(const WeaponDefinition& weapon, engine::Ref<engine::Graphic> name,
                                    engine::SpriteImage& icon)
{
    const AmmoType ammo = weapon.m_permanentSpecialAmmo;
    SetText(name, SpecialAmmoHelpers::GetAmmoTypeStringTableKey(ammo));
    icon.SetSprite(SpecialAmmoHelpers::GetSpecialAmmoSprite(weapon.m_class, ammo, true, true));
}

// Additional details win over permanent ammunition when a weapon has both. With neither, only the
// node is hidden; name and icon keep their old content.
void ArmoryParts::ShowAbility(const WeaponDefinition& weapon, engine::Ref<engine::SceneObject> node,
                              engine::Ref<engine::Graphic> name, engine::SpriteImage& icon)
{
    const WeaponAdditionalDetails* details = weapon.m_additionalDetails.get();
    const bool hasAmmo = weapon.m_permanentSpecialAmmo != AmmoType::STANDARD;
    Show(node, details || hasAmmo);
    if (details)
    {
        SetText(name, details->m_abilityStringKey);
        icon.SetSprite(details->m_abilityIcon.get());
    }
    else if (hasAmmo)
        ShowPermanentAmmo(weapon, name, icon);
}

const engine::SceneObject* ArmoryParts::ModelOf(const WeaponDefinition& weapon)
{
    // The order matters: the static model is only tried when the first path loads nothing.
    for (const std::string& path : {weapon.UIPrefabPath(), weapon.UIStaticPrefabPath()})
        if (const auto* model = AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>(path))
            return model;
    return nullptr;
}

void ArmoryParts::Dress(const engine::SceneObject& model, const WeaponSkinData* skin)
{
    // Inactive children are searched too, so a model can be dressed before it is shown.
    auto* events = model.GetComponentInChildren<AnimationEventRegistor>(engine::Inactive::Include);
    if (!events)
        return;
    // Goes back to the base look before the skin's triggers play in their listed order, so that a
    // skin put on earlier does not show through the new one.
    events->PlayEvent("ShowBaseSkin");
    if (skin)
        for (const std::string& trigger : skin->m_triggers)
            if (!trigger.empty())
                events->PlayEvent(trigger);
}

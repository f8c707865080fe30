/*
 * Keeps the chosen ammunition of each weapon in the player profile and answers what a class of
 * weapons can load, what it has unlocked and how that is named and drawn. Two questions stay
 * separate throughout: GetAmmoCount goes by class and kind alone, while IsAmmoUnlocked goes by the
 * progress condition in the gacha definitions. Selections live under one key for the menus and
 * another for a run. Setters write to the profile without flushing it, except ClearEquippedAmmo.
 */
#include "profile/SpecialAmmoHelpers.h"

#include "base/Errors.h"
#include "base/Text.h"
#include "content/GameBalancingManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/economy/GachaDefinitions.h"
#include "content/sprites/WeaponPerkSpritesDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/TextKeys.h"

#include <ranges>

namespace
{

// Runs from EXPLOSIVE up to, but not including, NUM_AMMO, so the special kinds must stay numbered
// without gaps and nothing below EXPLOSIVE is visited.
auto AllSpecialAmmo()
{
    return std::views::iota(static_cast<int>(AmmoType::EXPLOSIVE), static_cast<int>(AmmoType::NUM_AMMO)) |
           std::views::transform([](int ammo) { return static_cast<AmmoType>(ammo); });
}

} // namespace

std::string SpecialAmmoHelpers::GetAmmoSelectionProfileID(int weaponIndex, bool equippedForRun)
{
    return (equippedForRun ? ProfileKeys::RunSpecialAmmoEquipped : ProfileKeys::UISpecialAmmoSelected)(weaponIndex);
}

std::pair<AmmoType, WeaponClass> SpecialAmmoHelpers::ExtractSpecialAmmoDataFromProfileID(std::string_view profileID)
{
    // std::stoi stops at the first character that is no digit. For "3_2" reading from 0 gives 3,
    // and the underscore at 1 makes the second read start at 2, which gives 2. Text without a
    // leading number makes it throw.
    const auto numberAt = [&](size_t start) { return std::stoi(std::string(profileID.substr(start))); };
    return {static_cast<AmmoType>(numberAt(0)), static_cast<WeaponClass>(numberAt(profileID.find('_') + 1))};
}

AmmoType SpecialAmmoHelpers::GetSelectedAmmo(int weaponIndex, bool equippedForRun)
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    return static_cast<AmmoType>(profile.GetValue(GetAmmoSelectionProfileID(weaponIndex, equippedForRun)).ToInt32());
}

void SpecialAmmoHelpers::SetSelectedAmmo(WeaponClass weaponClass, int weaponIndex, AmmoType ammo, bool equippedForRun,
                                         bool ignoreAmmoCount)
{
    // Only the class is checked here, not whether the kind is unlocked. The profile is not
    // flushed, so a caller that needs the choice stored at once must do that.
    if (ignoreAmmoCount || GetAmmoCount(weaponClass, ammo) > 0)
        GameContext::Instance()->PlayerProfile->SetValue(GetAmmoSelectionProfileID(weaponIndex, equippedForRun),
                                                         static_cast<int>(ammo));
}

void SpecialAmmoHelpers::ClearEquippedAmmo(const WeaponDefinition& weapon)
{
    // STANDARD is never the kind that GetAmmoCount refuses, so both writes pass without
    // ignoreAmmoCount. One flush then covers the two.
    for (const bool equippedForRun : {false, true})
        SetSelectedAmmo(weapon.m_class, weapon.m_weaponIndex, AmmoType::STANDARD, equippedForRun);
    GameContext::Instance()->PlayerProfile->Flush();
}

int SpecialAmmoHelpers::GetAmmoCount(WeaponClass weaponClass, AmmoType ammo)
{
    // Each class has exactly one kind it cannot load: SHOTGUN gives 0 for EXPLOSIVE and 1 for
    // EXPLOSIVE_SHOTGUN, and the other classes the reverse.
    const AmmoType foreign = weaponClass == WeaponClass::SHOTGUN ? AmmoType::EXPLOSIVE : AmmoType::EXPLOSIVE_SHOTGUN;
    return ammo == foreign ? 0 : 1;
}

int SpecialAmmoHelpers::GetAmmoCount(WeaponClass weaponClass, int weaponIndex, bool equippedForRun)
{
    // Can be 0 when the selection was forced with ignoreAmmoCount.
    return GetAmmoCount(weaponClass, GetSelectedAmmo(weaponIndex, equippedForRun));
}

int SpecialAmmoHelpers::GetAmmoCountOfType(AmmoType ammo)
{
    int classes = 0;
    // Starts at 1, so the class numbered 0 is not counted.
    for (int number = 1; number < static_cast<int>(WeaponClass::NUM_CLASSES); ++number)
        classes += GetAmmoCount(static_cast<WeaponClass>(number), ammo);
    return classes;
}

int SpecialAmmoHelpers::GetTotalSpecialAmmoCount()
{
    int total = 0;
    for (const AmmoType ammo : AllSpecialAmmo())
        total += GetAmmoCountOfType(ammo);
    return total;
}

const ProgressionCondition* SpecialAmmoHelpers::GetAmmoUnlockCriteria(AmmoType ammo, WeaponClass weaponClass)
{
    // The first row that matches both kind and class decides; later duplicates are not looked at.
    for (const auto& kind : GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions)
        if (kind.m_ammoType == ammo && kind.m_weaponClass == weaponClass)
            return kind.UnlockCriteria();
    return nullptr;
}

bool SpecialAmmoHelpers::IsAmmoUnlocked(AmmoType ammo, WeaponClass weaponClass)
{
    const ProgressionCondition* criteria = GetAmmoUnlockCriteria(ammo, weaponClass);
    // A pair without a row, or a row without a condition, counts as locked rather than as free.
    return criteria && criteria->IsComplete();
}

int SpecialAmmoHelpers::GetNumberOfSpecialAmmoOwned(WeaponClass weaponClass)
{
    int owned = 0;
    for (const AmmoType ammo : AllSpecialAmmo())
        owned += IsAmmoUnlocked(ammo, weaponClass);
    return owned;
}

int SpecialAmmoHelpers::GetTotalNumberOfSpecialAmmoOwned(WeaponClass weaponClass)
{
    int owned = 0;
    for (const AmmoType ammo : AllSpecialAmmo())
        owned += GetAmmoCount(weaponClass, ammo) > 0 && IsAmmoUnlocked(ammo, weaponClass);
    return owned;
}

bool SpecialAmmoHelpers::GetAnySpecialAmmoOwned(WeaponClass weaponClass)
{
    return GetNumberOfSpecialAmmoOwned(weaponClass) > 0;
}

std::string SpecialAmmoHelpers::GetAmmoTypeName(int weaponIndex, bool equippedForRun)
{
    return GetAmmoTypeName(GetSelectedAmmo(weaponIndex, equippedForRun));
}

std::string SpecialAmmoHelpers::GetAmmoTypeName(AmmoType ammo)
{
    return base::Replace(base::EnumToText(ammo), "_", " ");
}

std::string SpecialAmmoHelpers::GetAmmoTypeStringTableKey(AmmoType ammo)
{
    // The key is built from the number of the kind, so renumbering AmmoType would point at other
    // texts.
    return StringUtils::Format(Constants::SpecialAmmoNameKeyFormat, static_cast<int>(ammo));
}

engine::Sprite* SpecialAmmoHelpers::GetSpecialAmmoSprite(WeaponClass weaponClass, AmmoType ammo, bool available,
                                                         bool hud)
{
    // Loaded on first use and shared by later calls. A failed load leaves it empty, so the next
    // call tries again instead of remembering the failure.
    static engine::Ref<WeaponPerkSpritesDefinitions> sprites;
    if (!sprites)
        sprites =
            AssetBundleManager::Instance()->LoadAsset<WeaponPerkSpritesDefinitions>("ui:WeaponPerkSpritesDefinitions");
    if (!sprites)
        throw base::InvalidOperationError("Could not find WeaponPerkSpritesDefinitions");
    // The HUD ignores availability. The menu lookup takes the opposite flag, whether the kind is
    // locked, hence the negation.
    return hud ? sprites->GetHUDSprite(weaponClass, ammo) : sprites->GetMenuSprite(weaponClass, ammo, !available);
}

engine::Sprite* SpecialAmmoHelpers::GetSpecialAmmoSprite(int gachaAmmoIndex, bool available, bool hud)
{
    const auto& kinds = GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions;
    // Checked while still signed, because a negative index would turn into a huge one in the cast
    // to size_t below.
    if (gachaAmmoIndex < 0 || gachaAmmoIndex >= static_cast<int>(kinds.size()))
    {
        engine::Log::Warning("Invalid ammo index");
        return nullptr;
    }
    const GachaAmmoDefinition& kind = kinds[static_cast<size_t>(gachaAmmoIndex)];
    return GetSpecialAmmoSprite(kind.m_weaponClass, kind.m_ammoType, available, hud);
}

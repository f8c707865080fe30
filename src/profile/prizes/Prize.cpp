/*
 * Gives prizes to the player, names them for screens and analytics, and turns them into JSON and
 * back. The type of a prize decides what its other fields mean, so most methods branch on it
 * first. Weapons and companions are written to the profile, flushed and saved to the cloud before
 * an event announces them, while currency and skins go to their own managers. Ammunition kinds are
 * worked out through the conversions in Utils, with two of them held back.
 */
#include "profile/prizes/Prize.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/JsonReads.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "profile/ArmoryEvents.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/prizes/ItemKinds.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "text/Localisation.h"
#include "text/TextKeys.h"
#include "ui/UIManager.h"
#include "utils/Constants.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponQueries.h"

#include <array>

using engine::TypeBuilder;

// Covers the minimum rarity and the tag as well, which ToDictionary leaves out.
void Prize::Describe(TypeBuilder<Prize>& type)
{
    type.Field("m_type", &Prize::m_type)
        .Field("m_quantity", &Prize::m_quantity)
        .Field("m_prizeData", &Prize::m_prizeData)
        .Field("m_weaponClass", &Prize::m_weaponClass)
        .Field("m_minimumWeaponRarity", &Prize::m_minimumWeaponRarity)
        .Field("m_gachaItemTag", &Prize::m_gachaItemTag);
}

namespace
{

/// Both have their kind of prize, but players never get it.
constexpr bool IsWithheld(AmmoType ammo)
{
    // GetSpecialAmmoType reports these two as STANDARD and SetAmmoType ignores them, although the
    // conversion tables know both.
    return ammo == AmmoType::CRITICAL || ammo == AmmoType::MORE_CAPACITY;
}

void AddSkin(int weaponIndex, int skinId)
{
    const WeaponDefinition* weapon = Utils::GetWeaponDefinition(weaponIndex);
    // The weapon, its skins and the skin itself may each be missing; then nothing is added and the
    // error names both numbers.
    const auto* skin = weapon && weapon->m_skinsDefinition ? weapon->m_skinsDefinition->GetSkinById(skinId) : nullptr;
    if (skin)
        GameContext::Instance()->WeaponSkinsManager->AddSkinToOwned(*weapon, *skin);
    else
        engine::Log::Error(
            StringUtils::Format("Failed to find a skin with ID {0} for weapon ID {1}", skinId, weaponIndex));
}

} // namespace

void Prize::AddToProfile(IncrementContext source, const std::vector<std::string>& optionalData) const
{
    const auto game = GameContext::Instance();
    switch (m_type)
    {
    case PrizeType::PremiumCurrency:
        // Only currency passes on the source and the optional data; the other kinds make no use of
        // them.
        game->CurrencyHandler->Increment(CurrencyType::Premium, m_quantity, source, false, optionalData);
        break;
    case PrizeType::Companion:
        AddCompanionToProfile();
        break;
    case PrizeType::Weapon:
        AddWeaponToProfile();
        break;
    case PrizeType::WeaponSkin:
        // For a skin the data is the weapon's index and the quantity the skin's number, not an
        // amount.
        AddSkin(m_prizeData, m_quantity);
        break;
    default:
        break;
    }
}

void Prize::AddCompanionToProfile() const
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const CompanionDefinition* companion = Utils::GetCompanionDefinition(m_prizeData);
    // Without this check a second prize would throw a companion that has been levelled up back to
    // level 0.
    if (!companion || profile.GetCompanionLevel(m_prizeData) >= Constants::CompanionLevelUnlocked)
        return;
    // The values are set before the flush, the cloud save and the event, so that listeners are
    // told only once the profile holds the new level.
    profile.SetValue(ProfileKeys::StatZombiesKilledByCompanion(m_prizeData), 0);
    profile.SetCompanionLevel(m_prizeData, 0, false);
    profile.Flush();
    CloudSaveManager::Save();
    ArmoryEvents::OnCompanionUpgraded.Raise(*companion, 0);
}

void Prize::AddWeaponToProfile() const
{
    const auto game = GameContext::Instance();
    PlayerProfile& profile = *game->PlayerProfile;
    const WeaponDefinition* weapon = Utils::GetWeaponDefinition(m_prizeData);
    // A weapon unlocked by a blueprint has reached this level too, so it is left as it is.
    if (!weapon || Utils::GetWeaponCurrentLevel(m_prizeData, false, profile) >= Constants::WeaponLevelUnlocked)
        return;
    profile.SetValue(ProfileKeys::WeaponLevel(m_prizeData), 0);
    profile.SetValue(ProfileKeys::StatZombiesKilledBy(m_prizeData), 0);
    profile.Flush();
    CloudSaveManager::Save();
    ArmoryEvents::OnWeaponUpgraded.Raise(*weapon, &weapon->GetWeaponLevel(0), 0);
    // There may be no UI manager, and the weapon is given all the same.
    if (game->UIManager)
        game->UIManager->RefreshFrame();
}

void Prize::AddBlueprintToProfile() const
{
    // −1 is the default of m_prizeData, so this catches a prize that was never given a weapon.
    if (m_prizeData < 0)
    {
        engine::Log::Warning("Need to provide a weapon index to unlock a blueprint!");
        return;
    }
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // Only ever raises the level. Unlike AddWeaponToProfile, this neither flushes, saves to the
    // cloud nor raises an event.
    if (Utils::GetWeaponDefinition(m_prizeData) &&
        Utils::GetWeaponCurrentLevel(m_prizeData, false, profile) < Constants::WeaponLevelUnlocked)
        profile.SetValue(ProfileKeys::WeaponLevel(m_prizeData), Constants::WeaponLevelUnlocked);
}

std::string Prize::GetName(int quantity) const
{
    // Has to come before the switch, which has no cases for ammunition. The text key joins the
    // weapon class and the ammunition's own key with an underscore.
    if (IsSpecialAmmo())
        return Localisation::Translate(base::EnumToText(m_weaponClass) + "_" +
                                       SpecialAmmoHelpers::GetAmmoTypeStringTableKey(GetSpecialAmmoType()));
    switch (m_type)
    {
    case PrizeType::SoftCurrency:
        return Localisation::Translate("GENERAL_COINS");
    case PrizeType::PremiumCurrency:
    case PrizeType::CompanionPremiumCurrency:
        return Localisation::Translate(Constants::GeneralGold);
    case PrizeType::CompanionFood:
        return Localisation::Translate("GACHA_COMPANION_FOOD");
    case PrizeType::Grenade:
        // Goes by the quantity passed in, not by m_quantity; 0 and 1 both take the singular.
        return Localisation::Translate(quantity > 1 ? "GRENADES_PLURAL" : "GACHA_GRENADE");
    case PrizeType::Shank:
        return Localisation::Translate(quantity > 1 ? "SHANKS_PLURAL" : "GACHA_SHANK");
    case PrizeType::Companion:
        return Utils::GetCompanionName(m_prizeData);
    case PrizeType::CompanionPart:
        return Localisation::TranslateWithParameter("COMPANION_TREAT_AMOUNT", Utils::GetCompanionName(m_prizeData));
    case PrizeType::WeaponPart:
        return WeaponDefinition::GetTranslatedPartsString(m_prizeData);
    case PrizeType::Blueprint:
    case PrizeType::Weapon:
        return Utils::GetWeaponTitle(m_prizeData);
    case PrizeType::GachaSuper:
        return Localisation::Translate("SUPERLOCKBOX");
    case PrizeType::EventToken:
        return Localisation::Translate("EVENT_TOKENS");
    case PrizeType::WeaponSkin:
        return Localisation::Translate(StringUtils::Format(Constants::WeaponSkinNameKey, m_prizeData, quantity));
    default:
        // Mod points end up here, and so do the two withheld kinds of ammunition.
        return "MISSING TYPE";
    }
}

AmmoType Prize::GetSpecialAmmoType() const
{
    const AmmoType ammo = Utils::ConvertPrizeTypeToAmmoType(m_type);
    return IsWithheld(ammo) ? AmmoType::STANDARD : ammo;
}

void Prize::SetAmmoType(AmmoType ammo)
{
    const PrizeType type = Utils::ConvertAmmoTypeToPrizeType(ammo);
    // Max means that the ammunition has no prize, as with STANDARD.
    if (type != PrizeType::Max && !IsWithheld(ammo))
        m_type = type;
}

WeaponClass Prize::GetWeaponClass() const
{
    using enum WeaponClass;
    static constexpr std::array classes = {ASSAULT_RIFLE, PISTOL, SHOTGUN, SMG, RIFLE, MOUNTED, BOW, WRAITHBANE};
    // Draws anew on each call and does not store the result, so a caller that needs the same class
    // twice has to keep it.
    return m_weaponClass != NONE ? m_weaponClass : ListUtils::RandomItem(classes);
}

GachaItem Prize::GetGachaItem() const
{
    switch (m_type)
    {
    case PrizeType::WeaponPart:
        // Parts carry their rarity into the crate item; the conversion below would make them all
        // WEAPON_PART_ANY.
        return m_minimumWeaponRarity;
    case PrizeType::Blueprint:
        engine::Log::Warning("Cannot give away blueprints in gacha");
        return GachaItem::NOTHING;
    // These need cases of their own because the conversion does find an item for them:
    // SPECIAL_AMMO for the two kinds of ammunition.
    case PrizeType::AmmoCritical:
    case PrizeType::AmmoMoreCapacity:
    case PrizeType::CompanionPremiumCurrency:
        return GachaItem::NOTHING;
    default:
        return Utils::ConvertPrizeTypeToGachaType(m_type);
    }
}

std::string Prize::GetTrackingID() const
{
    if (m_type == PrizeType::Blueprint)
        return {};
    // Stays the name if the weapon or companion is not found: five parts for an unknown weapon
    // give "WeaponPart_5".
    std::string name = base::EnumToText(m_type);
    if (m_type == PrizeType::CompanionPart)
    {
        if (const CompanionDefinition* companion = Utils::GetCompanionDefinition(m_prizeData))
            name = base::EnumToText(companion->m_id);
    }
    else if (m_type == PrizeType::WeaponPart)
    {
        if (const WeaponDefinition* weapon = Utils::GetWeaponDefinition(m_prizeData))
            name = weapon->Name();
    }
    return name + "_" + std::to_string(m_quantity);
}

Brenzo::Core::JsonMap Prize::ToDictionary() const
{
    Brenzo::Core::JsonMap dictionary;
    // Types and classes are stored as numbers, so reordering either enumeration changes what
    // stored prizes mean.
    dictionary.Set("Type", static_cast<int>(m_type));
    dictionary.Set("Quantity", m_quantity);
    dictionary.Set("PrizeData", m_prizeData);
    dictionary.Set("WeaponClass", static_cast<int>(m_weaponClass));
    return dictionary;
}

void Prize::Load(const Brenzo::Core::JsonMap& dictionary)
{
    // A number outside the enumeration leaves the type as it was. WeaponSkin, 24, is the last one
    // accepted; Max, 25, is not.
    if (const int type = ReadInteger(dictionary, "Type", 0); type >= 0 && type < static_cast<int>(PrizeType::Max))
        m_type = static_cast<PrizeType>(type);
    m_quantity = ReadInteger(dictionary, "Quantity", 0);
    m_prizeData = ReadInteger(dictionary, "PrizeData", 0);
    const int weaponClass = ReadInteger(dictionary, "WeaponClass", 0);
    // The same rule as for the type: NUM_CLASSES and beyond, or a negative number, keep the
    // present class.
    if (weaponClass >= 0 && weaponClass < static_cast<int>(WeaponClass::NUM_CLASSES))
        m_weaponClass = static_cast<WeaponClass>(weaponClass);
}

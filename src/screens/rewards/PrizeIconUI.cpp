/*
 * Fills the widgets that present a prize: a single picture, a tile with names, amount and ability,
 * and a panel of weapon or companion figures. The tile copies the prize before anything else,
 * because its helpers for amount, ability and icons read that copy and take no parameter. Its
 * picture comes either from the dynamic icon, where one is assigned, or from a set of separate
 * icons that are switched by prize type. A widget can be given one prize after another, which is
 * why the code hides things as well as showing them.
 */
#include "screens/rewards/PrizeIconUI.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponAdditionalDetails.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/stats/InformationComposite.h"
#include "screens/rewards/RewardParts.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "weapons/WeaponQueries.h"

#include <utility>

using ArmoryParts::Show;
using LocaliseTextExtensions::SetText;

namespace
{

// A palette name that ShowQuantity both paints and compares with, so that it can tell its own gold
// from the colour the text had before.
constexpr std::string_view GoldColour = "PremiumCurrencyText";

// Null for a weapon that is unknown or has no pictures; callers have to test for it.
const engine::Sprite* PartsOf(int weaponIndex)
{
    const WeaponSprites* sprites = RewardParts::SpritesOf(weaponIndex);
    return sprites ? sprites->PartsSprite() : nullptr;
}

// Visibility follows the flag, not the sprite: with shown true and a null sprite, the image
// appears with the picture it already had.
void ShowSprite(const engine::Ref<engine::SpriteImage>& image, bool shown, const engine::Sprite* sprite)
{
    Show(image, shown);
    if (image && sprite)
        image->SetSprite(sprite);
}

} // namespace

void PrizeIconDynamicUI::Describe(engine::TypeBuilder<PrizeIconDynamicUI>& type)
{
    type.Field("m_prizeIconDynamicList", &PrizeIconDynamicUI::m_prizeIconDynamicList)
        .Field("m_image", &PrizeIconDynamicUI::m_image);
}

// What m_prizeData means depends on the type: a companion for companions and treats, a weapon for
// weapons and their parts. It must not be read before the type is known.
void PrizeIconDynamicUI::SetIcon(const Prize& prize) const
{
    // All cases end in one pointer, so that the choice between showing and hiding is made once,
    // below.
    const auto sprite = [&]() -> const engine::Sprite* {
        switch (prize.m_type)
        {
        case PrizeType::Companion:
            return Utils::GetCompanionSprites(prize.m_prizeData).BaseSprite();
        case PrizeType::CompanionPart:
            return Utils::GetCompanionSprites(prize.m_prizeData).TreatSprite();
        case PrizeType::WeaponPart:
            return PartsOf(prize.m_prizeData);
        case PrizeType::Weapon:
        {
            const WeaponSprites* sprites = RewardParts::SpritesOf(prize.m_prizeData);
            return sprites ? sprites->DetailsSprite() : nullptr;
        }
        // The other kinds look the same whatever their data, so the type alone picks the picture.
        // The list is needed only on this path.
        default:
            return m_prizeIconDynamicList->GetSprite(prize.m_type);
        }
    }();
    m_image->SetSprite(sprite);
    // The pointer serves as the flag: a weapon without pictures gives null, and the image is
    // hidden instead of keeping that of the previous prize.
    Show(m_image, sprite);
}

// m_prize and m_previousQuantityColour are not listed, as SetPrize and ShowQuantity fill them
// while the game runs.
void PrizeIconUI::Describe(engine::TypeBuilder<PrizeIconUI>& type)
{
    type.Field("m_prizeIconDynamic", &PrizeIconUI::m_prizeIconDynamic)
        .Field("m_quantityText", &PrizeIconUI::m_quantityText)
        .Field("m_nameText", &PrizeIconUI::m_nameText)
        .Field("m_fullNameText", &PrizeIconUI::m_fullNameText)
        .Field("m_fullDescriptionText", &PrizeIconUI::m_fullDescriptionText)
        .Field("m_weaponClassText", &PrizeIconUI::m_weaponClassText)
        .Field("m_softCurrencyIcon", &PrizeIconUI::m_softCurrencyIcon)
        .Field("m_premiumCurrencyIcon", &PrizeIconUI::m_premiumCurrencyIcon)
        .Field("m_weaponPartIcon", &PrizeIconUI::m_weaponPartIcon)
        .Field("m_weaponPartIconImage", &PrizeIconUI::m_weaponPartIconImage)
        .Field("m_grenadeIcon", &PrizeIconUI::m_grenadeIcon)
        .Field("m_shankIcon", &PrizeIconUI::m_shankIcon)
        .Field("m_eventTokensIcon", &PrizeIconUI::m_eventTokensIcon)
        .Field("m_modPointsIcon", &PrizeIconUI::m_modPointsIcon)
        .Field("m_specialAmmoIcon", &PrizeIconUI::m_specialAmmoIcon)
        .Field("m_companionFood", &PrizeIconUI::m_companionFood)
        .Field("m_companionTreat", &PrizeIconUI::m_companionTreat)
        .Field("m_companionName", &PrizeIconUI::m_companionName)
        .Field("m_descriptionBox", &PrizeIconUI::m_descriptionBox)
        .Field("m_companionSkillTitle", &PrizeIconUI::m_companionSkillTitle)
        .Field("m_companionDescription", &PrizeIconUI::m_companionDescription)
        .Field("m_weaponName", &PrizeIconUI::m_weaponName);
}

// The type is written with a leading :: because inside this class the plain name Prize means the
// accessor.
void PrizeIconUI::SetPrize(const ::Prize& prize)
{
    m_prize = prize;
    const bool isWeaponPart = prize.m_type == PrizeType::WeaponPart;
    const bool isTreat = prize.m_type == PrizeType::CompanionPart;
    Show(m_nameText, true);
    // Parts and treats get only the word for their kind here; which weapon or companion they
    // belong to goes into a text of its own further down. Other prizes are named to suit their
    // quantity.
    SetText(m_nameText, isTreat        ? Localisation::Translate(Constants::GeneralTreats)
                        : isWeaponPart ? Localisation::Translate(Constants::GeneralParts)
                                       : prize.GetName(prize.m_quantity));
    SetText(m_fullNameText, prize.GetName(prize.m_quantity));
    // The number is put in front of the name for one: a quantity of 5 gives "5 " and then the
    // singular name.
    SetText(m_fullDescriptionText, std::to_string(prize.m_quantity) + ' ' + prize.GetName(1));
    // The key is built from the name of the enum value, so renaming a weapon class also changes
    // the key that is looked up. A prize without a class passes an empty key.
    ArmoryParts::SetLine(m_weaponClassText, prize.m_weaponClass == WeaponClass::NONE
                                                ? ""
                                                : "WEAPON_CLASS_" + base::EnumToText(prize.m_weaponClass));
    ShowQuantity();
    ShowDescription();
    Show(m_companionName, isTreat);
    if (isTreat)
        SetText(m_companionName, Utils::GetCompanionBreedName(prize.m_prizeData, true));
    Show(m_weaponName, isWeaponPart);
    if (isWeaponPart)
        SetText(m_weaponName, Utils::GetWeaponTitle(prize.m_prizeData));
    // With a dynamic icon assigned, the separate icons are not touched at all and stay as the
    // scene has them.
    if (m_prizeIconDynamic)
        m_prizeIconDynamic->SetIcon(prize);
    else
        ShowIcons();
}

// Not const, unlike the other two helpers, since it remembers the colour that gold replaces.
void PrizeIconUI::ShowQuantity()
{
    const PrizeType type = m_prize.m_type;
    // These come as single things, so their number is hidden, although the text is still set.
    const bool isOneThing = type == PrizeType::Companion || type == PrizeType::Weapon || type == PrizeType::WeaponSkin;
    Show(m_quantityText, !isOneThing);
    SetText(m_quantityText, ArmoryParts::Thousands(m_prize.m_quantity));
    auto* colour = m_quantityText ? m_quantityText->GetComponent<MasterColourItem>() : nullptr;
    if (!colour)
        return;
    if (type == PrizeType::PremiumCurrency)
    {
        // Only a colour other than gold is remembered. With two gold prizes in a row, the second
        // finds the text already gold; storing that would lose the real colour, and the next prize
        // of another kind would stay gold.
        if (colour->MasterColour() != GoldColour)
            m_previousQuantityColour = colour->MasterColour();
        RewardParts::Paint(colour, GoldColour);
    }
    else if (!m_previousQuantityColour.empty())
        RewardParts::Paint(colour, m_previousQuantityColour);
}

// Treats are dealt with first and return early. All other kinds go through the second half, where
// anything but a weapon part ends with an empty ability and so a hidden box.
void PrizeIconUI::ShowDescription() const
{
    if (m_prize.m_type == PrizeType::CompanionPart)
    {
        const CompanionDefinition* companion = Utils::GetCompanionDefinition(m_prize.m_prizeData);
        // A negative index stands for a companion without a skill. It is tested before the lookup
        // and leads to the same null as an unknown companion.
        const CompanionSkill* skill = companion && companion->m_skillIndex >= 0
                                          ? Utils::GetCompanionSkills()->GetSkill(companion->m_skillIndex)
                                          : nullptr;
        Show(m_descriptionBox, skill);
        Show(m_companionSkillTitle, skill);
        if (skill)
        {
            SetText(m_companionSkillTitle, Localisation::Translate(skill->TitleStringKey));
            SetText(m_companionDescription, Localisation::Translate(skill->DescStringKey));
        }
        return;
    }
    const bool isWeaponPart = m_prize.m_type == PrizeType::WeaponPart;
    const WeaponDefinition* weapon = isWeaponPart ? Utils::GetWeaponDefinition(m_prize.m_prizeData) : nullptr;
    // Empty for an unknown weapon, for an ordinary one and for prizes that are not weapon parts;
    // the box is hidden in all three cases.
    const std::string ability = weapon ? RewardParts::AbilityOf(*weapon) : "";
    // Weapon parts share the box and its description text with treats but have no skill title, so
    // one left by a treat has to go.
    if (isWeaponPart)
        Show(m_companionSkillTitle, false);
    Show(m_descriptionBox, !ability.empty());
    if (!ability.empty())
        SetText(m_companionDescription, ability);
}

void PrizeIconUI::ShowIcons() const
{
    const PrizeType type = m_prize.m_type;
    // Pairs each icon with the type it stands for. They are pointers to the members, so no
    // reference is copied. For a grenade the loop shows m_grenadeIcon and hides the other seven.
    // Ammunition and treats are missing here because they also need a sprite chosen, which happens
    // below.
    const std::pair<const engine::Ref<engine::SceneObject>*, PrizeType> plain[] = {
        {&m_softCurrencyIcon, PrizeType::SoftCurrency},
        {&m_premiumCurrencyIcon, PrizeType::PremiumCurrency},
        {&m_weaponPartIcon, PrizeType::WeaponPart},
        {&m_grenadeIcon, PrizeType::Grenade},
        {&m_shankIcon, PrizeType::Shank},
        {&m_eventTokensIcon, PrizeType::EventToken},
        {&m_modPointsIcon, PrizeType::ModPoints},
        {&m_companionFood, PrizeType::CompanionFood},
    };
    for (const auto& [icon, kind] : plain)
        Show(*icon, type == kind);

    if (type == PrizeType::WeaponPart && m_weaponPartIcon)
    {
        // An image assigned explicitly wins; otherwise the one on the icon object is used. If
        // there is no image or no parts sprite, the icon stays visible with the picture it has.
        engine::Ref<engine::SpriteImage> image = m_weaponPartIconImage;
        if (!image)
            image = m_weaponPartIcon->GetComponent<engine::SpriteImage>();
        if (const engine::Sprite* parts = PartsOf(m_prize.m_prizeData); image && parts)
            image->SetSprite(parts);
    }
    const bool isAmmo = m_prize.IsSpecialAmmo();
    // The sprite is looked up only for ammunition, since it is chosen by weapon class and
    // ammunition type.
    ShowSprite(m_specialAmmoIcon, isAmmo,
               isAmmo ? SpecialAmmoHelpers::GetSpecialAmmoSprite(m_prize.m_weaponClass, m_prize.GetSpecialAmmoType(),
                                                                 true, false)
                      : nullptr);
    const bool isTreat = type == PrizeType::CompanionPart;
    // The data names a companion only when the prize is a treat, so it is not looked up for other
    // types.
    ShowSprite(m_companionTreat, isTreat,
               isTreat ? Utils::GetCompanionSprites(m_prize.m_prizeData).TreatSprite() : nullptr);
}

void StatsRewardsDisplay::Describe(engine::TypeBuilder<StatsRewardsDisplay>& type)
{
    type.Field("m_weaponState", &StatsRewardsDisplay::m_weaponState)
        .Field("m_companionInfoCOmposite", &StatsRewardsDisplay::m_companionInfoCOmposite)
        .Field("m_name", &StatsRewardsDisplay::m_name);
}

// Both panels are hidden first, so the one for the previous prize cannot stay beside the new one.
// Other prize types and unknown indices leave both hidden.
void StatsRewardsDisplay::SetPrize(const Prize& prize)
{
    Show(m_weaponState, false);
    Show(m_companionInfoCOmposite, false);
    if (prize.m_type == PrizeType::CompanionPart)
        if (const auto* companion = Utils::GetCompanionDefinition(prize.m_prizeData))
        {
            Show(m_companionInfoCOmposite, true);
            m_companionInfoCOmposite->Show(*companion);
            SetText(m_name, Utils::GetCompanionBreedName(companion->m_companionIndex, false));
        }
    if (prize.m_type == PrizeType::WeaponPart)
        if (const auto* weapon = Utils::GetWeaponDefinition(prize.m_prizeData))
        {
            Show(m_weaponState, true);
            // The panel is dereferenced here, so it has to be assigned wherever weapon parts can
            // be won; the same holds for the companion panel above.
            m_weaponState->Show(*weapon);
            SetText(m_name, ArmoryParts::TitleKey(*weapon));
        }
}

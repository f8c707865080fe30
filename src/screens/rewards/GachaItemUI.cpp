/*
 * Fills one reward tile from a drawn item and, for weapon parts and companion treats, runs a bar
 * towards the next level. SetItem stores kind, data, text and quantity first, since the methods it
 * then calls for quantity, picture and owned amount read them from the members. It leaves the bar
 * in its final state; AnimateProgressBar can afterwards replay the way there by calling
 * UpdatePartsBar with a growing progress. Tiles can be filled again, so each step hides what does
 * not belong to the new item as well as showing what does.
 */
#include "screens/rewards/GachaItemUI.h"

#include "companions/CompanionQueries.h"
#include "content/colours/MasterColourItem.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/prizes/ItemKinds.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/rewards/RewardParts.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/widgets/states/UIStateRules.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

using ArmoryParts::Show;
using ArmoryParts::Thousands;
using ExtensionMethods::IsCompanionTreat;
using ExtensionMethods::IsSpecialAmmo;
using ExtensionMethods::IsWeaponPart;
using LocaliseTextExtensions::SetText;

namespace
{

// Used as the level at which a companion's bar goes away; a weapon brings its own number of
// levels.
constexpr int CompanionLevels = 10;

/// Shown with the picture; without one it stays as it is.
void ShowPicture(const engine::Ref<engine::SpriteImage>& image, bool shown, const engine::Sprite* sprite)
{
    Show(image, shown);
    if (image && shown && sprite)
        image->SetSprite(sprite);
}

} // namespace

void GachaItemUI::Describe(engine::TypeBuilder<GachaItemUI>& type)
{
    type.Field("m_animator", &GachaItemUI::m_animator)
        .Field("m_rewardGiven", &GachaItemUI::m_rewardGiven)
        .Field("m_quantityText", &GachaItemUI::m_quantityText)
        .Field("m_quantityTextColor", &GachaItemUI::m_quantityTextColor)
        .Field("m_name", &GachaItemUI::m_name)
        .Field("m_ammoIcon", &GachaItemUI::m_ammoIcon)
        .Field("m_companionFood", &GachaItemUI::m_companionFood)
        .Field("m_softCurrency", &GachaItemUI::m_softCurrency)
        .Field("m_premiumCurrency", &GachaItemUI::m_premiumCurrency)
        .Field("m_premiumCurrencyCompanion", &GachaItemUI::m_premiumCurrencyCompanion)
        .Field("m_premiumCurrencyCompanionPhoto", &GachaItemUI::m_premiumCurrencyCompanionPhoto)
        .Field("m_grenade", &GachaItemUI::m_grenade)
        .Field("m_shank", &GachaItemUI::m_shank)
        .Field("m_weapon", &GachaItemUI::m_weapon)
        .Field("m_weaponPart", &GachaItemUI::m_weaponPart)
        .Field("m_weaponPartImage", &GachaItemUI::m_weaponPartImage)
        .Field("m_companion", &GachaItemUI::m_companion)
        .Field("m_companionTreats", &GachaItemUI::m_companionTreats)
        .Field("m_companionTreatsImage", &GachaItemUI::m_companionTreatsImage)
        .Field("m_eventToken", &GachaItemUI::m_eventToken)
        .Field("m_newBadge", &GachaItemUI::m_newBadge)
        .Field("m_weaponLevelText", &GachaItemUI::m_weaponLevelText)
        .Field("m_weaponProgressBar", &GachaItemUI::m_weaponProgressBar)
        .Field("m_weaponProgressBarBacking", &GachaItemUI::m_weaponProgressBarBacking)
        .Field("m_weaponProgressMax", &GachaItemUI::m_weaponProgressMax)
        .Field("m_weaponCTAGroup", &GachaItemUI::m_weaponCTAGroup)
        .Field("m_amountOwnedHeadNode", &GachaItemUI::m_amountOwnedHeadNode)
        .Field("m_amountOwnedText", &GachaItemUI::m_amountOwnedText)
        .Field("m_amountOwnedFullHead", &GachaItemUI::m_amountOwnedFullHead)
        .Field("m_amountOwnedFullText", &GachaItemUI::m_amountOwnedFullText)
        .Field("m_missionsRewardsTitle", &GachaItemUI::m_missionsRewardsTitle)
        .Field("m_stageChallengeRewardsTitle", &GachaItemUI::m_stageChallengeRewardsTitle)
        .Field("m_uiStateRules", &GachaItemUI::m_uiStateRules);
}

// Turns the prize into the details of a drawn item, so both overloads share one path; the plus
// sign stays on by default.
void GachaItemUI::SetItem(const Prize& prize, IncrementContext source)
{
    SetItem(RewardParts::DetailsOf(prize, source), source);
}

void GachaItemUI::SetItem(const GachaManager::DrawnItemDetails& item, IncrementContext source, bool showPlus)
{
    const GachaManager::DrawnItem& drawn = item.m_drawnItem;
    m_item = drawn.m_item;
    m_data = item.m_data;
    m_isVIP = drawn.m_VIPReward;
    m_text = item.m_nameText;
    Show(m_newBadge, false);
    // Applied before the rest, so that the item's own tag at the end can override it.
    ApplyTag("NewPartsCalloutOff");

    m_quantity = drawn.m_quantity;
    // A quantity of 1250 reads "+1,250" if the tile shows given rewards and the caller wants the
    // plus, else "1,250".
    ShowQuantity((m_rewardGiven && showPlus ? "+" : "") + Thousands(m_quantity), m_quantity);
    // For a whole weapon or companion the quantity is used as its level and replaces the text just
    // set. Whether the text is visible was still decided by the quantity above.
    if (m_rewardGiven && (m_item == GachaItem::WEAPON || m_item == GachaItem::COMPANION))
        SetText(m_quantityText, Localisation::TranslateWithParameter("WEAPON_LEVEL_NUM", m_quantity));
    Show(m_stageChallengeRewardsTitle, source == IncrementContext::StoryChallengeLockbox);
    Show(m_missionsRewardsTitle, source == IncrementContext::DailyMissionReward);
    // Has to come before SetImage, which puts the companion's name in front of this text for a
    // companion's premium currency.
    SetText(m_name, m_text);
    SetImage();
    // Progress 1 and offset 0 draw the bar with the whole reward already counted.
    if (m_rewardGiven)
        UpdatePartsBar(m_item, m_data, m_quantity, 1.0f, 0);
    else
        HidePartsBar();
    ShowOwned();
    if (!drawn.m_uiTag.empty())
        ApplyTag(drawn.m_uiTag);
}

// Without rules from content, those on the same object are looked up at first use and kept. If
// there are none either, the tag has no effect.
void GachaItemUI::ApplyTag(std::string_view tag)
{
    if (!m_uiStateRules)
        m_uiStateRules = GetComponent<UIStateRules>();
    if (m_uiStateRules)
        m_uiStateRules->ApplyRulesWithTag(tag);
}

// The colour depends on m_item, so that has to be set before.
void GachaItemUI::ShowQuantity(const std::string& text, int quantity) const
{
    Show(m_quantityText, quantity > 0);
    SetText(m_quantityText, text);
    RewardParts::Paint(m_quantityTextColor, m_item == GachaItem::PREMIUM_CURRENCY ? "PremiumCurrencyText" : "BodyText");
}

// Changes only what is displayed: unlike SetQuantity it leaves m_quantity, and so Quantity(), as
// it was.
void GachaItemUI::SetQuantityText(int quantity) const
{
    Show(m_quantityText, quantity > 0);
    SetText(m_quantityText, '+' + Thousands(quantity));
}

void GachaItemUI::SetQuantity(int quantity)
{
    m_quantity = quantity;
    ShowQuantity('x' + Thousands(quantity), quantity);
}

// A negative m_data means that no particular weapon or companion is named. Whole weapons,
// companions and a companion's premium currency are then hidden, while treats and special
// ammunition stay visible with the picture they had.
void GachaItemUI::SetImage() const
{
    const bool hasData = m_data >= 0;
    const bool isWeapon = m_item == GachaItem::WEAPON && hasData;
    const bool isCompanion = m_item == GachaItem::COMPANION && hasData;
    const bool isCompanionsGold = m_item == GachaItem::COMPANION_PREMIUM_CURRENCY && hasData;
    Show(m_companionFood, m_item == GachaItem::COMPANION_FOOD);
    Show(m_softCurrency, m_item == GachaItem::SOFT_CURRENCY);
    Show(m_premiumCurrency, m_item == GachaItem::PREMIUM_CURRENCY);
    Show(m_grenade, m_item == GachaItem::GRENADE);
    Show(m_shank, m_item == GachaItem::SHANK);
    Show(m_eventToken, m_item == GachaItem::EVENT_TOKEN);

    // Looks up the sprites only for a picture that exists and will be shown, because m_data is a
    // companion's index only for the companion kinds.
    const auto companionsPicture = [this](const engine::Ref<engine::SpriteImage>& image, bool shown) {
        ShowPicture(image, shown, image && shown ? Utils::GetCompanionSprites(m_data).BaseSprite() : nullptr);
    };
    Show(m_premiumCurrencyCompanion, isCompanionsGold);
    companionsPicture(m_premiumCurrencyCompanionPhoto, isCompanionsGold);
    if (isCompanionsGold)
        SetText(m_name, Utils::GetCompanionName(m_data) + ' ' + m_text);
    companionsPicture(m_companion, isCompanion);

    // The same goes for weapons: m_data is read as a weapon only if the item is one or a part of
    // one.
    const WeaponSprites* weapon = isWeapon || IsWeaponPart(m_item) ? RewardParts::SpritesOf(m_data) : nullptr;
    ShowPicture(m_weapon, isWeapon, m_weapon && weapon ? weapon->DetailsSprite() : nullptr);
    m_weaponPart->SetActive(IsWeaponPart(m_item));
    ShowPicture(m_weaponPartImage, IsWeaponPart(m_item), m_weaponPartImage && weapon ? weapon->PartsSprite() : nullptr);

    const bool areTreats = IsCompanionTreat(m_item);
    Show(m_companionTreats, areTreats);
    ShowPicture(m_companionTreatsImage, areTreats,
                m_companionTreatsImage && areTreats && hasData ? Utils::GetCompanionSprites(m_data).TreatSprite()
                                                               : nullptr);
    const bool isAmmo = IsSpecialAmmo(m_item);
    ShowPicture(m_ammoIcon, isAmmo,
                m_ammoIcon && isAmmo && hasData ? SpecialAmmoHelpers::GetSpecialAmmoSprite(m_data, true, false)
                                                : nullptr);
}

/// Nothing that a crate holds is counted for the player, so there is never a number to show.
void GachaItemUI::ShowOwned() const
{
    Show(m_amountOwnedHeadNode, false);
    Show(m_amountOwnedFullHead, false);
    const int limit = Constants::GetLimit(m_item);
    SetText(m_amountOwnedText, "GENERAL_YOU_HAVE_XY ", {0, limit});
    SetText(m_amountOwnedFullText, "GENERAL_YOU_HAVE_XY ", {0, limit});
}

void GachaItemUI::HidePartsBar() const
{
    m_weaponProgressBar.SetActive(false);
    Show(m_weaponCTAGroup, false);
    Show(m_weaponProgressMax, false);
}

// Hides everything first, so an item that is neither a part nor a treat ends up without a bar.
// What the queries report as owned already includes the reward; the offset takes off what is still
// to be counted by later tiles. With 30 owned and an offset of 10, this bar ends at 20.
void GachaItemUI::UpdatePartsBar(GachaItem item, int data, int quantity, float progress, int offset) const
{
    HidePartsBar();
    if (const auto* weapon = IsWeaponPart(item) ? Utils::GetWeaponDefinition(data) : nullptr)
    {
        // Levels are counted from 0 in the query and from 1 here, so the last level equals the
        // number of levels.
        const int level = Utils::GetWeaponCurrentLevel(*weapon, false) + 1;
        const auto levels = weapon->NumWeaponLevels();
        ShowParts(level, levels, Utils::GetWeaponTarget(*weapon, true),
                  Utils::GetWeaponProgression(*weapon, true) - offset, quantity, progress);
        // ShowParts shows no bar at the last level; for weapons this object appears in its place.
        Show(m_weaponProgressMax, level >= levels);
    }
    else if (const auto* companion = IsCompanionTreat(item) ? Utils::GetCompanionDefinition(data) : nullptr)
        ShowParts(Utils::GetCompanionLevel(data, false) + 1, CompanionLevels,
                  Utils::GetCompanionLevelTarget(*companion, true),
                  Utils::GetCompanionLevelProgression(*companion, true) - offset, quantity, progress);
}

// Works backwards from the amount owned at the end. With 30 owned, 10 of them rewarded, and a
// progress of 0.25, 7.5 are missing: the bar stands at 22.5 and the backing, with half of the rest
// added, at 26.25. At progress 1 both reach 30. At the last level nothing but the hiding of the
// bar happens.
void GachaItemUI::ShowParts(int level, int levels, int required, int owned, int rewarded, float progress) const
{
    m_weaponProgressBar.SetActive(level < levels);
    if (level >= levels)
        return;
    const float missing = (1.0f - progress) * static_cast<float>(rewarded);
    const auto target = static_cast<float>(required);
    const float counted = static_cast<float>(owned) - missing;
    m_weaponProgressBar.SetProgress(counted, target, false);
    m_weaponProgressBarBacking.SetProgress(static_cast<float>(owned) - 0.5f * missing, target, false);
    Show(m_weaponLevelText, level > 0);
    SetText(m_weaponLevelText, "WEAPON_LEVEL_NUM", {level});
    // Goes by the counted amount, not the owned one, so it appears only when the moving bar gets
    // to the target.
    Show(m_weaponCTAGroup, counted >= target);
}

// Ends at once if the tile does not show given rewards or the item has no bar. The arguments
// decide what is drawn, not the stored item, so a caller may pass another one.
engine::Routine GachaItemUI::AnimateProgressBar(GachaItem item, int quantity, int data, float duration, int offset)
{
    const bool counts = m_rewardGiven && (IsWeaponPart(item) || IsCompanionTreat(item));
    for (float progress = 0.0f; counts && progress < 1.0f;)
    {
        // Progress grows before it is drawn and is capped at exactly 1, so the last pass always
        // shows the final state. With a duration of 2 and frames of 0.5 seconds the passes draw
        // 0.25, 0.5, 0.75 and 1. A duration of 0 gives one pass at 1 and no division.
        progress = duration > 0.0f ? std::min(progress + engine::Time::Delta() / duration, 1.0f) : 1.0f;
        UpdatePartsBar(item, data, quantity, progress, offset);
        co_await engine::NextFrame();
    }
}

void GachaItemUI::AnimateDoubleUp() const
{
    if (m_animator)
        m_animator->SetTrigger("DoubleUp");
}

// Parts and whole weapons play the weapon's own sound, if its definition is found, together with
// the general one for parts. A whole weapon with negative data skips this and gets the default
// sound below.
void GachaItemUI::PlayItemAudio(GachaItem item, int data)
{
    const bool isWeapon = item == GachaItem::WEAPON && data >= 0;
    if (IsWeaponPart(item) || isWeapon)
    {
        if (const WeaponDefinition* weapon = Utils::GetWeaponDefinition(data))
            Audio::PlayWeaponSelect(*weapon);
        return Audio::PlaySoundEvent(Audio::GachaPartsGeneric);
    }
    // A companion shares its sound with its food, and its premium currency with the ordinary one.
    // Kinds without a case, such as EVENT_TOKEN, fall to the general prize sound, so a new kind is
    // never silent.
    switch (item)
    {
    case GachaItem::SOFT_CURRENCY:
        return Audio::PlaySoundEvent(Audio::GachaSoftCurrency);
    case GachaItem::PREMIUM_CURRENCY:
    case GachaItem::COMPANION_PREMIUM_CURRENCY:
        return Audio::PlaySoundEvent(Audio::GachaPremiumCurrency);
    case GachaItem::COMPANION_FOOD:
    case GachaItem::COMPANION:
        return Audio::PlaySoundEvent(Audio::GachaDogFood);
    case GachaItem::GRENADE:
        return Audio::PlaySoundEvent(Audio::GachaGrenade);
    case GachaItem::SHANK:
        return Audio::PlaySoundEvent(Audio::GachaShank);
    default:
        return Audio::PlaySoundEvent(Audio::GachaPrizeGeneric);
    }
}

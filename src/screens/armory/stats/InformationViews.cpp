/*
 * Turns a weapon or companion definition into the texts and pictures of an armory page. A
 * composite calls Show on the views below it; each reads the definition, asks for the player's
 * level or the price where it needs them, and writes its label. The views do not rely on each
 * other or on their order, and keep nothing between calls but their references and settings. Some
 * switch their own object off; the composite calls them regardless, so a later Show can switch
 * them on again.
 */
#include "screens/armory/stats/InformationViews.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionDefinition.h"
#include "content/progression/ProgressionCondition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/Graphic.h"
#include "engine/types/TypeBuilder.h"
#include "profile/money/PartPurchaseManager.h"
#include "screens/armory/ArmoryParts.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/widgets/ContentImagePair.h"
#include "utils/Constants.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <string>
#include <vector>

using LocaliseTextExtensions::SetText;

namespace
{

/// The keys are in the order of ContentSource.
std::string_view KeyOf(ContentSource source, std::initializer_list<std::string_view> keys)
{
    // A source past the end of the list gets the fallback instead of a read outside it, and so
    // does a negative one, which the cast turns into a huge number. The result outlives the list
    // because it points at string literals; keys built at run time would not last.
    const auto place = static_cast<size_t>(source);
    return place < keys.size() ? keys.begin()[place] : "";
}

// Levels count from zero: with 10 of them, First gives 0 and Max gives 9. Current is passed on
// unchanged and is not held within that range.
int LevelFor(StatDisplayType type, int current, int levelCount)
{
    return type == StatDisplayType::Current ? current : type == StatDisplayType::First ? 0 : levelCount - 1;
}

// The result can be below zero, which CompanionPartAmountComponent takes for a companion that is
// still to be adopted.
int LevelOf(const CompanionDefinition& companion)
{
    return Utils::GetCompanionLevel(companion.m_companionIndex, false);
}

// Shared by weapons and companions. The cost is written even when nothing can be bought; only the
// extras depend on that. They also hide at a cost of 0, when there is nothing left to pay for.
void ShowCost(engine::Ref<engine::Graphic> text, const std::vector<engine::Ref<engine::SceneObject>>& extras, int cost,
              bool canPurchase)
{
    SetText(text, ArmoryParts::Thousands(cost));
    for (const auto& extra : extras)
        ArmoryParts::Show(extra, cost >= 1 && canPurchase);
}

} // namespace

void WeaponNameComponent::Describe(engine::TypeBuilder<WeaponNameComponent>& type)
{
    type.Field("m_nameText", &WeaponNameComponent::m_nameText);
}

void WeaponNameComponent::Show(const WeaponDefinition& weapon)
{
    SetText(m_nameText, ArmoryParts::TitleKey(weapon));
}

void WeaponAbilityComponent::Describe(engine::TypeBuilder<WeaponAbilityComponent>& type)
{
    type.Field("m_abilityText", &WeaponAbilityComponent::m_abilityText)
        .Field("m_abilityIcon", &WeaponAbilityComponent::m_abilityIcon);
}

void WeaponAbilityComponent::Show(const WeaponDefinition& weapon)
{
    // Passes its own object along, so that the helper can hide the whole block and not just the
    // label. The icon is dereferenced here and therefore has to be set.
    ArmoryParts::ShowAbility(weapon, GetObject(), m_abilityText, *m_abilityIcon);
}

void WeaponPartAmountComponent::Describe(engine::TypeBuilder<WeaponPartAmountComponent>& type)
{
    type.Field("m_partAmountText", &WeaponPartAmountComponent::m_partAmountText);
}

void WeaponPartAmountComponent::Show(const WeaponDefinition& weapon)
{
    // A level below zero means that the weapon is not built yet. From level 0 on, its parts go
    // towards the next level.
    SetText(m_partAmountText, Utils::GetWeaponCurrentLevel(weapon, false) < 0 ? "BUILD_NOW" : "GET_NUMBER_OF_PARTS");
}

void WeaponPartsCostComponent::Describe(engine::TypeBuilder<WeaponPartsCostComponent>& type)
{
    type.Field("m_costText", &WeaponPartsCostComponent::m_costText)
        .Field("m_extraObjectsToToggle", &WeaponPartsCostComponent::m_extraObjectsToToggle);
}

void WeaponPartsCostComponent::Show(const WeaponDefinition& weapon)
{
    ShowCost(m_costText, m_extraObjectsToToggle, PartPurchaseManager::GetWeaponCostToUpgrade(weapon),
             PartPurchaseManager::CanPurchaseWeaponParts(weapon));
}

void WeaponPartSourceComponent::Describe(engine::TypeBuilder<WeaponPartSourceComponent>& type)
{
    type.Field("m_partInfoText", &WeaponPartSourceComponent::m_partInfoText);
}

void WeaponPartSourceComponent::Show(const WeaponDefinition& weapon)
{
    // The number in the line is the target of the first level's unlock condition, whatever level
    // the weapon has now. Without a condition it is 0.
    const ProgressionCondition* first = weapon.GetWeaponLevel(0).UnlockCriteria();
    const std::string_view key =
        KeyOf(weapon.m_weaponSource, {"WEAPON_UNLOCK_CRITERIA_STORY", "", "WEAPON_UNLOCK_CRITERIA_EVENTS",
                                      "WEAPON_UNLOCK_CRITERIA_DAILY", "WEAPON_UNLOCK_CRITERIA_SIDE_STORIES", ""});
    ArmoryParts::SetLine(m_partInfoText, key, {std::to_string(first ? first->Target : 0)});
}

// The stat and the level are settings of each instance, so one class serves every pairing of the
// two, such as the current damage beside the highest.
void WeaponStatComposite::Describe(engine::TypeBuilder<WeaponStatComposite>& type)
{
    type.Field("m_valueType", &WeaponStatComposite::m_valueType)
        .Field("m_displayType", &WeaponStatComposite::m_displayType)
        .Field("m_statsText", &WeaponStatComposite::m_statsText);
}

void WeaponStatComposite::Show(const WeaponDefinition& weapon)
{
    // The level count is needed for Max only, but the current level is looked up for each display
    // type.
    const int level = LevelFor(m_displayType, Utils::GetWeaponCurrentLevel(weapon, false), weapon.NumWeaponLevels());
    SetText(m_statsText,
            ArmoryParts::StatText(StatsHolder::GetDisplayValue(weapon.GetWeaponLevel(level), m_valueType)));
}

void WeaponTypeComposite::Describe(engine::TypeBuilder<WeaponTypeComposite>& type)
{
    type.Field("m_weaponType", &WeaponTypeComposite::m_weaponType);
}

void WeaponTypeComposite::Show(const WeaponDefinition& weapon)
{
    const std::string_view key =
        KeyOf(weapon.m_weaponSource,
              {"STORY_WEAPON", "EVENT_EXCLUSIVE_WEAPON", "PRE_RUN_EVENT_WEAPON", "WEAPON_COLLECTION_TYPE_DAILY",
               "SIDE_STORIES_WEAPON", "WEAPON_COLLECTION_TYPE_MISSIONS"});
    // The label keeps the text it has when there is no key for the source.
    if (!key.empty())
        SetText(m_weaponType, key);
}

void WeaponTypeImageComponent::Describe(engine::TypeBuilder<WeaponTypeImageComponent>& type)
{
    type.Field("m_weaponTypeImages", &WeaponTypeImageComponent::m_weaponTypeImages);
}

void WeaponTypeImageComponent::Show(const WeaponDefinition& weapon)
{
    // Each picture is switched on or off, not just the matching one, so that none is left over
    // from the weapon shown before.
    for (const ContentImagePair& pair : m_weaponTypeImages)
        ArmoryParts::Show(pair.ContentImage, pair.ContentSource == weapon.m_weaponSource);
    // Decided apart from the loop, because the object must hide when no pair fits the source,
    // which includes an empty list. Several pairs may share a source; their pictures then show
    // together.
    GetObject()->SetActive(
        std::ranges::count(m_weaponTypeImages, weapon.m_weaponSource, &ContentImagePair::ContentSource) > 0);
}

void CompanionLockDetailsComponent::Describe(engine::TypeBuilder<CompanionLockDetailsComponent>& type)
{
    type.Field("m_partAmountText", &CompanionLockDetailsComponent::m_partAmountText);
}

void CompanionLockDetailsComponent::Show(const CompanionDefinition& companion)
{
    // Only hides the object. The text below is still written for an unlocked companion, which does
    // no harm as it is not seen.
    GetObject()->SetActive(LevelOf(companion) < Constants::CompanionLevelUnlocked);
    const ContentSource source = companion.m_companionSource;
    std::string key(KeyOf(source, {"COMPANION_DETAILS_UNLOCK_TREATS_STORY_GOLD", "VIP_COMPANION_DESC",
                                   "COMPANION_DETAILS_UNLOCK_TREATS_EVENT", "COMPANION_DETAILS_UNLOCK_TREATS_DAILY",
                                   "COMPANION_DETAILS_UNLOCK_TREATS_SIDE_STORY", ""}));
    // Only these sources have a second text for treats that can also be bought. The story's key
    // has its ending built in and must not get another.
    const bool hasTwoWays =
        source == ContentSource::Event || source == ContentSource::DailyCarnage || source == ContentSource::SideStory;
    // An event companion whose treats are for sale ends up with
    // "COMPANION_DETAILS_UNLOCK_TREATS_EVENT_GOLD". The key is a string of its own, not a view, so
    // that it can be extended here.
    if (hasTwoWays && PartPurchaseManager::CanPurchaseCompanionParts(companion))
        key += "_GOLD";
    ArmoryParts::SetLine(m_partAmountText, key);
}

void CompanionPartAmountComponent::Describe(engine::TypeBuilder<CompanionPartAmountComponent>& type)
{
    type.Field("m_partAmountText", &CompanionPartAmountComponent::m_partAmountText);
}

void CompanionPartAmountComponent::Show(const CompanionDefinition& companion)
{
    // Level 0 already counts as adopted here; only a level below zero asks the player to adopt.
    SetText(m_partAmountText, LevelOf(companion) < 0 ? "ADOPT_NOW" : "GET_NUMBER_OF_TREATS");
}

void CompanionPartsCostComponent::Describe(engine::TypeBuilder<CompanionPartsCostComponent>& type)
{
    type.Field("m_costText", &CompanionPartsCostComponent::m_costText)
        .Field("m_extraObjectsToToggle", &CompanionPartsCostComponent::m_extraObjectsToToggle);
}

void CompanionPartsCostComponent::Show(const CompanionDefinition& companion)
{
    ShowCost(m_costText, m_extraObjectsToToggle, PartPurchaseManager::GetCompanionCostToUpgrade(companion),
             PartPurchaseManager::CanPurchaseCompanionParts(companion));
}

void CompanionStatComposite::Describe(engine::TypeBuilder<CompanionStatComposite>& type)
{
    type.Field("m_valueType", &CompanionStatComposite::m_valueType)
        .Field("m_displayType", &CompanionStatComposite::m_displayType)
        .Field("m_title", &CompanionStatComposite::m_title)
        .Field("m_statsText", &CompanionStatComposite::m_statsText);
}

void CompanionStatComposite::Show(const CompanionDefinition& companion)
{
    const int level = LevelFor(m_displayType, LevelOf(companion), companion.NumCompanionLevels());
    // A companion without a level has no current stat, so GetStat is not asked for a negative one.
    // First and Max still work for it, as they do not use its level.
    const auto stat = level < 0 ? CompanionStats::Stat{} : CompanionStats::GetStat(companion, m_valueType, level);
    // The title key doubles as the sign that the stat exists. An empty one hides the object, even
    // if a value came with it.
    GetObject()->SetActive(!stat.titleKey.empty());
    SetText(m_title, stat.titleKey);
    SetText(m_statsText, stat.value);
}

void CompanionTypeComponent::Describe(engine::TypeBuilder<CompanionTypeComponent>& type)
{
    type.Field("m_companionUnlockText", &CompanionTypeComponent::m_companionUnlockText);
}

void CompanionTypeComponent::Show(const CompanionDefinition& companion)
{
    const ContentSource source = companion.m_companionSource;
    // Every source other than events and side stories counts as story, so the label gets a text in
    // any case.
    SetText(m_companionUnlockText, source == ContentSource::Event       ? "EVENT_COMPANION"
                                   : source == ContentSource::SideStory ? "SIDE_STORIES_COMPANION"
                                                                        : "STORY_COMPANION");
}

void CompanionZombiePrefComposite::Describe(engine::TypeBuilder<CompanionZombiePrefComposite>& type)
{
    type.Field("m_preferenceText", &CompanionZombiePrefComposite::m_preferenceText);
}

void CompanionZombiePrefComposite::Show(const CompanionDefinition& companion)
{
    // Depends on the attack preference alone, so it reads the same at every level of the
    // companion.
    SetText(m_preferenceText, Utils::GetCompanionZombiePrefText(companion.m_companionAttackPreference));
}

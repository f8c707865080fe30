/*
 * Loads prize tables and their options from JSON and words each option for a list of chances. A
 * table hands each list entry to a fresh option and keeps it only if that option accepts it. For
 * display, DisplaySort compares weights and falls back on Description, which joins a translated
 * name with the chance.
 */
#include "content/economy/GachaDefinition.h"

#include "companions/CompanionQueries.h"
#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "content/economy/JsonReads.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/prizes/ItemKinds.h"
#include "text/Localisation.h"
#include "text/TextKeys.h"

#include <algorithm>
#include <utility>

using Brenzo::Core::JsonList;
using Brenzo::Core::JsonMap;
using Brenzo::Core::JsonValue;
using engine::TypeBuilder;

void GachaOption::Describe(TypeBuilder<GachaOption>& type)
{
    type.Field("m_item", &GachaOption::m_item)
        .Field("m_minQuantity", &GachaOption::m_minQuantity)
        .Field("m_maxQuantity", &GachaOption::m_maxQuantity)
        .Field("m_data01", &GachaOption::m_data01)
        .Field("m_data02", &GachaOption::m_data02);
}

void GachaDefinition::Describe(TypeBuilder<GachaDefinition>& type)
{
    type.Field("m_gachaName", &GachaDefinition::m_gachaName).Field("m_options", &GachaDefinition::m_options);
}

namespace
{

// The first match decides: weapon parts, companion treats and special ammunition are named through
// data01, the rest by their kind. Ammunition with a negative data01 stands for any and goes on to
// the switch for a general name.
std::string NameOf(const GachaOption& option)
{
    if (option.IsWeapon())
        return WeaponDefinition::GetTranslatedPartsString(option.m_data01);
    if (ExtensionMethods::IsCompanionTreat(option.m_item))
        return Utils::GetCompanionName(option.m_data01) + " " + Localisation::Translate(Constants::GeneralTreats);
    if (ExtensionMethods::IsSpecialAmmo(option.m_item) && option.m_data01 >= 0)
    {
        const auto& ammunition = GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions;
        // data01 is a place in m_AmmoDefinitions; at() throws if it lies past the end, so
        // reordering or shortening that list affects the options that refer to it.
        return ammunition.at(static_cast<size_t>(option.m_data01)).GetName(true);
    }
    switch (option.m_item)
    {
    case GachaItem::SOFT_CURRENCY:
        return Localisation::Translate("GENERAL_COINS");
    case GachaItem::PREMIUM_CURRENCY:
        return Localisation::Translate(Constants::GeneralGold);
    case GachaItem::EVENT_TOKEN:
        return Localisation::Translate("EVENT_TOKENS");
    case GachaItem::MOD_POINT:
        return Localisation::Translate(Constants::ModPointsGeneralKey);
    case GachaItem::COMPANION_FOOD:
    case GachaItem::GRENADE:
    case GachaItem::SHANK:
        return Localisation::Translate("GACHA_" + base::EnumToText(option.m_item));
    default:
        return Localisation::Translate(base::EnumToText(option.m_item));
    }
}

} // namespace

std::string GachaOption::Description() const
{
    // Expects the weight as a share of 1: 0.125 is shown as 12.50%.
    return NameOf(*this) + StringUtils::Format(" {0:0.00}%", m_selectionWeight * 100.0f);
}

bool GachaOption::DisplaySort(const GachaOption& other) const
{
    // The text is built only for equal weights, where the percentages agree too and the name
    // decides. Two options equal in both give false either way round, as a sort needs.
    if (m_selectionWeight != other.m_selectionWeight)
        return m_selectionWeight > other.m_selectionWeight;
    return Description() < other.Description();
}

bool GachaOption::LoadFromDictionary(const JsonMap& option)
{
    // A missing item, or one that is no text, reads as NOTHING and is accepted; an unknown name is
    // refused before a member is touched.
    const std::optional<GachaItem> item = base::EnumFromName<GachaItem>(ReadText(option, "item", "NOTHING"));
    if (!item)
        return false;
    m_item = *item;
    // Options without a weight get 1, so a table that gives none at all makes its options equally
    // likely.
    m_selectionWeight = static_cast<float>(ReadNumber(option, "weight", 1.0));
    m_minQuantity = ReadInteger(option, "min", 1);
    m_maxQuantity = ReadInteger(option, "max", -1);
    m_data01 = ReadInteger(option, "data01", -1);
    m_data02 = ReadInteger(option, "data02", -1);
    return true;
}

void GachaDefinition::LoadFromDictionary(std::string name, const JsonMap& gacha)
{
    m_gachaName = std::move(name);
    // Emptied before the list is looked for, so a table without a valid list ends up with no
    // options rather than its former ones.
    m_options.clear();
    const JsonValue* options = gacha.Find("options");
    const JsonList* list = options ? options->As<JsonList>() : nullptr;
    if (!list)
        return;
    for (const JsonValue& entry : *list)
    {
        const JsonMap* dictionary = entry.As<JsonMap>();
        GachaOption option;
        // Entries that are no objects or name an unknown item are dropped, and the rest of the
        // table still loads.
        if (dictionary && option.LoadFromDictionary(*dictionary))
            m_options.push_back(option);
    }
}

std::vector<GachaItem> GachaDefinition::GetItemList() const
{
    std::vector<GachaItem> items;
    // Keeps the order of first appearance: coins, grenade, coins gives coins, grenade.
    for (const GachaOption& option : m_options)
        if (std::ranges::find(items, option.m_item) == items.end())
            items.push_back(option.m_item);
    return items;
}

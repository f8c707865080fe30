#include "content/economy/GachaDefinition.h"

#include "content/economy/JsonReads.h"
#include "engine/types/TypeBuilder.h"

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

bool GachaOption::LoadFromDictionary(const JsonMap& option)
{
    const std::optional<GachaItem> item = base::EnumFromName<GachaItem>(ReadText(option, "item", "NOTHING"));
    if (!item)
        return false;
    m_item = *item;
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
    m_options.clear();
    const JsonValue* options = gacha.Find("options");
    const JsonList* list = options ? options->As<JsonList>() : nullptr;
    if (!list)
        return;
    for (const JsonValue& entry : *list)
    {
        const JsonMap* dictionary = entry.As<JsonMap>();
        GachaOption option;
        if (dictionary && option.LoadFromDictionary(*dictionary))
            m_options.push_back(option);
    }
}

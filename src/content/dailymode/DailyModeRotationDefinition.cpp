/*
 * Registers the rotation's field with the type system and can replace its content with a list of
 * names read from JSON text.
 */
#include "content/dailymode/DailyModeRotationDefinition.h"

#include "content/economy/JsonReads.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void DailyModeRotationDefinition::Describe(TypeBuilder<DailyModeRotationDefinition>& type)
{
    type.Field("m_dailyModeOrder", &DailyModeRotationDefinition::m_dailyModeOrder);
}

void DailyModeRotationDefinition::Import(std::string_view text)
{
    const Brenzo::Core::JsonValue value = ReadJson(text);
    const Brenzo::Core::JsonList* days = value.As<Brenzo::Core::JsonList>();
    if (!days)
        return;
    // Cleared only once the text has proved to be a list; an empty list does empty the order.
    m_dailyModeOrder.clear();
    // Elements that are no strings are skipped and later names move up: ["A", 5, "B"] gives A, B.
    for (const Brenzo::Core::JsonValue& day : *days)
        if (const std::string* name = day.As<std::string>())
            m_dailyModeOrder.push_back(*name);
}

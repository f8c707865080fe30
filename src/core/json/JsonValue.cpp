/*
 * Holds the parts of a JSON value that deal with owned content: texts, lists and maps lie on the
 * heap, where a copy duplicates them and the destructor frees them.
 */
#include "core/json/JsonValue.h"

#include "core/text/CodeUnits.h"

namespace Brenzo::Core
{

JsonValue::JsonValue(char16_t character) : JsonValue(std::string())
{
    AppendCodeUnit(*As<std::string>(), character);
}

JsonValue::JsonValue(JsonList list) : m_kind(Kind::List), m_content{.list = new JsonList(std::move(list))} {}

JsonValue::JsonValue(JsonMap map) : m_kind(Kind::Map), m_content{.map = new JsonMap(std::move(map))} {}

// The visitor gets the content in its own type, so the matching constructor allocates anew. The
// items of a list come through here in turn, which makes the copy deep.
JsonValue::JsonValue(const JsonValue& other)
    : JsonValue(other.Visit([](const auto& content) { return JsonValue(content); }))
{}

// Only for kinds from Text on, as the destructor checks: the last branch takes whatever is left
// for a map.
void JsonValue::Free()
{
    if (m_kind == Kind::Text)
        delete m_content.text;
    else if (m_kind == Kind::List)
        delete m_content.list;
    else
        delete m_content.map;
}

std::string JsonValue::ToString() const
{
    return Visit([]<typename T>(const T& content) -> std::string {
        if constexpr (std::same_as<T, std::string>)
            return content;
        else if constexpr (std::is_arithmetic_v<T>)
            return base::ToText(content);
        else
            return {};
    });
}

} // namespace Brenzo::Core

#include "content/economy/JsonReads.h"

#include "base/Errors.h"
#include "base/Math.h"
#include "core/json/JSON.h"

#include <limits>
#include <type_traits>

Brenzo::Core::JsonValue ReadJson(std::string_view text)
{
    try
    {
        return Brenzo::Core::JSON::Deserialise(text);
    }
    catch (const base::FormatError&)
    {
        return {};
    }
}

std::string ReadText(const Brenzo::Core::JsonMap& map, std::string_view key, std::string_view defaultValue)
{
    const Brenzo::Core::JsonValue* value = map.Find(key);
    const std::string* text = value ? value->As<std::string>() : nullptr;
    return text ? *text : std::string(defaultValue);
}

double ReadNumber(const Brenzo::Core::JsonMap& map, std::string_view key, double defaultValue)
{
    const Brenzo::Core::JsonValue* value = map.Find(key);
    if (!value)
        return defaultValue;
    return value->Visit([defaultValue](const auto& content) {
        using Content = std::remove_cvref_t<decltype(content)>;
        if constexpr (std::is_arithmetic_v<Content> && !std::is_same_v<Content, bool>)
            return static_cast<double>(content);
        else
            return defaultValue;
    });
}

int ReadInteger(const Brenzo::Core::JsonMap& map, std::string_view key, int defaultValue)
{
    const double number = base::RoundHalfEven(ReadNumber(map, key, defaultValue));
    const bool fits = number >= std::numeric_limits<int>::min() && number <= std::numeric_limits<int>::max();
    return fits ? static_cast<int>(number) : defaultValue;
}

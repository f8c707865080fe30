/*
 * Reads typed values out of JSON objects and falls back on a default instead of failing. The
 * readers look up the key, check the kind of the value and leave conversion between numbers to
 * ToNumber and ToInteger. No text is parsed as a number, and no number is turned into text.
 */
#include "content/economy/JsonReads.h"

#include "base/Math.h"

#include <limits>
#include <type_traits>

namespace
{

double ToNumber(const Brenzo::Core::JsonValue& value, double defaultValue)
{
    return value.Visit([defaultValue](const auto& content) {
        using Content = std::remove_cvref_t<decltype(content)>;
        // bool counts as arithmetic in C++; without the exclusion, true would read as 1.
        if constexpr (std::is_arithmetic_v<Content> && !std::is_same_v<Content, bool>)
            return static_cast<double>(content);
        else
            return defaultValue;
    });
}

template <typename T>
const T* FindOfKind(const Brenzo::Core::JsonMap& map, std::string_view key)
{
    const Brenzo::Core::JsonValue* value = map.Find(key);
    return value ? value->As<T>() : nullptr;
}

} // namespace

std::string ReadText(const Brenzo::Core::JsonMap& map, std::string_view key, std::string_view defaultValue)
{
    const std::string* text = FindOfKind<std::string>(map, key);
    return text ? *text : std::string(defaultValue);
}

double ReadNumber(const Brenzo::Core::JsonMap& map, std::string_view key, double defaultValue)
{
    const Brenzo::Core::JsonValue* value = map.Find(key);
    return value ? ToNumber(*value, defaultValue) : defaultValue;
}

int ReadInteger(const Brenzo::Core::JsonMap& map, std::string_view key, int defaultValue)
{
    const Brenzo::Core::JsonValue* value = map.Find(key);
    return value ? ToInteger(*value, defaultValue) : defaultValue;
}

bool ReadBool(const Brenzo::Core::JsonMap& map, std::string_view key, bool defaultValue)
{
    const bool* value = FindOfKind<bool>(map, key);
    return value ? *value : defaultValue;
}

float ReadFloat(const Brenzo::Core::JsonMap& map, std::string_view key, float defaultValue)
{
    return static_cast<float>(ReadNumber(map, key, defaultValue));
}

const Brenzo::Core::JsonList& ReadList(const Brenzo::Core::JsonMap& map, std::string_view key)
{
    // Static, so that the reference stays valid after the return; a list that is found belongs to
    // the map and lives only as long as it does.
    static const Brenzo::Core::JsonList empty;
    const auto* list = FindOfKind<Brenzo::Core::JsonList>(map, key);
    return list ? *list : empty;
}

const Brenzo::Core::JsonMap* ReadMap(const Brenzo::Core::JsonMap& map, std::string_view key)
{
    return FindOfKind<Brenzo::Core::JsonMap>(map, key);
}

// 2.5 gives 2, 3.5 gives 4, and 3000000000 gives the default.
int ToInteger(const Brenzo::Core::JsonValue& value, int defaultValue)
{
    const double number = base::RoundHalfEven(ToNumber(value, defaultValue));
    // Checked before the cast, because converting a double outside the range of int is undefined.
    // NaN fails both comparisons and gives the default too.
    const bool fits = number >= std::numeric_limits<int>::min() && number <= std::numeric_limits<int>::max();
    return fits ? static_cast<int>(number) : defaultValue;
}

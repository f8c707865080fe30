#pragma once

#include "base/Format.h"
#include "base/OrderedMap.h"

#include <concepts>
#include <cstdint>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Brenzo::Core
{

class JsonValue;
using JsonList = std::vector<JsonValue>;
/// Written in its own order: signatures are taken over the text.
using JsonMap = base::OrderedMap<std::string, JsonValue>;

/// Lists and maps of any other kind, and whatever else has a text, become values as well.
template <typename T>
concept JsonSequence = std::ranges::input_range<const T> && !std::convertible_to<const T&, std::string_view> &&
                       !std::same_as<T, JsonList> && !std::same_as<T, JsonMap>;
template <typename T>
concept JsonEntries = JsonSequence<T> && requires(std::ranges::range_reference_t<const T> entry) {
    entry.first;
    entry.second;
};
template <typename T>
concept JsonNameable = base::NamedEnum<T> || std::same_as<T, base::DateTime> || std::same_as<T, base::TimeSpan>;

/// A node of the trees that the JSON reader gives and the writer takes: nothing, a truth value, a number, a text, a
/// list or a map. The reader makes int64_t of numbers without a decimal point and double of those with one.
class JsonValue
{
public:
    JsonValue() = default;
    JsonValue(std::nullptr_t) {}
    template <std::same_as<bool> T>
    JsonValue(T value) : m_kind(Kind::Boolean), m_content{.boolean = value}
    {}
    template <std::integral T>
        requires(!std::same_as<T, bool> && !std::same_as<T, char> && !std::same_as<T, char16_t>)
    JsonValue(T value)
    {
        if constexpr (std::is_unsigned_v<T> && sizeof(T) == sizeof(uint64_t))
            Hold(Kind::Unsigned, {.unsignedInteger = value});
        else
            Hold(Kind::Integer, {.integer = value});
    }
    JsonValue(float value) : m_kind(Kind::Single), m_content{.single = value} {}
    JsonValue(double value) : m_kind(Kind::Double), m_content{.number = value} {}
    JsonValue(const base::Decimal& value) : JsonValue(value.ToDouble()) {}
    JsonValue(char16_t character);
    JsonValue(std::string text) : m_kind(Kind::Text), m_content{.text = new std::string(std::move(text))} {}
    JsonValue(std::string_view text) : m_kind(Kind::Text), m_content{.text = new std::string(text)} {}
    JsonValue(const char* text)
    {
        if (text)
            *this = std::string_view(text);
    }
    template <JsonNameable T>
    JsonValue(const T& value) : JsonValue(base::ToText(value))
    {}
    JsonValue(JsonList list);
    JsonValue(JsonMap map);
    template <JsonSequence T>
        requires(!JsonEntries<T>)
    JsonValue(const T& items);
    template <JsonEntries T>
    JsonValue(const T& entries);

    JsonValue(const JsonValue& other);
    JsonValue(JsonValue&& other) noexcept : m_kind(std::exchange(other.m_kind, Kind::Null)), m_content(other.m_content)
    {}
    /// The other value may be a part of this one.
    JsonValue& operator=(JsonValue other) noexcept
    {
        std::swap(m_kind, other.m_kind);
        std::swap(m_content, other.m_content);
        return *this;
    }
    ~JsonValue()
    {
        if (m_kind >= Kind::Text)
            Free();
    }

    bool IsNull() const { return m_kind == Kind::Null; }

    /// The content when it is of exactly this kind: bool, int64_t, uint64_t, float, double, std::string, JsonList or
    /// JsonMap; otherwise none.
    template <typename T>
    const T* As() const;
    template <typename T>
    T* As()
    {
        return const_cast<T*>(std::as_const(*this).template As<T>());
    }

    /// Calls the visitor with the content: nullptr, or one of the kinds above.
    template <typename Visitor>
    auto Visit(Visitor visitor) const;

    /// The general text form of a single value; lists and maps have none and give an empty text.
    std::string ToString() const;

private:
    enum class Kind : uint8_t
    {
        Null,
        Boolean,
        Integer,
        Unsigned,
        Single,
        Double,
        Text, // from here on the content lies elsewhere and is owned
        List,
        Map,
    };
    /// A variant would do, but reading large documents would take half as long again.
    union Content
    {
        bool boolean;
        int64_t integer;
        uint64_t unsignedInteger;
        float single;
        double number;
        std::string* text;
        JsonList* list;
        JsonMap* map;
    };

    void Hold(Kind kind, Content content)
    {
        m_kind = kind;
        m_content = content;
    }
    void Free();

    Kind m_kind = Kind::Null;
    Content m_content{};
};

template <typename Visitor>
auto JsonValue::Visit(Visitor visitor) const
{
    switch (m_kind)
    {
    case Kind::Boolean:
        return visitor(m_content.boolean);
    case Kind::Integer:
        return visitor(m_content.integer);
    case Kind::Unsigned:
        return visitor(m_content.unsignedInteger);
    case Kind::Single:
        return visitor(m_content.single);
    case Kind::Double:
        return visitor(m_content.number);
    case Kind::Text:
        return visitor(std::as_const(*m_content.text));
    case Kind::List:
        return visitor(std::as_const(*m_content.list));
    case Kind::Map:
        return visitor(std::as_const(*m_content.map));
    default:
        return visitor(nullptr);
    }
}

template <typename T>
const T* JsonValue::As() const
{
    return Visit([]<typename Content>(const Content& content) -> const T* {
        if constexpr (std::same_as<Content, T>)
            return &content;
        else
            return nullptr;
    });
}

template <JsonSequence T>
    requires(!JsonEntries<T>)
JsonValue::JsonValue(const T& items) : JsonValue(JsonList())
{
    for (const auto& item : items)
        m_content.list->emplace_back(item);
}

template <JsonEntries T>
JsonValue::JsonValue(const T& entries) : JsonValue(JsonMap())
{
    for (const auto& [key, value] : entries)
        m_content.map->Set(base::ToText(key), value);
}

} // namespace Brenzo::Core

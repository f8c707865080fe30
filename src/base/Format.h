#pragma once

#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/Enum.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace base
{

/// One value handed to a text format: the kinds that the game writes, told apart by their run-time type.
class FormatArgument
{
public:
    struct EnumValue
    {
        int64_t number;
        std::string name; // empty for a number without a name
    };
    /// A single-precision float keeps its own shortest digits, so it must not become a double on the way.
    using Variant = std::variant<std::monostate, bool, char16_t, int32_t, int64_t, uint32_t, uint64_t, float, double,
                                 Decimal, DateTime, TimeSpan, EnumValue, std::string_view, std::string>;

    FormatArgument() = default;
    FormatArgument(std::nullptr_t) {}
    FormatArgument(bool value) : m_value(value) {}
    FormatArgument(char value) : m_value(static_cast<char16_t>(static_cast<unsigned char>(value))) {}
    FormatArgument(char16_t value) : m_value(value) {}
    FormatArgument(float value) : m_value(value) {}
    FormatArgument(double value) : m_value(value) {}
    FormatArgument(const Decimal& value) : m_value(value) {}
    FormatArgument(DateTime value) : m_value(value) {}
    FormatArgument(TimeSpan value) : m_value(value) {}
    FormatArgument(std::string_view value) : m_value(value) {}
    FormatArgument(const std::string& value) : m_value(std::string_view(value)) {}
    FormatArgument(std::string&& value) : m_value(std::move(value)) {}
    FormatArgument(const char* value)
    {
        if (value)
            m_value = std::string_view(value);
    }
    template <std::integral T>
        requires(!std::same_as<T, bool> && !std::same_as<T, char> && !std::same_as<T, char16_t>)
    FormatArgument(T value)
    {
        if constexpr (std::is_signed_v<T>)
            m_value = static_cast<std::conditional_t<(sizeof(T) > 4), int64_t, int32_t>>(value);
        else
            m_value = static_cast<std::conditional_t<(sizeof(T) > 4), uint64_t, uint32_t>>(value);
    }
    template <NamedEnum T>
    FormatArgument(T value)
        : m_value(EnumValue{static_cast<int64_t>(value), std::string(EnumNameOf(value).value_or(std::string_view()))})
    {}
    /// Whatever has a ToString() of its own.
    template <typename T>
        requires requires(const T& value) {
            { value.ToString() } -> std::convertible_to<std::string>;
        }
    FormatArgument(const T& value) : m_value(std::string(value.ToString()))
    {}

    const Variant& Value() const { return m_value; }

private:
    Variant m_value;
};

/// Composite formats in the invariant culture: "{0}", "{0,2:00}", "{0:N0}", "{{". An unmatched brace or a missing
/// argument is a FormatError. Nothing given for an item writes nothing.
std::string FormatList(std::string_view format, std::span<const FormatArgument> arguments);

template <typename... Arguments>
std::string Format(std::string_view format, const Arguments&... arguments)
{
    const std::initializer_list<FormatArgument> list{FormatArgument(arguments)...};
    return FormatList(format, std::span(list.begin(), list.size()));
}

/// The same, telling of failure instead of raising it; `result` then stays as it was.
bool TryFormatList(std::string& result, std::string_view format, std::span<const FormatArgument> arguments);

template <typename... Arguments>
bool TryFormat(std::string& result, std::string_view format, const Arguments&... arguments)
{
    const std::initializer_list<FormatArgument> list{FormatArgument(arguments)...};
    return TryFormatList(result, format, std::span(list.begin(), list.size()));
}

/// One value by a format of its own ("D2", "0.00", "yyyy-MM-dd"); an empty one gives the plain text.
std::string ToText(const FormatArgument& value, std::string_view format = {});

} // namespace base

#pragma once

#include "base/DateTime.h"
#include "core/json/JsonValue.h"

#include <cmath>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

/// Reading what the backend answers. A value of another kind counts as missing; numbers are converted, so that 3 and
/// 3.0 read the same. A number that the wanted kind cannot hold is missing, too.
namespace Brenzo::Orbalt::Helpers
{

/// Halves go to the even neighbour.
template <typename T>
std::optional<T> ToNumber(double number)
{
    if constexpr (std::is_floating_point_v<T>)
        return static_cast<T>(number);
    else
    {
        const double whole = std::nearbyint(number);
        const double end = std::ldexp(1.0, std::numeric_limits<T>::digits);
        const bool fits = whole < end && whole >= (std::is_signed_v<T> ? -end : 0.0);
        return fits ? std::optional(static_cast<T>(whole)) : std::nullopt;
    }
}

template <typename T>
std::optional<T> TryGetNumericValue(const Core::JsonValue& value)
{
    if (const auto* whole = value.As<int64_t>())
    {
        if constexpr (std::is_floating_point_v<T>)
            return static_cast<T>(*whole);
        else
            return std::in_range<T>(*whole) ? std::optional(static_cast<T>(*whole)) : std::nullopt;
    }
    if (const auto* single = value.As<float>()) // of a value that has not been sent
        return ToNumber<T>(static_cast<double>(*single));
    const auto* number = value.As<double>();
    return number ? ToNumber<T>(*number) : std::nullopt;
}

template <typename T>
std::optional<T> TryGetNumericValue(const Core::JsonMap& map, std::string_view key)
{
    const Core::JsonValue* value = map.Find(key);
    return value ? TryGetNumericValue<T>(*value) : std::nullopt;
}

/// Numbers come as an optional, all else (bool, std::string, JsonList, JsonMap) as a pointer into the map.
template <typename T>
auto TryGetTypedValue(const Core::JsonMap& map, std::string_view key)
{
    if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>)
        return TryGetNumericValue<T>(map, key);
    else
    {
        const Core::JsonValue* value = map.Find(key);
        return value ? value->As<T>() : nullptr;
    }
}

/// The text under the key, else an empty one.
std::string TextOf(const Core::JsonMap& map, std::string_view key);

/// A map that was stored as JSON; empty where that is damaged.
Core::JsonMap ReadMap(std::string_view json);

/// The first or the last moment there is for what lies beyond.
base::DateTime EpochTimeToUTCTime(int64_t seconds);

/// The same tree without what would let others in: sessions and tokens of all kinds.
Core::JsonValue Masked(const Core::JsonValue& value);
/// An outline with a line for each entry, indented by tabs. Without a builder it goes to the log.
void LogResponse(const Core::JsonMap& response, int indentation = 0, std::string* builder = nullptr);

} // namespace Brenzo::Orbalt::Helpers

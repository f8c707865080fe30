#pragma once

#include "base/Text.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace base
{

/// One named value of an enumeration; the number is kept so that tables of all enumerations look alike.
struct EnumName
{
    int64_t value;
    std::string_view name;
};

template <typename T>
concept NamedEnum = std::is_enum_v<T> && requires(T value) { EnumNamesOf(value); };

/// The names of an enumeration, in the order of its declaration.
template <NamedEnum T>
inline constexpr auto EnumNames = EnumNamesOf(T());

/// The name of a value; none for a number without one.
template <NamedEnum T>
constexpr std::optional<std::string_view> EnumNameOf(T value)
{
    for (const EnumName& entry : EnumNames<T>)
        if (entry.value == static_cast<int64_t>(value))
            return entry.name;
    return std::nullopt;
}

/// The name of a value; its number where it has no name.
template <NamedEnum T>
std::string EnumToText(T value)
{
    if (const auto name = EnumNameOf(value))
        return std::string(*name);
    return std::to_string(static_cast<int64_t>(value));
}

template <NamedEnum T>
constexpr std::optional<T> EnumFromName(std::string_view name)
{
    for (const EnumName& entry : EnumNames<T>)
        if (entry.name == name)
            return static_cast<T>(entry.value);
    return std::nullopt;
}

template <NamedEnum T>
std::optional<T> EnumFromNameIgnoreCase(std::string_view name)
{
    for (const EnumName& entry : EnumNames<T>)
        if (EqualsIgnoreCase(entry.name, name))
            return static_cast<T>(entry.value);
    return std::nullopt;
}

} // namespace base

// ENUM_NAMES(WeaponClass, PISTOL, SHOTGUN, …) stands right after the enumeration, in the same namespace. For one that
// is declared inside a class, ENUM_NAMES_IN_CLASS stands in the class.
#define ENUM_PARENS ()
#define ENUM_EXPAND(...) ENUM_EXPAND4(ENUM_EXPAND4(ENUM_EXPAND4(ENUM_EXPAND4(__VA_ARGS__))))
#define ENUM_EXPAND4(...) ENUM_EXPAND3(ENUM_EXPAND3(ENUM_EXPAND3(ENUM_EXPAND3(__VA_ARGS__))))
#define ENUM_EXPAND3(...) ENUM_EXPAND2(ENUM_EXPAND2(ENUM_EXPAND2(ENUM_EXPAND2(__VA_ARGS__))))
#define ENUM_EXPAND2(...) ENUM_EXPAND1(ENUM_EXPAND1(ENUM_EXPAND1(ENUM_EXPAND1(__VA_ARGS__))))
#define ENUM_EXPAND1(...) __VA_ARGS__
#define ENUM_EACH(Type, value, ...)                                                                                    \
    ::base::EnumName{static_cast<int64_t>(Type::value), #value},                                                       \
        __VA_OPT__(ENUM_EACH_AGAIN ENUM_PARENS(Type, __VA_ARGS__))
#define ENUM_EACH_AGAIN() ENUM_EACH
#define ENUM_NAMES_BODY(Type, ...)                                                                                     \
    constexpr auto EnumNamesOf(Type)                                                                                   \
    {                                                                                                                  \
        return std::to_array<::base::EnumName>({ENUM_EXPAND(ENUM_EACH(Type, __VA_ARGS__))});                           \
    }
#define ENUM_NAMES(Type, ...) inline ENUM_NAMES_BODY(Type, __VA_ARGS__)
#define ENUM_NAMES_IN_CLASS(Type, ...) friend ENUM_NAMES_BODY(Type, __VA_ARGS__)

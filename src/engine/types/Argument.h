#pragma once

#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

#include <string>
#include <type_traits>
#include <variant>

namespace engine
{

/// The one value that a call by name may carry.
class Argument
{
public:
    Argument() = default;
    Argument(bool value) : m_value(value) {}
    Argument(int value) : m_value(value) {}
    Argument(float value) : m_value(value) {}
    Argument(std::string value) : m_value(std::move(value)) {}
    Argument(const char* value) : m_value(std::string(value)) {}
    Argument(Object* value) : m_value(Ref<Object>(value)) {}

    ArgumentKind Kind() const { return static_cast<ArgumentKind>(m_value.index()); }

    /// The value as the method wants it: numbers and booleans convert, anything else that does not fit is an
    /// InvalidCastError. Nothing given reads as the type's default.
    template <typename T>
    T As() const
    {
        if constexpr (std::is_same_v<T, bool>)
            return AsBool();
        else if constexpr (std::is_enum_v<T>)
            return static_cast<T>(AsInt());
        else if constexpr (std::is_integral_v<T>)
            return static_cast<T>(AsInt());
        else if constexpr (std::is_floating_point_v<T>)
            return AsFloat();
        else if constexpr (std::is_same_v<T, std::string>)
            return AsText();
        else if constexpr (std::is_pointer_v<T>)
            return static_cast<T>(AsObject(std::remove_pointer_t<T>::StaticType()));
        else
            return T(static_cast<std::remove_pointer_t<decltype(std::declval<T>().get())>*>(
                AsObject(std::remove_pointer_t<decltype(std::declval<T>().get())>::StaticType())));
    }

private:
    bool AsBool() const;
    int AsInt() const;
    float AsFloat() const;
    std::string AsText() const;
    Object* AsObject(const Type& type) const; // none stays none; another type is an error

    std::variant<std::monostate, bool, int, float, std::string, Ref<Object>> m_value;
};

template <typename T>
inline constexpr ArgumentKind ArgumentKindOf = std::is_same_v<T, bool>                      ? ArgumentKind::Bool
                                               : std::is_integral_v<T> || std::is_enum_v<T> ? ArgumentKind::Int
                                               : std::is_floating_point_v<T>                ? ArgumentKind::Float
                                               : std::is_same_v<T, std::string>             ? ArgumentKind::Text
                                                                                            : ArgumentKind::Object;

} // namespace engine

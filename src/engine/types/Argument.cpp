/*
 * Turns the stored value of a call into the type that a method wants. Booleans, ints and floats
 * convert into one another, while text and objects come out only as themselves. Kind() is the
 * index of the value in the variant, so ArgumentKind and the variant's alternatives must keep the
 * same order for the std::get calls to match.
 */
#include "engine/types/Argument.h"

#include "base/Errors.h"
#include "engine/objects/Object.h"

namespace engine
{

namespace
{

// Being noreturn, it lets the accessors end in a call to it without returning a value.
[[noreturn]] void ThrowMisfit(std::string_view wanted)
{
    throw base::InvalidCastError("The argument of this call is no " + std::string(wanted) + ".");
}

} // namespace

bool Argument::AsBool() const
{
    switch (Kind())
    {
    case ArgumentKind::None:
        return false;
    case ArgumentKind::Bool:
        return std::get<bool>(m_value);
    case ArgumentKind::Int:
        return std::get<int>(m_value) != 0;
    case ArgumentKind::Float:
        // Compared as a float, so 0.5 is true although AsInt makes 0 of it.
        return std::get<float>(m_value) != 0.0f;
    default:
        ThrowMisfit("boolean");
    }
}

int Argument::AsInt() const
{
    switch (Kind())
    {
    case ArgumentKind::None:
        return 0;
    case ArgumentKind::Bool:
        return std::get<bool>(m_value) ? 1 : 0;
    case ArgumentKind::Int:
        return std::get<int>(m_value);
    case ArgumentKind::Float:
    {
        const float value = std::get<float>(m_value);
        // The upper bound is exclusive because 2147483647 has no exact float; the nearest is
        // 2147483648, one too many for an int. NaN fails the comparison and throws as well. What
        // fits is cut towards zero: -2.7 gives -2.
        if (value >= -2147483648.0f && value < 2147483648.0f)
            return static_cast<int>(value);
        throw base::OverflowError("The argument of this call does not fit a whole number.");
    }
    default:
        ThrowMisfit("number");
    }
}

float Argument::AsFloat() const
{
    switch (Kind())
    {
    case ArgumentKind::None:
        return 0.0f;
    case ArgumentKind::Bool:
        return std::get<bool>(m_value) ? 1.0f : 0.0f;
    case ArgumentKind::Int:
        return static_cast<float>(std::get<int>(m_value));
    case ArgumentKind::Float:
        return std::get<float>(m_value);
    default:
        ThrowMisfit("number");
    }
}

std::string Argument::AsText() const
{
    if (Kind() == ArgumentKind::None)
        return {};
    if (const std::string* text = std::get_if<std::string>(&m_value))
        return *text;
    ThrowMisfit("text");
}

Object* Argument::AsObject(const Type& type) const
{
    if (Kind() == ArgumentKind::None)
        return nullptr;
    const Ref<Object>* reference = std::get_if<Ref<Object>>(&m_value);
    if (!reference)
        ThrowMisfit(type.Name());
    // A reference that holds nothing passes as null, whatever type is wanted.
    Object* object = reference->get();
    if (object && !object->GetType().IsOrDerivesFrom(type))
        ThrowMisfit(type.Name());
    return object;
}

} // namespace engine

#pragma once

#include "base/Enum.h"
#include "engine/types/TypeBuilder.h"

#include <cstdint>

/// How a number has to compare with a target.
struct ComparableCondition
{
    ENGINE_RECORD(ComparableCondition)

    enum class Compare : int32_t
    {
        Equals,
        NotEqual,
        GreaterThen,
        GreaterEquals,
        LessThen,
        LessEquals,
    };
    ENUM_NAMES_IN_CLASS(Compare, Equals, NotEqual, GreaterThen, GreaterEquals, LessThen, LessEquals)

    bool EvaluateValue(float value) const;

    int m_target = 0;
    Compare m_compare = Compare::Equals;
};

/// The same for an enumeration. What counts is m_target, its number.
template <typename T>
struct ComparableConditionEnum : ComparableCondition
{
    ENGINE_RECORD(ComparableConditionEnum, ComparableCondition)

    bool EvaluateValue(T value) const { return ComparableCondition::EvaluateValue(static_cast<float>(value)); }

    T m_value{}; // its name, for those who read the content
};

template <typename T>
void ComparableConditionEnum<T>::Describe(engine::TypeBuilder<ComparableConditionEnum>& type)
{
    type.Field("m_value", &ComparableConditionEnum::m_value);
}

#pragma once

#include "base/Enum.h"
#include "engine/types/Type.h"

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

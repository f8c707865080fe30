#pragma once

#include "content/conditions/Condition.h"

#include <memory>
#include <string>
#include <string_view>

/// A condition as text, as the web sends it: the name of its type and its fields as JSON.
class ConditionDataHelper
{
    ENGINE_RECORD(ConditionDataHelper)

public:
    ConditionDataHelper() = default;
    explicit ConditionDataHelper(const Condition& condition);

    /// None when the name is that of no condition, or the fields cannot be read.
    std::unique_ptr<::Condition> Condition() const;

    static std::string ToJson(const ::Condition& condition);
    static std::unique_ptr<::Condition> FromJson(std::string_view text);

    std::string m_conditionType;
    std::string m_conditionData;
};

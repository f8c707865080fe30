/*
 * Carries a condition through text in two layers: the outer JSON holds a type name and a string,
 * and that string is itself the JSON of the condition's fields. Reading goes the same way back,
 * first into a helper and then into a new condition, and a format error in either layer ends in
 * null.
 */
#include "content/conditions/ConditionDataHelper.h"

#include "base/Errors.h"
#include "engine/data/ObjectJson.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

void ConditionDataHelper::Describe(engine::TypeBuilder<ConditionDataHelper>& type)
{
    type.Field("m_conditionType", &ConditionDataHelper::m_conditionType)
        .Field("m_conditionData", &ConditionDataHelper::m_conditionData);
}

ConditionDataHelper::ConditionDataHelper(const ::Condition& condition)
    : m_conditionType(condition.GetType().Name()), m_conditionData(engine::ToJson(condition))
{}

std::unique_ptr<Condition> ConditionDataHelper::Condition() const
{
    const engine::Type* type = engine::TypeRegistry::Find(m_conditionType);
    // The name comes from the text, so it is checked before Create: the static_cast below is valid
    // only for a type derived from Condition.
    if (!type || !type->IsOrDerivesFrom(::Condition::StaticType()) || type->IsAbstract())
        return nullptr;
    std::unique_ptr<::Condition> condition(static_cast<::Condition*>(type->Create()));
    try
    {
        engine::OverwriteFromJson(m_conditionData, *condition);
    }
    catch (const base::FormatError& error)
    {
        engine::Log::Warning(m_conditionType + " cannot be read: " + error.what());
        // The partly filled condition is destroyed with its unique_ptr.
        return nullptr;
    }
    return condition;
}

std::string ConditionDataHelper::ToJson(const ::Condition& condition)
{
    return engine::ToJson(ConditionDataHelper(condition));
}

std::unique_ptr<Condition> ConditionDataHelper::FromJson(std::string_view text)
{
    ConditionDataHelper data;
    try
    {
        engine::OverwriteFromJson(text, data);
    }
    catch (const base::FormatError&)
    {
        return nullptr;
    }
    return data.Condition();
}

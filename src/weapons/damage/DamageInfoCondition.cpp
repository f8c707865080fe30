/*
 * Tests the record of a hit against a list of conditions. Each condition picks one field of
 * DamageInfo and compares it with its own bool or number; the outer Evaluate then joins the
 * answers with AND or OR.
 */
#include "weapons/damage/DamageInfoCondition.h"

#include "engine/types/TypeBuilder.h"
#include "zombies/DamageInfo.h"

#include <algorithm>

using engine::TypeBuilder;

void DamageInfoConditionData::DamageInfoCondition::Describe(TypeBuilder<DamageInfoCondition>& type)
{
    type.Field("m_damageInfoType", &DamageInfoCondition::m_damageInfoType)
        .Field("m_boolValue", &DamageInfoCondition::m_boolValue)
        .Field("m_floatValue", &DamageInfoCondition::m_floatValue)
        .Field("m_operator", &DamageInfoCondition::m_operator);
}

void DamageInfoConditionData::Describe(TypeBuilder<DamageInfoConditionData>& type)
{
    type.Field("m_compareOperator", &DamageInfoConditionData::m_compareOperator)
        .Field("m_damageInfoConditions", &DamageInfoConditionData::m_damageInfoConditions);
}

bool DamageInfoConditionData::DamageInfoCondition::Evaluate(const DamageInfo& damage) const
{
    const auto compare = [this](float value) {
        switch (m_operator)
        {
        case DamageInfoOperator::Equals:
            // Exact equality, without tolerance, so it suits values that are set rather than
            // calculated.
            return value == m_floatValue;
        case DamageInfoOperator::NotEquals:
            return value != m_floatValue;
        case DamageInfoOperator::GreaterThan:
            return value > m_floatValue;
        case DamageInfoOperator::LessThan:
            return value < m_floatValue;
        }
        // Reached only by a number outside the four operators; such a comparison fails.
        return false;
    };
    switch (m_damageInfoType)
    {
    case DamageInfoType::IsCriticalHit:
        // A false m_boolValue asks for the opposite: here, for hits that are not critical.
        return damage.isCriticalHit == m_boolValue;
    case DamageInfoType::Fatal:
        return damage.fatal == m_boolValue;
    case DamageInfoType::PointBlank:
        return damage.pointBlank == m_boolValue;
    case DamageInfoType::IgnoreArmour:
        return damage.ignoreArmour == m_boolValue;
    case DamageInfoType::CreateOpenWound:
        return damage.CreateOpenWound == m_boolValue;
    case DamageInfoType::DamageAmount:
        return compare(damage.damageAmount);
    case DamageInfoType::DelayedExplosionDamage:
        return compare(damage.delayedExplosionDamage);
    }
    // A field type outside the list sets no limit, so the condition holds.
    return true;
}

bool DamageInfoConditionData::Evaluate(const DamageInfo& damage) const
{
    const auto holds = [&damage](const DamageInfoCondition& condition) { return condition.Evaluate(damage); };
    // any_of is false for an empty list and all_of is true, so an empty list has to take the
    // second path. With "fatal" and "damage above 50", a hit of 60 that does not kill passes under
    // OR and fails under AND.
    if (m_compareOperator == DamageInfoConditionCompareOperator::OR && HasConditions())
        return std::ranges::any_of(m_damageInfoConditions, holds);
    return std::ranges::all_of(m_damageInfoConditions, holds);
}

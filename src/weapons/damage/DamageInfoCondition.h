/*
 * Holds the data of a filter for hits: a list of conditions and the operator that joins them. A
 * condition names a field of DamageInfo and carries both a bool and a number, of which Evaluate
 * uses the one that fits the field.
 */
#pragma once

#include "base/Enum.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <vector>

// Enough here, as the record is only passed by reference.
struct DamageInfo;

/// Which hits something is for: deadly ones, say, or those that hurt a lot.
struct DamageInfoConditionData
{
    ENGINE_RECORD(DamageInfoConditionData)

    enum class DamageInfoConditionCompareOperator : int32_t
    {
        AND,
        OR,
    };
    // The names are listed a second time, so a new enumerator has to be added here as well.
    ENUM_NAMES_IN_CLASS(DamageInfoConditionCompareOperator, AND, OR)

    struct DamageInfoCondition
    {
        ENGINE_RECORD(DamageInfoCondition)

        enum class DamageInfoType : int32_t
        {
            IsCriticalHit,
            Fatal,
            PointBlank,
            IgnoreArmour,
            CreateOpenWound,
            DamageAmount, // the last two are compared by the operator
            DelayedExplosionDamage,
        };
        ENUM_NAMES_IN_CLASS(DamageInfoType, IsCriticalHit, Fatal, PointBlank, IgnoreArmour, CreateOpenWound,
                            DamageAmount, DelayedExplosionDamage)

        enum class DamageInfoOperator : int32_t
        {
            Equals,
            NotEquals,
            GreaterThan,
            LessThan,
        };
        ENUM_NAMES_IN_CLASS(DamageInfoOperator, Equals, NotEquals, GreaterThan, LessThan)

        bool Evaluate(const DamageInfo& damage) const;

        // Left at its defaults, a condition holds for hits that are not critical.
        DamageInfoType m_damageInfoType = DamageInfoType::IsCriticalHit;
        bool m_boolValue = false;
        // The right-hand side of the comparison: GreaterThan with 50 holds for a hit of 60.
        float m_floatValue = 0.0f;
        DamageInfoOperator m_operator = DamageInfoOperator::Equals;
    };

    bool HasConditions() const { return !m_damageInfoConditions.empty(); }
    /// Without conditions it is for all.
    bool Evaluate(const DamageInfo& damage) const;

    DamageInfoConditionCompareOperator m_compareOperator = DamageInfoConditionCompareOperator::AND;
    std::vector<DamageInfoCondition> m_damageInfoConditions;
};

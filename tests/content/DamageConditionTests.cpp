/*
 * Checks which hits a DamageInfoConditionData read from JSON accepts, with one fatal hit of 30
 * damage tried against lists of conditions.
 */
#include "Make.h"
#include "weapons/damage/DamageInfoCondition.h"
#include "zombies/DamageInfo.h"

namespace
{

TEST(DamageCondition, ChoosesHits)
{
    DamageInfo hit;
    hit.fatal = true;
    hit.damageAmount = 30.0f;
    // The hit meets Fatal but not an amount above 50, so that pair fails under the default
    // operator and passes under OR. A list without conditions accepts the hit under either.
    const struct
    {
        std::string_view json;
        bool isForIt;
    } cases[] = {
        {R"({})", true},
        {R"({"m_compareOperator": "OR"})", true},
        {R"({"m_damageInfoConditions": [{"m_damageInfoType": "Fatal", "m_boolValue": true},
            {"m_damageInfoType": "DamageAmount", "m_operator": "GreaterThan", "m_floatValue": 50}]})",
         false},
        {R"({"m_compareOperator": "OR", "m_damageInfoConditions": [{"m_damageInfoType": "Fatal", "m_boolValue": true},
            {"m_damageInfoType": "DamageAmount", "m_operator": "GreaterThan", "m_floatValue": 50}]})",
         true},
        {R"({"m_damageInfoConditions": [{"m_damageInfoType": "DelayedExplosionDamage"}]})", true},
    };
    for (const auto& test : cases)
        EXPECT_EQ(Make<DamageInfoConditionData>(test.json)->Evaluate(hit), test.isForIt) << test.json;
}

} // namespace

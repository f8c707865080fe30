#include "content/progression/ProgressionConditionData.h"

#include "base/StandIn.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ProgressionConditionData::Describe(TypeBuilder<ProgressionConditionData>& type)
{
    type.Field("ProgressionType", &ProgressionConditionData::ProgressionType)
        .Field("ProgressionTarget", &ProgressionConditionData::ProgressionTarget)
        .Field("TempProgresisonOverride", &ProgressionConditionData::TempProgresisonOverride);
}

STAND_IN std::unique_ptr<ProgressionCondition> ProgressionConditionData::CreateProgression() const
{
    if (ProgressionType == ProgressType::None)
        return nullptr;
    auto condition = std::make_unique<ProgressionCondition>();
    condition->Target = ProgressionTarget;
    return condition;
}

ProgressionCondition* ProgressionConditionData::Criteria() const
{
    if (!m_criteria)
        m_criteria = CreateProgression();
    return m_criteria.get();
}

void ProgressionConditionData::OnAfterLoad()
{
    if (TempProgresisonOverride != ProgressType::None)
        ProgressionType = TempProgresisonOverride;
}

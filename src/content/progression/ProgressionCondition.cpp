/*
 * Registers a condition's target and context; the derived kinds supply the progress in code.
 */
#include "content/progression/ProgressionCondition.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ProgressionCondition::Describe(TypeBuilder<ProgressionCondition>& type)
{
    type.Field("Target", &ProgressionCondition::Target).Field("m_context", &ProgressionCondition::m_context);
}

/*
 * Registers the fields of the weighted options by name; the derived option lists only its value,
 * not the inherited weight.
 */
#include "utils/random/WeightedOption.h"

#include "engine/types/TypeBuilder.h"

void WeightedOption::Describe(engine::TypeBuilder<WeightedOption>& type)
{
    type.Field("m_selectionWeight", &WeightedOption::m_selectionWeight);
}

void WeightedIntOption::Describe(engine::TypeBuilder<WeightedIntOption>& type)
{
    type.Field("m_value", &WeightedIntOption::m_value);
}

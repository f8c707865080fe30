#include "screens/hub/SpotlightPrioritiesDefinition.h"

#include "engine/types/TypeBuilder.h"

void SpotlightPrioritiesDefinition::SpotlightPriority::Describe(engine::TypeBuilder<SpotlightPriority>& type)
{
    type.Field("SpotlightMode", &SpotlightPriority::SpotlightMode)
        .Field("BasePriority", &SpotlightPriority::BasePriority)
        .Field("IgnoreIfNotVIP", &SpotlightPriority::IgnoreIfNotVIP);
}

void SpotlightPrioritiesDefinition::Describe(engine::TypeBuilder<SpotlightPrioritiesDefinition>& type)
{
    type.Field("m_lockedWeight", &SpotlightPrioritiesDefinition::m_lockedWeight)
        .Field("m_newWeight", &SpotlightPrioritiesDefinition::m_newWeight)
        .Field("m_playingWeight", &SpotlightPrioritiesDefinition::m_playingWeight)
        .Field("m_completedWeight", &SpotlightPrioritiesDefinition::m_completedWeight)
        .Field("m_rewardsWeight", &SpotlightPrioritiesDefinition::m_rewardsWeight)
        .Field("m_NufOverrideWeight", &SpotlightPrioritiesDefinition::m_NufOverrideWeight)
        .Field("m_onlineOverrideWeight", &SpotlightPrioritiesDefinition::m_onlineOverrideWeight)
        .Field("m_spotlightPriorities", &SpotlightPrioritiesDefinition::m_spotlightPriorities);
}

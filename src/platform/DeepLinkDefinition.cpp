#include "platform/DeepLinkDefinition.h"

#include "engine/types/TypeBuilder.h"

void DeepLinkDefinition::Describe(engine::TypeBuilder<DeepLinkDefinition>& type)
{
    type.Field("m_urlSuffix", &DeepLinkDefinition::m_urlSuffix)
        .Field("m_bootFlowNodeTrigger", &DeepLinkDefinition::m_bootFlowNodeTrigger)
        .Field("m_frameDestination", &DeepLinkDefinition::m_frameDestination)
        .Field("m_tabIndex", &DeepLinkDefinition::m_tabIndex)
        .Field("m_subTabIndex", &DeepLinkDefinition::m_subTabIndex);
}

/*
 * Makes the list of configured categories known to the engine's type system by name.
 */
#include "core/log/LogConfigCollectionSO.h"

#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core::Logging
{

void LogConfigCollectionSO::Describe(engine::TypeBuilder<LogConfigCollectionSO>& type)
{
    type.Field("m_allConfigs", &LogConfigCollectionSO::m_allConfigs);
}

} // namespace Brenzo::Core::Logging

#include "online/orbalt/ConnectionConfig.h"

#include "engine/types/TypeBuilder.h"

namespace Brenzo::Orbalt
{

void SpecialByteArray::Describe(engine::TypeBuilder<SpecialByteArray>& type)
{
    type.Field("Bytes", &SpecialByteArray::Bytes);
}

void ConnectionConfig::Describe(engine::TypeBuilder<ConnectionConfig>& type)
{
    type.Field("AppKey", &ConnectionConfig::AppKey)
        .Field("AppSecretBytes", &ConnectionConfig::AppSecretBytes)
        .Field("ServerURL", &ConnectionConfig::ServerURL);
}

} // namespace Brenzo::Orbalt

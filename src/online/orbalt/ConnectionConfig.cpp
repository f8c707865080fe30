#include "online/orbalt/ConnectionConfig.h"

#include "engine/types/TypeBuilder.h"
#include "engine/web/Web.h"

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

bool ConnectionConfig::MayLeadTo(const std::string& address) const
{
    constexpr std::string_view Encrypted = "https://";
    const bool isLocal = engine::Web::IsLoopback(address);
    const bool wasLocal = engine::Web::IsLoopback(ServerURL);
    const bool isAsSafe = address.starts_with(Encrypted) || (isLocal && !ServerURL.starts_with(Encrypted));
    return isAsSafe && (wasLocal || !isLocal);
}

void ConnectionConfig::MoveTo(const std::string& address)
{
    if (MayLeadTo(address))
        ServerURL = address;
}

} // namespace Brenzo::Orbalt

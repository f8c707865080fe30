/*
 * Describes the connection's fields to the engine, and decides which address the backend is
 * reached at. MoveTo asks MayLeadTo first and normalises only what passed; a refused address
 * leaves ServerURL as it was, without an error.
 */
#include "online/orbalt/ConnectionConfig.h"

#include "base/Text.h"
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

// For scheme HTTPS, host Example.org:443 and path /Api/, the last slash goes, /Api is set aside
// with its case kept, and the rest is lowered and loses :443. Text without a scheme comes back
// unchanged.
std::string ConnectionConfig::Normalise(std::string address)
{
    const size_t scheme = address.find("://");
    if (scheme == std::string::npos)
        return address;
    const size_t host = scheme + 3;
    while (address.size() > host && address.ends_with('/'))
        address.pop_back();
    const std::string path = address.substr(std::min(address.find('/', host), address.size()));
    address.resize(address.size() - path.size());
    address = base::ToLowerAscii(address);
    const std::string_view usualPort = address.starts_with("https:") ? ":443" : ":80";
    if (address.ends_with(usualPort))
        address.resize(address.size() - usualPort.size());
    return address + path;
}

// An address without https passes only from one local address, itself not https, to another; a
// remote ServerURL never leads to a local address.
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
        ServerURL = Normalise(address);
}

} // namespace Brenzo::Orbalt

#include "online/orbalt/PayloadDescription.h"

#include "base/Format.h"
#include "core/json/JSON.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "online/orbalt/Helpers.h"

namespace Brenzo::Orbalt
{

std::optional<PayloadDescription> PayloadDescription::CreateFromDataTree(const Core::JsonMap& record)
{
    using namespace Helpers;
    using Core::Logging::Log;
    using Core::Logging::LogLevel;
    if (Log::CanLog(LogLevel::Verbose, Core::LogID::CORE()))
        Log::Verbose(Core::LogID::CORE(), Core::JSON::Serialise(record));
    const auto* guid = TryGetTypedValue<std::string>(record, "guid");
    const auto* alias = TryGetTypedValue<std::string>(record, "alias");
    const auto* url = TryGetTypedValue<std::string>(record, "url");
    const auto* hash = TryGetTypedValue<std::string>(record, "hash");
    const auto id = TryGetTypedValue<int32_t>(record, "id");
    const auto version = TryGetTypedValue<int32_t>(record, "version");
    const auto crc = TryGetTypedValue<int64_t>(record, "crc");
    if (!guid || !alias || !url || !hash || !id || !version || !crc)
        return std::nullopt;
    return PayloadDescription{*guid, *alias, *url, *hash, *id, *version, static_cast<uint32_t>(*crc)};
}

Core::JsonMap PayloadDescription::ToDataTree() const
{
    return {{"guid", GUID},   {"id", ID},   {"url", URL},        {"hash", Hash},
            {"alias", Alias}, {"crc", CRC}, {"version", Version}};
}

std::string PayloadDescription::ToString() const
{
    return base::Format("[PayloadDescription: GUID={0}, Alias={1}, URL={2}, Hash={3}, ID={4}]", GUID, Alias, URL, Hash,
                        ID);
}

} // namespace Brenzo::Orbalt

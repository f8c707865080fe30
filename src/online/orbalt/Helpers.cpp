#include "online/orbalt/Helpers.h"

#include "base/Text.h"
#include "core/json/ReadJson.h"
#include "engine/log/Log.h"

#include <algorithm>

namespace Brenzo::Orbalt
{

namespace
{

bool IsSecret(std::string_view key)
{
    const std::string name = base::ToLowerAscii(key);
    return name.find("token") != std::string::npos || name.find("session") != std::string::npos;
}

void AppendValue(const Core::JsonValue& value, int indentation, std::string& outline);

void AppendMap(const Core::JsonMap& map, int indentation, std::string& outline)
{
    const std::string tabs(static_cast<size_t>(indentation), '\t');
    outline += tabs + "{\n";
    for (const auto& [key, value] : map)
    {
        outline += tabs + "\t" + key + ": ";
        AppendValue(value, indentation + 1, outline);
    }
    outline += tabs + "}\n";
}

/// Stands at the end of its key's line; maps and lists begin a new one.
void AppendValue(const Core::JsonValue& value, int indentation, std::string& outline)
{
    const std::string tabs(static_cast<size_t>(indentation), '\t');
    if (const auto* map = value.As<Core::JsonMap>())
    {
        outline += '\n';
        AppendMap(*map, indentation + 1, outline);
    }
    else if (const auto* list = value.As<Core::JsonList>())
    {
        outline += '\n' + tabs + "\t{\n";
        for (const Core::JsonValue& item : *list)
        {
            outline += tabs + "\t\t";
            AppendValue(item, indentation + 1, outline);
        }
        outline += tabs + "\t}\n";
    }
    else
        outline += value.ToString() + '\n';
}

} // namespace

std::string Helpers::TextOf(const Core::JsonMap& map, std::string_view key)
{
    const std::string* text = TryGetTypedValue<std::string>(map, key);
    return text ? *text : std::string();
}

Core::JsonMap Helpers::ReadMap(std::string_view json)
{
    Core::JsonValue value = Core::ReadJson(json);
    auto* map = value.As<Core::JsonMap>();
    return map ? std::move(*map) : Core::JsonMap();
}

base::DateTime Helpers::EpochTimeToUTCTime(int64_t seconds)
{
    using base::DateTime;
    using base::TimeSpan;
    const int64_t epoch = DateTime::UnixEpoch().Ticks();
    const int64_t last = (DateTime::MaxTicks - epoch) / TimeSpan::TicksPerSecond;
    const int64_t first = -epoch / TimeSpan::TicksPerSecond;
    return DateTime::FromUnixSeconds(static_cast<double>(std::clamp(seconds, first, last)));
}

Core::JsonValue Helpers::Masked(const Core::JsonValue& value)
{
    if (const auto* list = value.As<Core::JsonList>())
    {
        Core::JsonList masked;
        for (const Core::JsonValue& item : *list)
            masked.push_back(Masked(item));
        return masked;
    }
    const auto* map = value.As<Core::JsonMap>();
    if (!map)
        return value;
    Core::JsonMap masked;
    for (const auto& [key, member] : *map)
        masked.Set(key, IsSecret(key) ? Core::JsonValue("***") : Masked(member));
    return masked;
}

void Helpers::LogResponse(const Core::JsonMap& response, int indentation, std::string* builder)
{
    std::string outline;
    AppendMap(*Masked(response).As<Core::JsonMap>(), indentation, outline);
    if (builder)
        *builder += outline;
    else
        engine::Log::Plain(outline);
}

} // namespace Brenzo::Orbalt

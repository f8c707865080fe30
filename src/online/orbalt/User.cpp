/*
 * Reads players and their ways to sign in from the backend's JSON. Load collects everything in
 * local variables and assigns the members at the end, so a record that is refused half-way leaves
 * the user as it was.
 */
#include "online/orbalt/User.h"

#include "online/orbalt/Helpers.h"

#include <algorithm>

namespace Brenzo::Orbalt
{

std::optional<UserAuthService> UserAuthService::LoadFromDictionary(const Core::JsonMap& record)
{
    // A missing token does not refuse the record, unlike a missing type or id.
    if (!record.Contains("type") || !record.Contains("id"))
        return std::nullopt;
    return UserAuthService{Helpers::TextOf(record, "type"), Helpers::TextOf(record, "id"),
                           Helpers::TextOf(record, "token")};
}

// The one given service sits at index 0, which makes it the primary one.
User::User(std::string type, std::string id, std::string token)
    : m_authServices{{std::move(type), std::move(id), std::move(token)}}, m_primary(0)
{}

bool User::Load(const Core::JsonMap& record)
{
    using namespace Helpers;
    const auto id = TryGetTypedValue<int64_t>(record, "id");
    const std::string* name = TryGetTypedValue<std::string>(record, "name");
    const std::string* alias = TryGetTypedValue<std::string>(record, "alias");
    if (!id || !name || !alias)
        return false;

    std::vector<UserAuthService> services;
    std::optional<size_t> primary;
    if (const auto* list = TryGetTypedValue<Core::JsonList>(record, "services"))
        for (const Core::JsonValue& element : *list)
        {
            const auto* members = element.As<Core::JsonMap>();
            if (!members)
                continue;
            const auto service = UserAuthService::LoadFromDictionary(*members);
            // One object without a type or id refuses the whole record, while an element that is
            // no object is merely skipped.
            if (!service)
                return false;
            // Taken before push_back, the size is the index that this service will get. The
            // presence of the key decides, not its value, and the last marked service wins.
            if (members->Contains("primary"))
                primary = services.size();
            services.push_back(*service);
        }

    const bool* hasApp = TryGetTypedValue<bool>(record, "hasapp");
    OrbaltID = *id;
    Name = *name;
    Alias = *alias;
    HasApp = hasApp && *hasApp;
    m_authServices = std::move(services);
    m_primary = primary;
    // By now the members have been replaced, even when this returns false. SessionID is left
    // alone.
    return primary.has_value();
}

bool User::HasAuthService(std::string_view type) const
{
    return std::ranges::any_of(m_authServices, [&](const UserAuthService& service) { return service.Type == type; });
}

} // namespace Brenzo::Orbalt

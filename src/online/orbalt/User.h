#pragma once

#include "core/json/JsonValue.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Brenzo::Orbalt
{

/// Ways to sign in, by the names that the backend gives them.
struct AuthType
{
    static constexpr std::string_view Guid = "guid";
    static constexpr std::string_view Facebook = "facebook";
    static constexpr std::string_view Google = "google";
    static constexpr std::string_view Corvane = "corvane";
    static constexpr std::string_view Anonymous = Guid;
};

struct Constants
{
    static constexpr std::string_view OrbaltPlatform = "android";
};

/// One way in which a player proves to the backend who they are.
struct UserAuthService
{
    /// None without a type or an id.
    static std::optional<UserAuthService> LoadFromDictionary(const Core::JsonMap& record);

    std::string Type;
    std::string ID;    // who the player is there
    std::string Token; // what proves it; may be unknown
};

/// A player as the backend knows them. A new sign-in makes a new one.
class User
{
public:
    User() = default;
    /// Known by one way to sign in only.
    User(std::string type, std::string id, std::string token);

    /// Changes nothing when something is missing. Also false when no way to sign in is marked as the primary one.
    bool Load(const Core::JsonMap& record);

    bool IsAuthenticated() const { return !SessionID.empty(); }
    bool IsAnonymous() const { return PrimaryAuthService() && PrimaryAuthService()->Type == AuthType::Anonymous; }
    bool HasAuthService(std::string_view type) const;
    const std::vector<UserAuthService>& AllAuthServices() const { return m_authServices; }
    /// None when none is known.
    const UserAuthService* PrimaryAuthService() const { return m_primary ? &m_authServices[*m_primary] : nullptr; }
    void AddAuthService(UserAuthService service) { m_authServices.push_back(std::move(service)); }

    int64_t OrbaltID = 0;
    std::string Alias; // what others see
    std::string Name;
    std::string SessionID;
    bool HasApp = false;

private:
    std::vector<UserAuthService> m_authServices;
    std::optional<size_t> m_primary;
};

/// None before anybody has signed in.
using UserPtr = std::shared_ptr<User>;

} // namespace Brenzo::Orbalt

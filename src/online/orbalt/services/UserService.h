#pragma once

#include "engine/events/Event.h"
#include "online/orbalt/OnlineService.h"

#include <functional>
#include <string>
#include <vector>

namespace Brenzo::Orbalt::Services
{

/// Accounts: makes them, signs in, and knows who plays. All other services send the session of its current user.
class UserService final : public OnlineService
{
public:
    static constexpr ServiceName Name{"User", "1.0"};

    struct UserOpCompleted
    {
        bool Success = false;
        UserPtr User;
        std::optional<Orbalt::RequestStatus> RequestStatus;
    };
    struct UserListOpCompleted
    {
        bool Success = false;
        std::vector<UserPtr> Users;
        std::optional<Orbalt::RequestStatus> RequestStatus;
    };
    using UserServiceCallback = std::function<void(const UserOpCompleted&)>;
    using UserServiceListCallback = std::function<void(const UserListOpCompleted&)>;

    // A new account has no session: one signs in next. It succeeds with an empty user when the reply holds none.
    OrbaltOperation<UserOpCompleted> CreateAnonymousUser(UserServiceCallback callback = {});
    OrbaltOperation<UserOpCompleted> CreateAuthenticatedUser(UserServiceCallback callback, const std::string& authType,
                                                             const std::string& token);
    OrbaltOperation<UserOpCompleted> CreateCorvaneUser(UserServiceCallback callback, const std::string& gamerProfileId,
                                                       const std::string& accessToken, bool useVersion1Login);

    // With `updateCurrentUser` the player who signed in is from then on the current one.
    OrbaltOperation<UserOpCompleted> Login(UserServiceCallback callback, const std::string& authType,
                                           const std::string& token, bool updateCurrentUser);
    OrbaltOperation<UserOpCompleted> LoginCorvane(UserServiceCallback callback, const std::string& gamerProfileId,
                                                  const std::string& accessToken, bool updateCurrentUser,
                                                  bool useVersion1Login);

    /// Makes the current anonymous account one that is known elsewhere, too.
    OrbaltOperation<UserOpCompleted> UpgradeUser(UserServiceCallback callback, const std::string& authType,
                                                 const std::string& token);
    OrbaltOperation<UserOpCompleted> AttachService(UserServiceCallback callback, const std::string& authType,
                                                   const std::string& token);
    OrbaltOperation<UserOpCompleted> ChangeCurrentUserAlias(const std::string& alias,
                                                            UserServiceCallback callback = {});
    OrbaltOperation<UserListOpCompleted> UpdateCurrentFriends(UserServiceListCallback callback = {});

    const UserPtr& CurrentUser() const { return m_currentUser; }
    const std::vector<UserPtr>& CurrentUserFriends() const { return m_currentUserFriends; }
    bool IsCurrentUserAuthenticated() const { return m_currentUser && m_currentUser->IsAuthenticated(); }
    void SetCurrentUser(UserPtr user);
    void SwitchToLoggedInUser(const UserPtr& user);
    void Logout();

    engine::Event<const UserPtr&> LoginChanged; // none: nobody plays any more
    engine::Event<const UserPtr&> UserModified;
    engine::Event<const std::vector<UserPtr>&> FriendsUpdated;

private:
    template <typename Result>
    using Reader = std::function<void(const Request& request, Result& result)>;

    /// The reader fills the result, then the operation and the callback get it.
    template <typename Result>
    OrbaltOperation<Result> Send(const RequestPtr& request, std::function<void(const Result&)> callback,
                                 Reader<Result> reader, std::function<void(const Result&)> afterwards = {});
    OrbaltOperation<UserOpCompleted> SendCreate(const RequestPtr& request, UserServiceCallback callback);
    OrbaltOperation<UserOpCompleted> SendLogin(const RequestPtr& request, UserServiceCallback callback,
                                               bool updateCurrentUser);
    OrbaltOperation<UserOpCompleted> SendUpgrade(const std::string& path, std::string replyMember,
                                                 UserServiceCallback callback, const std::string& authType,
                                                 const std::string& token);
    RequestPtr PlatformRequest(const std::string& path, UserPtr user, const std::string& gamerProfileId,
                               const std::string& accessToken) const;

    UserPtr m_currentUser;
    std::vector<UserPtr> m_currentUserFriends;
};

} // namespace Brenzo::Orbalt::Services
